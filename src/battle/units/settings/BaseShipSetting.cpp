/*
 * Builds a ship's setting in layers: the general ship row first, then in stages the PVE row over
 * it, and last the weapon, which goes into the info and not into the setting. The kind of ship is
 * worked out from the row's type number and in turn selects the resource row, from which only a
 * client takes the template path. The static lookups need no setting and can be used alone.
 */
#include "battle/units/settings/BaseShipSetting.h"

#include "battle/formulas/FleetBind.h"
#include "battle/units/base/ISettingFactory.h"
#include "battle/units/base/Weapon.h"
#include "battle/units/settings/SettingErrors.h"
#include "battle/units/settings/ShipInfo.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"

namespace GameLogic {

UnitType BaseShipSetting::GetUnitTypeByShipType(int type) {
    switch (EShipType(type)) {
        case EShipType::ESubmarine:
            return UnitType::Submarine;
        case EShipType::EDestroyer:
            return UnitType::Destroyer;
        case EShipType::EAircraftCarrier:
            return UnitType::AircraftCarrier;
        case EShipType::EBattleShip:
            return UnitType::Battleship;
        case EShipType::EWorker:
            return UnitType::Worker;
        // The fallback carries on through the later lookups: an unknown type becomes a submarine
        // and so gets resource 10001.
        default:
            CommonUtility::Debug::LogFormat("Not Found Type????? {0}", type);
            return UnitType::Submarine;
    }
}

int BaseShipSetting::GetShipResourceIDByShipType(UnitType type) {
    switch (type) {
        case UnitType::Submarine:
            return 10001;
        case UnitType::Battleship:
            return 10002;
        case UnitType::Destroyer:
            return 10003;
        case UnitType::AircraftCarrier:
            return 10004;
        case UnitType::Worker:
            return 10005;
        default:
            return 0;
    }
}

void BaseShipSetting::Initialize(ISettingFactory& factory, IUnitInfo& info) {
    ShipInfo* const ship = As<ShipInfo>(&info);
    if (!ship) LogAndFail("info is not ShipInfo !!!!");
    const TableManager::ShipSetting& row = RequiredRow<TableManager::ShipSettings>(info.TableId);
    InitializeSettingData(row, IsClient);
    // Has to follow InitializeSettingData, which would otherwise write the general speed, size,
    // cooldown and ranges back over those of the stage.
    if (factory.IsPVE) RefreshPVESettingData(RequiredRow<TableManager::ShipPVESettings>(info.TableId), *ship);
    InitializeWeapons(factory, *ship, row);
}

void BaseShipSetting::InitializeSettingData(const TableManager::ShipSetting& row, bool isClient) {
    Type = GetUnitTypeByShipType(row.Type);
    Level = row.Level;
    MaxHP = row.MaxHP;
    Attack = row.Attack;
    Defense = row.Defense;
    Dodge = row.Dodge;
    Accuracy = float(row.Accuracy);
    CriticalRate = row.CriticalRate;
    DamageReduceRate = row.DamageReduceRate;
    SuppressRateSUB = row.SuppressRateSUB;
    SuppressRateDS = row.SuppressRateDS;
    SuppressRateAC = row.SuppressRateAC;
    SuppressRateBT = row.SuppressRateBT;

    Speed = row.Speed;
    BattleSuperSpeed = row.BattleSuperSpeed;
    SteerAngle = row.SteerAngle;
    BodySize = row.BodySize;

    // The row counts in milliseconds. Converting before the division keeps the fraction: 2500
    // becomes 2.5, not 2.
    Cooldown = float(row.Cooldown) / 1000;
    SearchRange = row.SearchRange;
    WarnRange = row.WarnRange;
    AttackRange = row.AttackRange;
    StartAngleRight = row.StartAngleRight;
    AttackAngleRight = row.AttackAngleRight;
    StartAngleLeft = row.StartAngleLeft;
    AttackAngleLeft = row.AttackAngleLeft;
    StartAngleHead = row.StartAngleHead;
    AttackAngleHead = row.AttackAngleHead;

    Name = row.Name;
    ShipBasicInfo = row.ShipBasicInfo;
    ShipTypeInfo = row.ShipTypeInfo;
    IconResources = row.IconResources;
    IconResources2 = row.IconResources2;
    // Reads Type, so it must come after the assignment at the top. A destroyer gives 10003.
    ShipResources = GetShipResourceIDByShipType(Type);
    if (!isClient) return;
    if (const auto* const resources = TableManager::ShipResourcesSettings::Get(ShipResources))
        TemplatePath = resources->Path;
    else
        CommonUtility::Debug::LogErrorFormat("ShipResourcesSetting Null {0}", ShipResources);
}

void BaseShipSetting::RefreshPVESettingData(const TableManager::ShipPVESetting& row, ShipInfo& info) {
    // Setting and stat block get the same speed, so the info must have its ShipBattleAbility
    // before a stage initializes the setting. BattleSuperSpeed and the firing arcs keep the values
    // of the general row.
    Speed = info.ShipBattleAbility->BattleSpeed = row.Speed;
    BodySize = row.BodySize;
    Cooldown = float(row.Cooldown) / 1000;
    SearchRange = row.SearchRange;
    WarnRange = row.WarnRange;
    AttackRange = row.AttackRange;
}

void BaseShipSetting::InitializeWeapons(ISettingFactory& factory, ShipInfo& info, const TableManager::ShipSetting&) {
    // An id of 0 means no weapon: the factory is not asked and the info keeps the WeaponSetting it
    // had.
    if (info.UseWeaponId != 0) info.WeaponSetting = factory.CreateWeaponSetting(info.UseWeaponId, info);
}

}  // namespace GameLogic

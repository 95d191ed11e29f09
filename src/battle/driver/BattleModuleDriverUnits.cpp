/*
 * Turns army and fleet data into ship infos, and infos with their settings into units of the
 * module. At the start SetArmyData collects infos, HandleUnitData pairs them with settings and
 * CreateBattleUnit makes the units, in that order. UpdateBattleInfo adds fleets that come with a
 * later round; they are queued and stay disabled until their group is called. The counter
 * _unitsSerialId and the map _serialIdxToShipInfo are shared by these paths and keep ids and
 * fleets apart.
 */
#include <cmath>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/formulas/Wrapping.h"
#include "battle/maths/Mathf.h"
#include "battle/units/base/ISettingFactory.h"
#include "battle/units/base/IUnitFactory.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/log/Debug.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"

namespace GameLogic {

using CommonUtility::Debug;

namespace {

/// Far from everything, until the module gives the ship a place.
constexpr Vector3 WaitingPoint(1000.0f, 0.0f, 1000.0f);

// Raises the fleet size to a power and rounds that before multiplying by durable and the share, so
// the shield need not grow in step with the number of ships. The fraction of the final product is
// cut off.
int BattleshipShield(int fleetSize, int durable, bool isPVE) {
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    const double share = isPVE ? constants.PVEBattleshipShieldHP_1 : constants.BattleshipShieldHP_1;
    const double ships = Mathf::RoundTiesTowardZero(PortableMath::Pow(fleetSize, constants.BattleshipShieldHP_2), 100);
    return Core::Truncate(share * (ships * durable));
}

// Gives 0 if the weapon slot holds no known part or a part of another type.
int BasicWeaponOf(const BattlePartInfo& parts) {
    int partId = 0, quality = 0;
    parts.GetPartData(PartType::Weapon, partId, quality);
    const TableManager::PartBaseSetting* const part = TableManager::PartBaseSettings::Get(partId);
    return part && PartType(part->Type) == PartType::Weapon ? part->WeaponIndex : 0;
}

}  // namespace

// Counts on until the set accepts a number, which also marks it as used. With the counter at 7 and
// 8 already taken, 8 is refused and 9 is returned. A complaint, if given, is logged for each
// refused number; without one they are skipped silently.
int BattleModuleDriver::TakeUnitId(const char* complaintIfUsed) {
    while (!_usedInfoIds.insert(_unitsSerialId = WrappingSum(_unitsSerialId, 1)).second)
        if (complaintIfUsed) Debug::LogErrorFormat("{0}{1}", complaintIfUsed, _unitsSerialId);
    return _unitsSerialId;
}

Handle<ShipInfo> BattleModuleDriver::CreateShipInfo(const ArmyBind& armyData, const FleetBind& fleetData, int teamId,
                                                    bool appear) {
    return MakeShipInfo(armyData, fleetData, teamId, appear, TakeUnitId("while(_usedInfoIds.Contains(shipInfo.Id)) "));
}

Handle<ShipInfo> BattleModuleDriver::MakeShipInfo(const ArmyBind& armyData, const FleetBind& fleetData, int teamId,
                                                  bool appear, int id) {
    const TableManager::ShipSetting* const row = TableManager::ShipSettings::Get(fleetData.shipId);
    if (!row) {
        Debug::LogErrorFormat("if(shipTableData == null){0}", fleetData.shipId);
        throw std::invalid_argument(Core::Format("There is no ship {0}", fleetData.shipId));
    }

    Handle<ShipInfo> handle = _battleModule.Context().Make<ShipInfo>();
    ShipInfo& info = *handle;
    info.Id = id;
    // A fleet without a serial of its own is known by its unit id.
    info.SerialIdx = fleetData.serialIdx != 0 ? fleetData.serialIdx : id;
    info.TableId = fleetData.shipId;
    info.TeamId = teamId;
    info.IsAppear = appear;
    info.CampType = CampType(armyData.CampType);
    info.PlayerId = info.u64PlayerId = armyData.u64PlayerId;
    info.PlayerName = armyData.playerName;
    info.ShipLevel = row->Level;
    info.UnitType = BaseShipSetting::GetUnitTypeByShipType(row->Type);
    info.ShipBattleAbility = fleetData.ConvertData();
    armyData.GetUsedSkill(info.UnitType, info.ShipBattleAbility->usedSkills);

    const int durable = info.ShipBattleAbility->Durable;
    const auto hitPointsOf = [&](int ships) {
        // The product is formed in double, so large fleets do not overflow an int. With a
        // parameter of 0.5, 3 ships of durable 15 give 22.5, which becomes 22.
        return std::floor(double(ships) * durable * _battleModule.Context().shipConstants.DurableParameter);
    };
    info.FleetSize = fleetData.fleetSize;
    info.OriFleetSize = fleetData.oriFleetSize;
    info.NowHp = hitPointsOf(info.FleetSize);
    // The maximum counts the original fleet, so one that has already lost ships starts damaged: 6
    // of 10 ships begin with about 60 percent.
    info.MaxHp = hitPointsOf(info.OriFleetSize);
    // Keeps the maximum from staying 0 while the fleet has hit points, for instance when the
    // original size is missing.
    if (info.MaxHp == 0) {
        Debug::LogErrorFormat("get MaxHp fail ID {0} playerID {1} OriFleetSize {2}", _battleId, info.PlayerId,
                              info.OriFleetSize);
        info.MaxHp = info.NowHp;
    }
    if (info.UnitType == UnitType::Battleship)
        info.NowShield = info.LastShield = info.MaxShield = BattleshipShield(info.FleetSize, durable, IsPVE());

    // The order matters: the module starts with the basic parts of the type, the army's equipment
    // is applied to it, and only then can the weapon slot supply a weapon if the army names none.
    info.PartModule = BattlePartInfo::Allocate(info.UnitType);
    armyData.UpdateEquipment(info.UnitType, *info.PartModule);
    info.WeaponIdx = armyData.GetWeaponID(info.UnitType);
    if (info.WeaponIdx == 0) info.WeaponIdx = BasicWeaponOf(*info.PartModule);
    info.UseWeaponId = info.WeaponIdx;
    return handle;
}

/// Turns the slot, which the info has as its team so far, into the battlefield's team. Player 0 is that team itself.
void BattleModuleDriver::JoinTeam(ShipInfo& info, std::uint64_t playerId) const {
    // Reads the slot from TeamId and writes the team back into it, so it must run once per info
    // and after CampType is set.
    info.TeamId = _staticData->GetFakePlayerId(info.CampType, info.TeamId);
    info.u64PlayerId = playerId != 0 ? playerId : std::uint64_t(info.TeamId);
}

void BattleModuleDriver::RegisterShip(const Handle<ShipInfo>& info) {
    // The map is keyed by the fleet's serial, by which HandleUpdateArmy recognises fleets that are
    // already in the battle.
    if (!_serialIdxToShipInfo.try_emplace(info->SerialIdx, info).second)
        throw std::invalid_argument(Core::Format("Two fleets have the id {0}", info->SerialIdx));
}

/// The ship waits until the module has a seat for it and calls the group.
void BattleModuleDriver::QueueShip(ShipInfo& info, UnitInvolveType type, int group, int round) {
    info.IsAppear = false;
    info.PlacementPosition = WaitingPoint;
    info.EventInfo.push_back(
        {.EventHandler = EventHandlerInfo{.UnitAction = UnitAction::UnitAppear, .GroupId = group}});
    _battleModule.AddQueueUnit(type, {info.SerialIdx, round, info.UnitType});
}

Handle<ShipInfo> BattleModuleDriver::CreateLateShipInfo(const ArmyBind& army, const FleetBind& fleet, int teamId,
                                                        UnitInvolveType type, int round) {
    Handle<ShipInfo> info = CreateShipInfo(army, fleet, teamId, false);
    info->ShipBattleAbility->type = type;
    // Registering comes before queueing, so a duplicate serial throws before the module has an
    // entry for the ship. The fleet's serial also serves as the group that calls it.
    JoinTeam(*info, army.u64PlayerId);
    RegisterShip(info);
    QueueShip(*info, type, fleet.serialIdx, round);
    return info;
}

// A stage takes its ships from the static data and leaves the response unused here.
void BattleModuleDriver::SetArmyData(const BattleInfoResponse& response) {
    if (_staticData->isPve)
        HandlePVEBattle();
    else
        HandlePVPBattle(response);
}

void BattleModuleDriver::HandleUnitData() {
    // Appends to the bundles and leaves _unitInfo as it is, so a second call would pair the same
    // infos again.
    for (const Handle<IUnitInfo>& info : _unitInfo) _unitSettingBundles.emplace_back(info, CreateSetting(*info));
}

Handle<IUnitSetting> BattleModuleDriver::CreateSetting(IUnitInfo& info) {
    return _settingFactory->CreateSetting(info);
}

IUnit* BattleModuleDriver::CreateUnit(Handle<IUnitInfo> info, Handle<IUnitSetting> setting) {
    return _unitFactory->CreateUnit(std::move(info), std::move(setting));
}

IUnit& BattleModuleDriver::AddUnit(const Handle<IUnitInfo>& info, Handle<IUnitSetting> setting) {
    IUnit* const unit = CreateUnit(info, std::move(setting));
    if (!unit) throw std::invalid_argument(Core::Format("There are no units of the type {0}", info->UnitType));
    // The id is claimed before the module gets the unit, so a duplicate throws without reaching
    // the module.
    if (!_indexToIUnitMappint.try_emplace(info->Id, unit).second)
        throw std::invalid_argument(Core::Format("Two units have the id {0}", info->Id));
    _battleModule.Add(unit);
    return *unit;
}

IUnit& BattleModuleDriver::AddPreparedUnit(const UnitPair& pair) {
    const auto& [info, setting] = pair;
    IUnit& unit = AddUnit(info, setting);
    // Queued ships have IsAppear false: their unit exists from now on but stays disabled.
    unit.SetEnabled(info->IsAppear);
    if (info == mainTargetInfo) _battleModule.SetMainTarget(unit.AsMainTarget());
    return unit;
}

void BattleModuleDriver::CreateBattleUnit() {
    // The bundles are not cleared here. They also hold ships that UpdateBattleInfo left for this
    // call by passing needCreate as false.
    for (const UnitPair& pair : _unitSettingBundles) AddPreparedUnit(pair);

    GetAllUnits(_cachedRemainUnits);
    if (_battleModule.IsLogging()) {
        LogUnitCounts();
        for (const Handle<IUnit>& unit : _cachedRemainUnits) {
            IUnitInfo& info = *unit->UnitInfo();
            LogInfo(Core::Format("{0}_{1}_{2}", unit->ProfilerTag(), info.Id, info.TableId),
                    info.HpInfo() ? info.HpInfo()->NowHp : 0);
        }
    }

    _battleModule.needUpdateForce = true;
    CalculateForce(_attackerForce, _defenderForce, _amForce, _dmForce);
    // Cleared first so that no players from an earlier run remain in the list.
    _modifyPlayerDatas.clear();
    GetModifyPlayer(_modifyPlayerDatas);
    LogInfo("attackerForce", _attackerForce);
    LogInfo("defenderForce", _defenderForce);
}

bool BattleModuleDriver::UpdateBattleInfo(std::string_view allArmys, bool needCreate) {
    return UpdateBattleInfo(*Protocol::Decode<Wire::AllArmy>(allArmys), needCreate);
}

bool BattleModuleDriver::UpdateBattleInfo(const Wire::AllArmy& allArmys, bool needCreate) {
    // The overload called below locks again on the same thread, so _self_lock has to be a
    // recursive mutex.
    const std::lock_guard guard(_self_lock);
    BattleInfoResponse response;
    ConvertToInfo(allArmys, response, false);
    return UpdateBattleInfo(response, needCreate);
}

bool BattleModuleDriver::UpdateBattleInfo(const BattleInfoResponse& response, bool needCreate) {
    const std::lock_guard guard(_self_lock);
    // Each missing part gets its own log line before the common exception.
    if (!_staticData) Debug::LogError("_staticData NULL!!");
    if (!_unitFactory) Debug::LogError("_unitFactory NULL!!");
    if (!_staticData || !_unitFactory) throw std::logic_error("There is no battle to update");

    const int round = response.elapsedRounds;
    _battleModule.needUpdateForce = true;
    _battleModule.MaxRound = round;

    ShipInfos newShips;
    // The lists are read in a fixed order, and a fleet is registered as soon as it is found. One
    // that appears in two lists therefore joins once, with the type of the first.
    for (const auto& army : response.attacker) HandleUpdateArmy(army.Get(), newShips, UnitInvolveType::Attacker, round);
    HandleUpdateArmy(response.defender.Get(), newShips, UnitInvolveType::Defender, round);
    for (const auto& army : response.reinforce)
        HandleUpdateArmy(army.Get(), newShips, UnitInvolveType::Reinforce, round);
    for (const auto& army : response.runtimeInvolve)
        HandleUpdateArmy(army.Get(), newShips, UnitInvolveType::RuntimeInvolve, round);

    // Units are added only after all settings have been made. Without needCreate the pairs wait in
    // _unitSettingBundles for CreateBattleUnit.
    std::vector<UnitPair> toCreate;
    for (const Handle<ShipInfo>& info : newShips) {
        (needCreate ? toCreate : _unitSettingBundles).emplace_back(info, CreateSetting(*info));
        LogAppearance(*info, round);
    }
    for (const UnitPair& pair : toCreate) AddPreparedUnit(pair);
    return true;
}

void BattleModuleDriver::HandleUpdateArmy(const ArmyBind* eachArmy, ShipInfos& changedUnit, UnitInvolveType type,
                                          int round) {
    if (!eachArmy) return;
    int teamId = 0;
    for (const FleetHandle& fleet : eachArmy->Fleets)
        if (!_serialIdxToShipInfo.contains(fleet->serialIdx))
            changedUnit.push_back(CreateLateShipInfo(*eachArmy, *fleet, ++teamId, type, round));
}

}  // namespace GameLogic

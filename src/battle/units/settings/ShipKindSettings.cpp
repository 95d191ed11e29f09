/*
 * Gives workers, destroyers and carriers the armament in which they differ from other ships, each
 * by overriding InitializeWeapons. Workers and destroyers build on the base version, while a
 * carrier replaces it and gets the setting of its planes. Further settings are asked from the same
 * factory, so they are made for the same side as the ship.
 */
#include "battle/units/settings/ShipKindSettings.h"

#include <tuple>
#include <utility>

#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/units/base/ISettingFactory.h"
#include "battle/units/settings/AirplaneInfo.h"
#include "battle/units/settings/SettingErrors.h"
#include "battle/units/settings/ShipInfo.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"

namespace GameLogic {
namespace {

/// The rate and the count of secondary shots, by the SubShipType of a part.
std::pair<float, int> MultiAttackOf(int subShipType, const TableManager::BattleParameterSettingRemap& constants) {
    switch (subShipType) {
        case 21:
            return {constants.DestroyerMultiAttackDamageRate_1, constants.DestroyerMultiAttackToUnitCount_1};
        case 22:
            return {constants.DestroyerMultiAttackDamageRate_2, constants.DestroyerMultiAttackToUnitCount_2};
        case 23:
            return {constants.DestroyerMultiAttackDamageRate_3, constants.DestroyerMultiAttackToUnitCount_3};
        case 24:  // There is no fourth count.
            return {constants.DestroyerMultiAttackDamageRate_4, constants.DestroyerMultiAttackToUnitCount_1};
        // A rate and a count of 0, so no secondary shots.
        default:
            return {};
    }
}

}  // namespace

void WorkerSetting::InitializeWeapons(ISettingFactory& factory, ShipInfo& info, const TableManager::ShipSetting& row) {
    // Written into the info itself, so it outlasts this call, and ahead of the base version, which
    // receives the same info.
    info.UseWeaponId = WeaponId;
    BaseShipSetting::InitializeWeapons(factory, info, row);
}

void DestroyerSetting::InitializeWeapons(ISettingFactory& factory, ShipInfo& info,
                                         const TableManager::ShipSetting& row) {
    BaseShipSetting::InitializeWeapons(factory, info, row);

    if (!info.PartModule) throw SettingError(Core::Format("The destroyer {0} has no record of parts", info.Id));
    int partId = 0, quality = 0;
    info.PartModule->GetPartData(PartType::Weapon, partId, quality);
    // The destroyer has no weapon part. It keeps its main weapon, a count of 0 and a null
    // subWeaponSetting; a part without a sub weapon ends the same way below.
    if (partId == 0) return;
    const TableManager::PartBaseSetting& part = RequiredRow<TableManager::PartBaseSettings>(partId);
    if (part.SubWeaponIndex == 0) return;

    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    std::tie(multiAttackRate, multiAttackCount) = MultiAttackOf(part.SubShipType, constants);
    // The range depends on the kind of battle, which the factory knows, and not on the part.
    multiAttackRanege = factory.IsPVE ? constants.PVEDestroyerMultiAttackRange : constants.DestroyerMultiAttackRange;
    subWeaponSetting = factory.CreateWeaponSetting(part.SubWeaponIndex, info);
}

void AirCraftCarrierSetting::InitializeWeapons(ISettingFactory& factory, ShipInfo& info,
                                               const TableManager::ShipSetting& row) {
    // For a carrier UseWeaponId names the planes, so it goes into their info and no weapon is
    // looked up for it here.
    const auto plane = Context().Make<AirplaneInfo>(info.UseWeaponId, info);
    AirplaneSetting = As<GameLogic::AirplaneSetting>(factory.CreateSetting(*plane));
    shipApronOffset = {row.ApronX, 0, row.ApronZ};
}

}  // namespace GameLogic

/*
 * Turns the buildings of a battle into unit infos and adds them to _unitInfo. Stage buildings come
 * from the static data, while a defender's towers come from the response and are matched to places
 * by their order. Both ways meet in AddBuildData, which picks an id, copies the placement and, if
 * there are battle values, has ArmBuilding set hit points, ammunition and ability. The static data
 * must be loaded before SetBuildingData is called. Towers with shared ammunition draw on one count
 * held by the driver.
 */
#include <algorithm>
#include <cmath>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/formulas/BattleFormula.h"
#include "battle/formulas/Wrapping.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "core/log/Debug.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

using CommonUtility::Debug;

namespace {

/// The column BattleType of a tower.
enum class Ammunition { Shared = 1, Own = 2 };

// Types without a case of their own, including ones added later, become buildings that can only be
// targeted.
UnitType UnitTypeOfTower(TowerType type) {
    switch (type) {
        case TowerType::VulcanTower:
        case TowerType::LaserTower:
        case TowerType::MLRSTower:
        case TowerType::MissileLauncherTower:
            return UnitType::AttackableBuilding;
        case TowerType::BattleTower:
            return UnitType::BattleBuilding;
        case TowerType::MainTargetTower:
            return UnitType::MainTarget;
        case TowerType::Wall:
            return UnitType::WallUnit;
        default:
            return UnitType::TargetableBuilding;
    }
}

}  // namespace

// Against a player without buildings nothing is done, so the defender's name and id are not set
// here either.
void BattleModuleDriver::SetBuildingData(const BattleInfoResponse& response, bool isPve) {
    if (isPve)
        AddStageBuildings();
    else if (!response.allBuildings.empty())
        AddDefenderTowers(response);
}

void BattleModuleDriver::AddStageBuildings() {
    defenderName = StageEnemyName;
    for (const UnitStaticSetting& placed : _staticData->buildSettings) {
        const auto config = _staticData->staticBuildConfig.find(placed);
        // A placed building without a configuration is left out silently, while a tower id missing
        // from the table is logged in AddBuildData.
        if (config == _staticData->staticBuildConfig.end()) continue;
        const int towerId = config->second.towerId;
        const TableManager::TowerSetting* const tower = TableManager::TowerSettings::Get(towerId);
        const auto bind = tower ? tower->ToBuildingBind() : nullptr;
        if (BaseBuildingInfo* const info = AddBuildData(towerId, placed, bind.Get()))
            HandleBattleEventInfo(*info, placed);
    }
}

void BattleModuleDriver::AddDefenderTowers(const BattleInfoResponse& response) {
    defenderName = response.defenderName;
    if (response.defender) u64defenderPlayerId = response.defender->u64PlayerId;

    // The first place is no tower's, and towers beyond the last place share it.
    const std::vector<UnitStaticSetting>& places = _staticData->buildSettings;
    // Keeps its value from one round to the next, which is how surplus towers share a place. With
    // three places, towers 1 and 2 get places 1 and 2, and tower 3 gets place 2 again with a
    // logged error. The initial value is used only when there are fewer than two places.
    UnitStaticSetting place{.force = CampType::Defender};
    for (std::size_t serial = 1; const auto& tower : response.allBuildings) {
        // Written into the response's own tower, and before the call below, because the tower
        // itself is passed on as the battle values.
        tower->suppressRate = response.defender ? response.defender->suppressRate : SuppressRates();
        if (serial < places.size())
            place = places[serial];
        else
            Debug::LogErrorFormat("_staticData.buildSettings.Count < serial {0} , {1}", places.size(), serial);
        AddBuildData(tower->tableId, place, tower.Get());
        ++serial;
    }
}

// Returns null, and adds nothing, only when the table has no such tower. Without battle values the
// building is still added, but has no hit points, ammunition or ability set here. The pointer
// returned is to the info that _unitInfo holds.
BaseBuildingInfo* BattleModuleDriver::AddBuildData(int tableId, const UnitStaticSetting& setting,
                                                   const BuildingBind* bind) {
    const TableManager::TowerSetting* const tower = TableManager::TowerSettings::Get(tableId);
    if (!tower) {
        Debug::LogErrorFormat("no TowerSetting {0}", tableId);
        return nullptr;
    }
    const Handle<BaseBuildingInfo> info = _battleModule.Context().Make<BaseBuildingInfo>();
    info->Id = TakeBuildingId(setting.sequence);
    info->TableId = tableId;
    info->UnitType = UnitTypeOfTower(TowerType(tower->Type));
    info->PlacementPosition = setting.position;
    info->PlacementRotation = setting.rotation;
    info->CampType = setting.force;
    info->IsAppear = true;
    if (bind) ArmBuilding(*info, *tower, *bind);
    _unitInfo.push_back(info);
    return info.Get();
}

// A sequence of 0 asks for the next serial id. Any other is used as the id itself unless it is
// taken, as happens when towers share a place; then the clash is logged and a serial id is used
// instead.
int BattleModuleDriver::TakeBuildingId(int sequence) {
    constexpr const char* complaint = "while(_usedInfoIds.Contains(build.Id)) ";
    if (sequence == 0) return TakeUnitId(complaint);
    // Moves the serial past the sequence, so that later serial ids do not run into it: with the
    // serial at 5, a sequence of 8 moves it to 9.
    if (_unitsSerialId <= sequence) _unitsSerialId = WrappingSum(sequence, 1);
    if (_usedInfoIds.insert(sequence).second) return sequence;
    Debug::LogErrorFormat("{0}{1}", complaint, sequence);
    return TakeUnitId(complaint);
}

void BattleModuleDriver::ArmBuilding(BaseBuildingInfo& info, const TableManager::TowerSetting& tower,
                                     const BuildingBind& bind) {
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    // Needs the final id, so AddBuildData takes the id before arming.
    info.SerialIdx = info.Id;
    info.eTowerSuppressType = ETowerSuppressType(tower.Suppress);
    // Rounded down after the whole product: a durability of 25, a count of 3 and a factor of 1.5
    // give 112.5, hence 112 hit points.
    info.NowHp = info.MaxHp =
        std::floor(double(bind.Durable) * tower.Count * constants.PVEVsBuildingDamageResult_MaxHP);

    if (Ammunition(tower.BattleType) == Ammunition::Own) {
        info.selfAmmoCount = tower.Count;
        // Refers to the info that holds the callback, so a copy of the info would still read the
        // count of the first one. Firing takes nothing from this count here.
        info.GetAmmoCount = [&info] { return info.selfAmmoCount; };
        info.UseAmmo = [](int, float) {};
    } else if (Ammunition(tower.BattleType) == Ammunition::Shared) {
        // These callbacks keep a pointer to the driver and must not be called after it is gone.
        // Each tower of this kind sees what the others have used.
        info.GetAmmoCount = [this] { return _nowAmmoCount; };
        info.UseAmmo = [this](int damage, float nowHP) { UseSharedAmmo(damage, nowHP); };
    }

    BuildingAbility& ability = info.BuildingBattleAbility.emplace();
    ability.TakeValues(bind);
    ability.towerId = tower.TowerID;
}

void BattleModuleDriver::UseSharedAmmo(int damage, float nowHP) {
    // Subtracts in 64 bits, so a large use cannot overflow int at that point, and stops at zero:
    // 10 left and 25 used leave 0.
    _nowAmmoCount = std::max(int(std::int64_t(_nowAmmoCount) - BattleFormula::AmmoUse(damage, nowHP)), 0);
}

}  // namespace GameLogic

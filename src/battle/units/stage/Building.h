#pragma once

#include "battle/units/base/BaseUnit.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/BattleBuildingSetting.h"

namespace GameLogic {

/// What stands on a tower row. The kinds are put together from these parts:
///
///     AttackableBuilding   shoots
///     BuildingTarget       is shot at; the MainTargetBuilding is one
///     ObstacleBuilding     a target that blocks the way of ships near by; the TargetableBuilding is one
///     BattleBuilding       an AttackableBuilding and an ObstacleBuilding
class Building : public virtual BaseUnit {
public:
    /// Throws std::invalid_argument unless info and setting are a building's.
    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;

    BaseBuildingInfo* UnitInfo() const { return static_cast<BaseBuildingInfo*>(BaseUnit::UnitInfo()); }
    BattleBuildingSetting* UnitSetting() const { return static_cast<BattleBuildingSetting*>(BaseUnit::UnitSetting()); }
};

}  // namespace GameLogic

/*
 * Checks the records of a building before the base takes them over, because the static casts in
 * UnitInfo and UnitSetting test nothing themselves.
 */
#include "battle/units/stage/Building.h"

#include <utility>

#include "battle/units/settings/UnitSetUp.h"

namespace GameLogic {

void Building::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                        Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    RequireRecords<BaseBuildingInfo, BattleBuildingSetting>(info, setting);
    BaseUnit::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);
}

}  // namespace GameLogic

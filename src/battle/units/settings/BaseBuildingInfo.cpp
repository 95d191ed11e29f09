/*
 * Looks up whether a tower row grants tactics points, where a missing row counts as no, and cuts
 * hit points to whole numbers for display.
 */
#include "battle/units/settings/BaseBuildingInfo.h"

#include "core/types/ToInteger.h"
#include "tables/base/TowerSettings.h"

namespace GameLogic {

bool BaseBuildingInfo::CanGetTacticsPoint() const {
    const TableManager::TowerSetting* const row = TableManager::TowerSettings::Get(TableId);
    return row && row->GetActionPoint == 1;
}

int BaseBuildingInfo::UIDisplayValue() const {
    return Core::Truncate(NowHp);
}

int BaseBuildingInfo::UIDisplayMaxValue() const {
    return Core::Truncate(MaxHp);
}

}  // namespace GameLogic

/*
 * Loads the rows that describe building spaces and what may stand on them, and answers questions
 * in both directions between spaces and buildings. The lookup by space goes through groups that
 * OnReload rebuilds, while the lookups by building and the list of towers walk the whole table in
 * row order. The meaning of BuildingValue depends on BuildingType, so the load check, the building
 * lookup and the grouping filter test the type before they treat the value as a building id.
 */
#include "tables/base/BuildingSpaceSettings.h"

#include <limits>

#include "tables/base/BuildingSettings.h"
#include "tables/base/ConditionSettings.h"

namespace TableManager {

BuildingCitySettings::BuildingCitySettings()
    : Table("BuildingCity.bytes", {{"SpaceID", &Row::SpaceID},
                                   {"AreaNumber", &Row::AreaNumber},
                                   {"AreaLocked", &Row::AreaLocked},
                                   {"DefaultBuilding", &Row::DefaultBuilding, BuildingSettings::Has},
                                   {"Removable", &Row::Removable},
                                   {"SpaceInfo", &Row::SpaceInfo},
                                   {"Condition", &Row::Condition, ConditionSettings::HasGroup}}) {}

// Zero stands for no condition and gives null without a lookup. An id that names no group gives
// null as well.
RowList<ConditionSetting> BuildingCitySetting::ConditionSettins() const {
    return Condition == 0 ? nullptr : ConditionSettings::GetConditionByOtherId(Condition);
}

AvailableBuildingSettings::AvailableBuildingSettings()
    : Table("AvailableBuilding.bytes",
            {{"AvailableBuildingID", &Row::AvailableBuildingID},
             {"SpaceID", &Row::SpaceID, BuildingCitySettings::Has},
             {"BuildingType", &Row::BuildingType},
             {"BuildingValue", &Row::BuildingValue,
              [](const Row& row) { return row.BuildingType != 1 || BuildingSettings::Has(row.BuildingValue); }},
             {"BuildingModel", &Row::BuildingModel}}) {}

const BuildingSetting* AvailableBuildingSetting::BuildingSetting() const {
    // The type test keeps a tower's value from being looked up as a building id.
    return IsBuilding() ? _building.Find(BuildingSettings::Get, BuildingValue) : nullptr;
}

std::vector<const AvailableBuildingSetting*> AvailableBuildingSettings::GetPowerTowerBuildingSetting() {
    std::vector<const Row*> towers;
    for (const Row& row : GetAll())
        if (row.IsTower()) towers.push_back(&row);
    return towers;
}

bool AvailableBuildingSettings::GetMinAvailableSpaceId(int buildingId, int& spaceId) {
    spaceId = std::numeric_limits<int>::max();
    bool isFound = false;
    for (const Row& row : GetAll()) {
        // The strict bound starts at the largest int and shrinks with each match: spaces 7, 3 and
        // 5 leave 3.
        if (row.BuildingValue != buildingId || row.SpaceID >= spaceId) continue;
        spaceId = row.SpaceID;
        isFound = true;
    }
    return isFound;
}

// Duplicates stay: a space that two rows offer to the same building is listed twice.
std::vector<int> AvailableBuildingSettings::GetAvailableSpaceIdList(int buildingId) {
    std::vector<int> spaces;
    for (const Row& row : GetAll())
        if (row.IsBuilding() && row.BuildingValue == buildingId) spaces.push_back(row.SpaceID);
    return spaces;
}

void AvailableBuildingSettings::OnReload() {
    _bySpace.Rebuild(
        GetAll(), [](const Row& row) { return row.SpaceID; },
        [](const Row& row) {
            // A building row without an id is logged and kept out of the groups. It remains in
            // GetAll, so the scans above still meet it.
            if (!row.IsBuilding() || row.BuildingValue != 0) return true;
            LogMissing("AvailableBuilding.xlsx, BuildingValue is ZERO !!! AvailableBuildingID: {0}",
                       row.AvailableBuildingID, CommonUtility::LogTag::Designer);
            return false;
        });
}

}  // namespace TableManager

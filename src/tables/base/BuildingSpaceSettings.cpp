#include "tables/base/BuildingSpaceSettings.h"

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

AvailableBuildingSettings::AvailableBuildingSettings()
    : Table("AvailableBuilding.bytes",
            {{"AvailableBuildingID", &Row::AvailableBuildingID},
             {"SpaceID", &Row::SpaceID, BuildingCitySettings::Has},
             {"BuildingType", &Row::BuildingType},
             {"BuildingValue", &Row::BuildingValue,
              [](const Row& row) { return row.BuildingType != 1 || BuildingSettings::Has(row.BuildingValue); }},
             {"BuildingModel", &Row::BuildingModel}}) {}

}  // namespace TableManager

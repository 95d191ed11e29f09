#include "tables/base/BuildingSpaceSettings.h"

#include "tables/base/ConditionSettings.h"

namespace TableManager {

BuildingCitySettings::BuildingCitySettings()
    : Table("BuildingCity.bytes", {{"SpaceID", &Row::SpaceID},
                                   {"AreaNumber", &Row::AreaNumber},
                                   {"AreaLocked", &Row::AreaLocked},
                                   {"DefaultBuilding", &Row::DefaultBuilding},
                                   {"Removable", &Row::Removable},
                                   {"SpaceInfo", &Row::SpaceInfo},
                                   {"Condition", &Row::Condition, ConditionSettings::HasGroup}}) {}

AvailableBuildingSettings::AvailableBuildingSettings()
    : Table("AvailableBuilding.bytes", {{"AvailableBuildingID", &Row::AvailableBuildingID},
                                        {"SpaceID", &Row::SpaceID, BuildingCitySettings::Has},
                                        {"BuildingType", &Row::BuildingType},
                                        {"BuildingValue", &Row::BuildingValue},
                                        {"BuildingModel", &Row::BuildingModel}}) {}

}  // namespace TableManager

#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A building space of the home port.
class BuildingCitySetting : public Tavrin::Table::TableRowParser {
public:
    int SpaceID = 0;
    int AreaNumber = 0;  ///< number of the area that the space belongs to
    bool AreaLocked = false;
    int DefaultBuilding = 0;
    bool Removable = false;  ///< true when the building standing on the space may be demolished
    std::string SpaceInfo;
    int Condition = 0;  ///< id of a group of conditions
};

class BuildingCitySettings : public Table<BuildingCitySettings, BuildingCitySetting> {
public:
    BuildingCitySettings();
};

/// What may stand on a space.
class AvailableBuildingSetting : public Tavrin::Table::TableRowParser {
public:
    int AvailableBuildingID = 0;
    int SpaceID = 0;        ///< the space (a BuildingCity row) that the row is about
    int BuildingType = 0;   ///< what may stand on the space: 1 a building of the Building table, 2 a power tower
    int BuildingValue = 0;  ///< with BuildingType 1, the BuildingID of the building that may stand on the space
    int BuildingModel = 0;  ///< building model number
};

class AvailableBuildingSettings : public Table<AvailableBuildingSettings, AvailableBuildingSetting> {
public:
    AvailableBuildingSettings();
};

}  // namespace TableManager

#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A building of the world map.
class WorldBuildingSetting : public Tavrin::Table::TableRowParser {
public:
    int WorldBuildingID = 0;
    std::string Name;    ///< text key of the building's name
    int Type = 0;        ///< building type: 2 alliance tower, 4 strategic base, 6 to 10 facilities
    std::string Info;    ///< text key of the building's description
    int Size = 0;        ///< side length in tiles of the square the building occupies when it is placed on the map
    int Area = 0;        ///< side length in tiles of the area the building covers (build-mode preview, reports)
    int HP = 0;          ///< the building's full hit points
    int GuildPoint = 0;  ///< alliance points that building it costs (read for type 3)
    int Ability = 0;
    int Ability2 = 0;  ///< id of a second Ability row
    int Ability3 = 0;  ///< id of a third Ability row
    int ArmySize = 0;  ///< how many armies may join at the building (reinforcement and rallies)
    int ShowType = 0;  ///< display variant of the building's object on the world map
};

class WorldBuildingSettings : public Table<WorldBuildingSettings, WorldBuildingSetting> {
public:
    WorldBuildingSettings();
};

/// One level of a building of the world map.
class WorldBuildingLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int WorldBuildingLevelID = 0;  ///< building id × 100 + level
    int Level = 0;
    int Resource = 0;
    int IconResource = 0;
};

class WorldBuildingLevelSettings : public Table<WorldBuildingLevelSettings, WorldBuildingLevelSetting> {
public:
    WorldBuildingLevelSettings();
};

}  // namespace TableManager

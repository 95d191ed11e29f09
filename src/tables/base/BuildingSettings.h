#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A building of the home port.
class BuildingSetting : public Tavrin::Table::TableRowParser {
public:
    int BuildingID = 0;
    std::string Name;  ///< text key of the building's name
    int Type = 0;
    int MaxCount = 0;     ///< largest number of such buildings
    int Requirement = 0;  ///< Manufacture id that holds the conditions and materials of constructing the building
    int UpgradeResources = 0;
    int IconResources = 0;     ///< IconResources id of the building's icon
    std::string BuildingInfo;  ///< text key of the building's description
    int Button1 = 0;           ///< BuildingButton id: first function button of the building
    int Button2 = 0;
    int Button3 = 0;
    int Button4 = 0;
    int Button5 = 0;
};

class BuildingSettings : public Table<BuildingSettings, BuildingSetting> {
public:
    BuildingSettings();
};

/// One level of a building.
class BuildingLevelUpSetting : public Tavrin::Table::TableRowParser {
public:
    int BuildingLevelUpID = 0;  ///< building id × 100 + level, written with exactly seven decimal digits
    int Level = 0;              ///< the level that the row describes, from 1
    int Requirement = 0;        ///< Manufacture id that holds the conditions and materials of reaching this level
    int Ability1 = 0;           ///< Ability id of this level
    int Ability2 = 0;
    int Ability3 = 0;
    int Ability4 = 0;
    int Ability5 = 0;
    int Unlock = 0;              ///< id of an unlock group of the Unlock table: what reaching this level unlocks
    int BuildingResources1 = 0;  ///< BuildingResources id: a model of the building at this level
    int BuildingResources2 = 0;
    int BuildingResources3 = 0;
    int BuildingResources4 = 0;
    int BasePower = 0;
};

class BuildingLevelUpSettings : public Table<BuildingLevelUpSettings, BuildingLevelUpSetting> {
public:
    BuildingLevelUpSettings();
};

/// A function button of a building.
class BuildingButtonSetting : public Tavrin::Table::TableRowParser {
public:
    int BuildingButtonID = 0;
    std::string Name;  ///< text key of the button's caption
    int Resources = 0;
    int Condition = 0;
};

class BuildingButtonSettings : public Table<BuildingButtonSettings, BuildingButtonSetting> {
public:
    BuildingButtonSettings();
};

}  // namespace TableManager

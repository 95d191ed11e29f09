#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A research.
class TechSetting : public Tavrin::Table::TableRowParser {
public:
    int TechID = 0;
    std::string Name;
    int TechGroup = 0;
    int TechLocation = 0;  ///< cell number of the research in its group's grid, from 1
    int IconResources = 0;
    std::string TechInfo;  ///< text key of its description
};

class TechSettings : public Table<TechSettings, TechSetting> {
public:
    TechSettings();
};

/// A group of researches with a grid of its own.
class TechGroupSetting : public Tavrin::Table::TableRowParser {
public:
    int TechGroupID = 0;
    std::string Name;
    int TechGroupLocation = 0;
    int IconResources = 0;
    int Show = 0;
    int ConditionID = 0;  ///< owner id of the rows of the Condition table that the group screen checks for the group
    std::string Info;     ///< text key of its description
};

class TechGroupSettings : public Table<TechGroupSettings, TechGroupSetting> {
public:
    TechGroupSettings();
};

}  // namespace TableManager

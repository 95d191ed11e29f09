#pragma once

#include <string>

#include "tables/Kept.h"
#include "tables/Snapshot.h"
#include "tables/Table.h"
#include "tables/growth/Tree.h"

namespace TableManager {

class TechSetting : public Tavrin::Table::TableRowParser {
public:
    int TechID = 0;
    std::string Name;
    int TechGroup = 0;
    int TechLocation = 0;  ///< cell number of the research in its group's grid, from 1
    int IconResources = 0;
    std::string TechInfo;  ///< text key of its description

    /// Empty when there is no such icon.
    std::string IconResourcePath() const { return _icon.Path(IconResources); }

private:
    TreeIcon _icon;
};

class TechSettings : public Table<TechSettings, TechSetting> {
public:
    static constexpr int s_techColumnCount = 5;  ///< of the grid of a group

    TechSettings();

    /// The researches of a group by row and column.
    static const TreeRows<TechSetting>* GetTechLocationDict(int groupID);

    // The lines of the tree, from each research to those that its first level requires. They are made once: a reload
    // changes them no more. Null where there are none.

    /// By column of the research, the columns of those in the next row that require it.
    static const TreeLines::Joined* GetChildDirection(int techID);
    static const TreeLines::Crossed* GetHorizontalDict(int techGroupID);
    static const TreeLines::Crossed* GetVerticalDict(int techGroupID);
    /// The locations, counted from 0, of the researches further up or down the column that require this one.
    static const std::vector<int>* GetVerticalChildList(int techGroup, int techID);

    static const std::vector<int>* GetShipRelationTech(int shipType);
    static const ShipRelation& GetAllShipRelationTech();

private:
    void OnReload() override { _locations.Drop(); }
    static const TreeLines& Lines();

    Snapshot<Core::OrderedMap<int, TreeRows<TechSetting>>> _locations;  ///< by group
    Kept<TreeLines> _lines;
    Kept<ShipRelation> _shipRelation;
};

/// A group of researches with a grid of its own.
class TechGroupSetting : public Tavrin::Table::TableRowParser {
public:
    int TechGroupID = 0;
    std::string Name;
    int TechGroupLocation = 0;  ///< groups are listed by ascending value
    int IconResources = 0;
    int Show = 0;         ///< above 0 the group is listed; only with 1 it counts for "all research is complete"
    int ConditionID = 0;  ///< owner id of the rows of the Condition table that the group screen checks for the group
    std::string Info;     ///< text key of its description

    /// Empty when there is no such icon.
    std::string IconResourcePath() const { return _icon.Path(IconResources); }

private:
    TreeIcon _icon;
};

class TechGroupSettings : public Table<TechGroupSettings, TechGroupSetting> {
public:
    TechGroupSettings();
};

}  // namespace TableManager

/*
 * Turns the research and research group tables into what a tree screen draws. Researches are laid
 * out by group and grid cell, and the conditions of each first level become lines between cells,
 * which the direction and dictionary getters look up by research or by group. The layout is
 * dropped on every reload and built again when next asked for, while the lines and the ship
 * relation are kept.
 */
#include "tables/growth/TechSettings.h"

#include "tables/base/ConditionSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/BuildTree.h"

namespace TableManager {

namespace {

/// The condition type that requires a level of a research.
constexpr int eTechnology_Level = 3;

// With five columns, location 8 is row 1, column 2, since 7 / 5 = 1 and 7 % 5 = 2.
TreeCell CellOf(const TechSetting& tech) {
    return {tech.TechLocation, TechSettings::s_techColumnCount};
}

// A research is tied to its parents indirectly: its level 1 row names a manufacture, and that
// manufacture's conditions name the required researches. Conditions of higher levels draw nothing.
TreeLines DrawTechLines() {
    TreeLines lines;
    for (const TechSetting& tech : TechSettings::GetAll()) {
        const TechLevelSetting* firstLevel = TechLevelSettings::GetTechLevelSetting(tech.TechID, 1);
        // Without a level 1 row there is no manufacture to ask, so no line leads to this research;
        // it can still be the parent of others.
        if (!firstLevel) continue;
        const auto conditions = ManufactureConditionSettings::GetConditionByManufactureId(firstLevel->ManufactureID);
        if (!conditions) continue;
        for (const ManufactureConditionSetting* condition : *conditions) {
            // Value1 is a research id only under this condition type. Under another type the
            // number could match a research by chance and draw a false line.
            const TechSetting* parent =
                condition->Type == eTechnology_Level ? TechSettings::Get(condition->Value1) : nullptr;
            if (parent) lines.Add(tech.TechGroup, {parent->TechID, CellOf(*parent)}, {tech.TechID, CellOf(tech)});
        }
    }
    return lines;
}

}  // namespace

TechSettings::TechSettings()
    : Table("Tech.bytes", {{"TechID", &Row::TechID},
                           {"Name", &Row::Name, TextKey},
                           {"TechGroup", &Row::TechGroup, TechGroupSettings::Has},
                           {"TechLocation", &Row::TechLocation},
                           {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                           {"TechInfo", &Row::TechInfo, TextKey}}) {}

// One pass fills the grids of all groups, so asking for one group prepares the others too. A group
// without researches gets no entry and yields null.
const TreeRows<TechSetting>* TechSettings::GetTechLocationDict(int groupID) {
    const auto& locations = GetInstance()._locations.Get([] {
        Core::OrderedMap<int, TreeRows<TechSetting>> groups;
        for (const TechSetting& tech : GetAll()) PlaceInTree(groups[tech.TechGroup], tech, tech.TechID, CellOf(tech));
        return groups;
    });
    return FindIn(locations, groupID);
}

// The template arguments name the tables that DrawTechLines reads; keep the two in step.
const TreeLines& TechSettings::Lines() {
    return GetInstance()._lines.Get<TechSettings, TechLevelSettings, ManufactureConditionSettings>(DrawTechLines);
}

const TreeLines::Joined* TechSettings::GetChildDirection(int techID) {
    return FindIn(Lines().children, techID);
}

// A group that has only vertical lines still has an entry, with an empty horizontal map. The test
// for empty turns that into null, so callers have one case to handle.
const TreeLines::Crossed* TechSettings::GetHorizontalDict(int techGroupID) {
    const TreeLines::Group* group = FindIn(Lines().groups, techGroupID);
    return group && !group->horizontal.empty() ? &group->horizontal : nullptr;
}

const TreeLines::Crossed* TechSettings::GetVerticalDict(int techGroupID) {
    const TreeLines::Group* group = FindIn(Lines().groups, techGroupID);
    return group && !group->vertical.empty() ? &group->vertical : nullptr;
}

// These are one less than TechLocation: a child at location 13 whose parent stands at 3 is listed
// as 12.
const std::vector<int>* TechSettings::GetVerticalChildList(int techGroup, int techID) {
    const TreeLines::Group* group = FindIn(Lines().groups, techGroup);
    return group ? FindIn(group->verticalChildren, techID) : nullptr;
}

const std::vector<int>* TechSettings::GetShipRelationTech(int shipType) {
    return FindIn(GetAllShipRelationTech(), shipType);
}

const ShipRelation& TechSettings::GetAllShipRelationTech() {
    return GetInstance()._shipRelation.Get<TechSettings, TechLevelSettings, AbilitySettings>(
        [] { return RelateToShips<TechSettings, TechLevelSettings>(&TechSetting::TechID); });
}

// ConditionID is checked with HasGroup because it names an owner of condition rows and not a
// single row.
TechGroupSettings::TechGroupSettings()
    : Table("TechGroup.bytes", {{"TechGroupID", &Row::TechGroupID},
                                {"Name", &Row::Name, TextKey},
                                {"TechGroupLocation", &Row::TechGroupLocation},
                                {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                {"Show", &Row::Show},
                                {"ConditionID", &Row::ConditionID, ConditionSettings::HasGroup},
                                {"Info", &Row::Info, TextKey}}) {}

}  // namespace TableManager

/*
 * Checks how tech and talent tables become grids, connecting lines, requirement lists and level
 * data. Each test loads small pipe-separated tables through the fixture, asks the static lookups
 * of the settings classes, and compares the answers and, in some tests, the complaints gathered in
 * the test world. The loaded rows are shared static state, so loops that reuse ids call
 * TableBase::DropAll before the next load. Several tests also ask before anything is loaded,
 * because an early empty answer must not be kept.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Ids = std::vector<int>;

// Stands for a missing map or key, so that a test can tell "no entry" from an entry whose list is
// empty.
const Ids None{-1};

template <class Map>
Ids ListIn(const Map* map, int key) {
    return map && map->contains(key) ? map->at(key) : None;
}

class TreeTest : public testing::Test {
protected:
    /// The research 2 requires the research 1, which belongs to another group.
    void LoadTechs(int parentLocation, int childLocation) {
        // Tech 2 gets its parent through level 201, whose ManufactureID 60 leads to the conditions
        // 6001 to 6003. The 77 in 6002 is no loaded tech, so the lookup has to get past it and
        // still arrive at tech 1.
        tables.Load<TechSettings>("TechID|TechGroup|TechLocation",
                                  {"1|9|" + std::to_string(parentLocation), "2|4|" + std::to_string(childLocation)});
        tables.Load<TechLevelSettings>("TechLevelID|ManufactureID", {"101|50", "201|60", "202|50"});
        tables.Load<ManufactureConditionSettings>("ConditionID|Type|Value1|Value2",
                                                  {"6001|2|1|1", "6002|3|77|1", "6003|3|1|1"});
    }
    /// The talent 2 requires the talent 1.
    void LoadTalents(int parentLocation, int childLocation) {
        tables.Load<TalentSettings>("TalentID|TalentLocation",
                                    {"1|" + std::to_string(parentLocation), "2|" + std::to_string(childLocation)});
        // The id divided by 100 gives the talent that has the condition, here 2, and TalentID
        // names the talent it requires. Row 202 yields the parent; the 0 in 201 and talent 2
        // itself in 204 must leave no trace in the lines.
        tables.Load<TalentConditionSettings>("TalentConditionID|TalentID|Value1", {"201|0|0", "202|1|3", "204|2|1"});
    }

    // Members are destroyed in reverse order, so the world that collects the complaints outlives
    // the tables declared after it.
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(TreeTest, DrawsLinesBetweenResearches) {
    struct Case {
        int parent, child;
        Ids horizontal, vertical, verticalChildren;
    };
    // Locations count from 1 with five to a row, so 2 to 17 runs down one column through 7 and 12.
    // A step to the next cell right or down (2 to 7) makes no entry, while the same step backwards
    // (7 to 2) makes an empty one. 6 to 5 are neighbours in number but lie in different rows, so
    // they get no line.
    for (const Case& c : {Case{1, 4, {2, 3}, None, None}, Case{4, 3, {}, None, None}, Case{2, 17, None, {7, 12}, {16}},
                          Case{17, 2, None, {7, 12}, {1}}, Case{7, 2, None, {}, {1}}, Case{3, 14, None, None, None},
                          Case{2, 8, None, None, None}, Case{2, 7, None, None, None}, Case{6, 5, None, None, None}}) {
        SCOPED_TRACE(testing::Message() << c.parent << " to " << c.child);
        // Lines survive a later load, so without the drop each case would see those of the case
        // before it.
        TableBase::DropAll();
        LoadTechs(c.parent, c.child);
        EXPECT_EQ(ListIn(TechSettings::GetHorizontalDict(4), 2), c.horizontal);
        EXPECT_EQ(ListIn(TechSettings::GetVerticalDict(4), 2), c.vertical);
        // This list is asked for by the parent, tech 1, but under the child's group 4. It holds
        // the child's location counted from 0, so 17 appears as 16.
        const Ids* children = TechSettings::GetVerticalChildList(4, 1);
        EXPECT_EQ(children ? *children : None, c.verticalChildren);
        EXPECT_EQ(TechSettings::GetHorizontalDict(9), nullptr) << "a line belongs to the group that it leads to";
    }
    TableBase::DropAll();
    LoadTechs(2, 8);
    // Parent and child share neither row nor column here, so a direction is kept instead of a
    // line. Key and value fit the columns counted from 0: location 2 is column 1 and location 8 is
    // column 2 of the next row.
    EXPECT_EQ(ListIn(TechSettings::GetChildDirection(1), 1), Ids{2});
    EXPECT_EQ(TechSettings::GetChildDirection(2), nullptr);
}

TEST_F(TreeTest, DrawsLinesBetweenTalents) {
    struct Case {
        int parent, child;
        Ids horizontal, vertical;
    };
    // Talents have seven cells to a row, hence 2 to 23 passes 9 and 16. The rule for neighbours is
    // the same as for techs: 9 to 2 gives an empty entry, 2 to 9 gives none.
    for (const Case& c : {Case{3, 6, {4, 5}, None}, Case{2, 23, None, {9, 16}}, Case{9, 2, None, {}},
                          Case{2, 9, None, None}, Case{9, 1, None, None}}) {
        SCOPED_TRACE(testing::Message() << c.parent << " to " << c.child);
        TableBase::DropAll();
        EXPECT_THAT(TalentSettings::GetHorizontalDict(), IsEmpty()) << "and is asked again after the load";
        LoadTalents(c.parent, c.child);
        EXPECT_EQ(ListIn(&TalentSettings::GetHorizontalDict(), 2), c.horizontal);
        EXPECT_EQ(ListIn(&TalentSettings::GetVerticalDict(), 2), c.vertical);
    }
    TableBase::DropAll();
    LoadTalents(3, 9);
    // Both directions are keyed by the asking talent's own column, counted from 0. Location 3 is
    // column 2 and location 9 is column 1, so the child maps 1 to 2 and the parent maps 2 to 1.
    EXPECT_EQ(ListIn(TalentSettings::GetParentDirection(2), 1), Ids{2});
    EXPECT_EQ(ListIn(TalentSettings::GetChildDirection(1), 2), Ids{1});
    EXPECT_EQ(TalentSettings::GetParentDirection(1), nullptr);
}

// Each of the two once lost everything that came later in the table.
TEST_F(TreeTest, KeepsTheFirstInACellAndTheFirstLineInARow) {
    // Talents 3 and 4 claim the same cell, and talent 3 would get lines from both sides: from 1
    // through 2 and 3, and from 7 through 6 and 5. The earlier row wins each time, and talent 5
    // behind them must still get its cell and its line through 6.
    tables.Load<TalentSettings>("TalentID|TalentLocation", {"1|1", "2|7", "3|4", "4|4", "5|5"});
    tables.Load<TalentConditionSettings>("TalentConditionID|TalentID", {"301|1", "302|2", "501|2"});
    const auto& row = TalentSettings::GetLocationDict().at(0);
    EXPECT_EQ(row.at(3), TalentSettings::Get(3));
    EXPECT_EQ(row.at(4), TalentSettings::Get(5));
    EXPECT_EQ(ListIn(&TalentSettings::GetHorizontalDict(), 3), (Ids{2, 3}));
    EXPECT_EQ(ListIn(&TalentSettings::GetHorizontalDict(), 5), Ids{6});
    EXPECT_EQ(world.complaints.size(), 2u);
}

TEST_F(TreeTest, TheGridFollowsAReloadAndTheLinesDoNot) {
    LoadTalents(3, 6);
    const auto& before = TalentSettings::GetLocationDict();
    EXPECT_EQ(TalentSettings::GetHorizontalDict().size(), 1u);
    // Location 12 is row 1, column 4 counted from 0. The parent at 3 lies in another row, so lines
    // worked out anew would hold no horizontal entry; the size of 1 below shows that the first
    // result is kept.
    LoadTalents(3, 12);
    // The new grid has two rows, so a size of 1 shows that the load neither changed nor emptied
    // the map behind this reference.
    EXPECT_EQ(before.size(), 1u) << "who holds the grid keeps it";
    EXPECT_EQ(TalentSettings::GetLocationDict().at(1).at(4), TalentSettings::Get(2));
    EXPECT_EQ(TalentSettings::GetHorizontalDict().size(), 1u);

    LoadTechs(6, 12);
    // Location 12 becomes index 11, which with five cells to a row is row 2, column 1.
    EXPECT_EQ(TechSettings::GetTechLocationDict(4)->at(2).at(1), TechSettings::Get(2));
    EXPECT_EQ(TechSettings::GetTechLocationDict(5), nullptr);
}

TEST_F(TreeTest, KnowsWhatStrengthensATypeOfShip) {
    EXPECT_EQ(TechSettings::GetShipRelationTech(20), nullptr);
    tables.Load<AbilitySettings>("AbilityID|TargetType|Type", {"1|20|1001", "2|20|2010", "3|30|1002", "4|20|1003"});
    tables.Load<TechSettings>("TechID", {"7", "5", "6", "8", "9"});
    // Tech 8 is left out because of the type 1003 of its ability, and tech 9 because its only row
    // is level 2, not 901. The result follows the table order, 7 before 5, rather than the ids.
    tables.Load<TechLevelSettings>("TechLevelID|Ability", {"701|2", "501|1", "601|3", "801|4", "902|1"});
    EXPECT_THAT(*TechSettings::GetShipRelationTech(20), ElementsAre(7, 5));
    EXPECT_EQ(TechSettings::GetAllShipRelationTech().size(), 2u);
    tables.Load<TalentSettings>("TalentID", {"7", "5"});
    // Ability 77 does not exist, so talent 5 adds no entry and the map ends up with target type 30
    // alone.
    tables.Load<TalentLevelSettings>("TalentLevelID|Ability", {"701|3", "501|77"});
    EXPECT_THAT(*TalentSettings::GetShipRelationTalent(30), ElementsAre(7));
    EXPECT_EQ(TalentSettings::GetAllShipRelationTalent().size(), 1u);
}

TEST_F(TreeTest, LooksForAMissingIconEachTime) {
    tables.Load<TechGroupSettings>("TechGroupID|IconResources", {"1|66"});
    const TechGroupSetting& group = *TechGroupSettings::Get(1);
    EXPECT_EQ(group.IconResourcePath(), "");
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("building icon resource id: 66 , not in IconResources.xlsx")));
    // The group row is not loaded again, so the path can only appear if the earlier miss was not
    // stored in it.
    tables.Load<IconResourcesSettings>("ID|Path", {"66|Icons/Tech.png"});
    EXPECT_EQ(group.IconResourcePath(), "Icons/Tech.png");
}

TEST_F(TreeTest, ListsWhatATalentRequires) {
    EXPECT_THAT(TalentConditionSettings::GetCondition(5), IsEmpty()) << "and is asked again after the load";
    // Conditions are found by talent id times 100 plus a number, so they come out by id and not in
    // table order. The gap at 502 does not end the search, but 508 lies beyond the numbers that
    // are tried.
    tables.Load<TalentConditionSettings>("TalentConditionID", {"503", "501", "508", "601"});
    const auto& conditions = TalentConditionSettings::GetCondition(5);
    EXPECT_THAT(conditions, ElementsAre(TalentConditionSettings::Get(501), TalentConditionSettings::Get(503)));
    tables.Load<TalentConditionSettings>("TalentConditionID", {"502"});
    // A list that was found is kept for good: the same object comes back, and the newly loaded 502
    // does not join it.
    EXPECT_EQ(&TalentConditionSettings::GetCondition(5), &conditions);
    EXPECT_EQ(conditions.size(), 2u);
}

TEST_F(TreeTest, KnowsTheLevelsOfATalent) {
    tables.Load<AbilitySettings>("AbilityID|Type", {"1|409", "2|1001"});
    tables.Load<UnlockSettings>("UnlockID", {"30"});
    // 701 is level 1 of talent 7. Info is shown for 701 through its ability of type 409 and for
    // 703 through its unlock row, while 702 has neither.
    tables.Load<TalentLevelSettings>("TalentLevelID|Ability|UnlockID", {"701|1|0", "702|2|0", "703|9|30", "801|9|31"});
    EXPECT_EQ(TalentLevelSettings::GetMaxLevel(7), 3);
    EXPECT_EQ(TalentLevelSettings::GetMaxLevel(9), 0);

    const auto level = [](int id) -> const TalentLevelSetting& { return *TalentLevelSettings::Get(id); };
    EXPECT_TRUE(level(701).IsShowInfo());
    EXPECT_FALSE(level(702).IsShowInfo());
    EXPECT_TRUE(level(703).IsShowInfo());
    EXPECT_EQ(level(703).UnlockSetting(), UnlockSettings::Get(30));
    EXPECT_EQ(level(801).UnlockSetting(), nullptr);
    EXPECT_THAT(level(702).GetAbilitySettingList(), ElementsAre(AbilitySettings::Get(2)));
    EXPECT_THAT(level(703).GetAbilitySettingList(), IsEmpty());
    // The second call must not complain again, since exactly one complaint about ability 9 is
    // expected below.
    EXPECT_THAT(level(703).GetAbilitySettingList(), IsEmpty());
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("ability id: 9 , not in Ability.xlsx")));
}

}  // namespace
}  // namespace TableManager

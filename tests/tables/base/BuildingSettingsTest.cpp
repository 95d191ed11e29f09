/*
 * Loads small building tables written out as text and checks what their rows find in the tables
 * they point to. A test first loads one or more tables, then asks a row for its links and compares
 * the result with rows fetched by id. Several tests ask before the other table is there and again
 * afterwards, so the order of the loads is part of what they check. The complaints collected by
 * the world are compared as whole lists, so one message too many fails as surely as a missing one.
 */
#include "tables/base/BuildingSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// GoogleTest builds a new fixture for each test, so the complaints start empty. The world is
// declared first and is therefore destroyed after the tables.
class BuildingSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(BuildingSettingsTest, ListsTheButtonsThatExist) {
    // The ids 0 and -1 are empty columns and are skipped in silence, while 7 is a real id that has
    // no row.
    tables.Load<BuildingSettings>("BuildingID|Button1|Button2|Button3|Button4", {"10001|0|1002|-1|7"});
    const BuildingSetting& building = *BuildingSettings::Get(10001);
    EXPECT_THAT(building.GetButtonSettingList(), IsEmpty());
    tables.Load<BuildingButtonSettings>("BuildingButtonID", {"1002"});
    // The second round must give the same lists without a second complaint about 7, so a list made
    // once the buttons are loaded is kept.
    for (int use = 0; use < 2; ++use) {
        EXPECT_THAT(building.GetButtonIdList(), ElementsAre(1002, 7));
        EXPECT_THAT(building.GetButtonSettingList(), ElementsAre(BuildingButtonSettings::Get(1002)))
            << "what was asked before the buttons were loaded is not kept";
    }
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("building btn id: 7 , not in BuildingButton.xlsx")));
}

TEST_F(BuildingSettingsTest, OnlyIdsOfSevenDigitsAreLevelsOfABuilding) {
    // An id is the building times 100 plus the level: 1000103 is level 3 of building 10001.
    tables.Load<BuildingLevelUpSettings>("BuildingLevelUpID", {"1000103", "1000101", "123456", "-123456", "1000201"});
    const auto id = [](int key) { return BuildingLevelUpSettings::Get(key); };
    // The levels come in the order of the rows, not sorted, so 1000103 stands before 1000101.
    EXPECT_THAT(*BuildingLevelUpSettings::GetByBuildingId(10001), ElementsAre(id(1000103), id(1000101)));
    EXPECT_EQ(BuildingLevelUpSettings::GetByBuildingIdAndLevel(10001, 3), id(1000103));
    EXPECT_EQ(BuildingLevelUpSettings::GetByBuildingIdAndLevel(10001, 2), nullptr);
    // 10001 * 100 + 101 gives 1000201, which is a row of building 10002. Looking up the computed
    // id without checking the level would return it.
    EXPECT_EQ(BuildingLevelUpSettings::GetByBuildingIdAndLevel(10001, 101), nullptr) << "not the next building";

    // A row with a rejected id can still be fetched by that id but is missing from the building
    // lookups, although 1234 * 100 + 56 would give exactly 123456.
    EXPECT_NE(id(123456), nullptr);
    EXPECT_EQ(BuildingLevelUpSettings::GetByBuildingId(1234), nullptr);
    EXPECT_EQ(BuildingLevelUpSettings::GetByBuildingIdAndLevel(1234, 56), nullptr);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("error building level up id: 123456"),
                                              HasSubstr("error building level up id: -123456")));
}

TEST_F(BuildingSettingsTest, CountsTheTypesOfAbilitiesUpToALevel) {
    tables.Load<AbilitySettings>("AbilityID|Type", {"1|50", "2|50", "3|60", "4|70", "5|80"});
    // Up to level 3 building 10001 has abilities 1, 3 and 2 with types 50, 60 and 50, which makes
    // two types. Level 4 adds type 70 and makes three. Ability 5 belongs to building 10002 and
    // must not be counted.
    tables.Load<BuildingLevelUpSettings>("BuildingLevelUpID|Level|Ability1|Ability2",
                                         {"1000101|1|1|3", "1000103|3|0|2", "1000104|4|9|4", "1000201|1|5|0"});
    EXPECT_EQ(BuildingLevelUpSettings::Get(1000103)->AbilityCount(), 2);
    EXPECT_EQ(BuildingLevelUpSettings::Get(1000104)->AbilityCount(), 3);
    // The list holds the abilities of this row alone, without those of lower levels, and the
    // missing 9 leaves no null in it.
    EXPECT_THAT(BuildingLevelUpSettings::Get(1000104)->GetAbilitySettingList(), ElementsAre(AbilitySettings::Get(4)));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("ability id: 9 , not in Ability.xlsx")));
}

TEST_F(BuildingSettingsTest, CountsModelsWithoutTheEmptyColumns) {
    tables.Load<BuildingResourcesSettings>("ID", {"7", "9"});
    tables.Load<BuildingLevelUpSettings>(
        "BuildingLevelUpID|BuildingResources1|BuildingResources2|BuildingResources3|BuildingResources4",
        {"1000101|0|7|8|9"});
    std::vector<const BuildingResourcesSetting*> models;
    // Model numbers start at 1 and skip columns that hold 0, so 7, 8 and 9 are models 1, 2 and 3.
    // Id 8 has no row and gives null but keeps its number. Numbers 0 and 4 lie outside the range
    // and give null too.
    for (int model = 0; model <= 4; ++model)
        models.push_back(BuildingLevelUpSettings::Get(1000101)->GetBuildingResourcesSetting(model));
    EXPECT_THAT(models, ElementsAre(nullptr, BuildingResourcesSettings::Get(7), nullptr,
                                    BuildingResourcesSettings::Get(9), nullptr));
}

TEST_F(BuildingSettingsTest, KnowsWhatALevelRequiresAndUnlocks) {
    tables.Load<ManufactureSettings>("ManufactureID", {"10"});
    // Conditions 1001 and 1002 belong to requirement 10, the id divided by 100. Type 2 marks a
    // required building, so 1001 with type 3 is left out of the list.
    tables.Load<ManufactureConditionSettings>("ConditionID|Type|Value1|Value2", {"1001|3|5|1", "1002|2|10002|4"});
    tables.Load<UnlockSettings>("UnlockID|Type", {"4101|5", "4102|41"});
    tables.Load<BuildingLevelUpSettings>("BuildingLevelUpID|Requirement|Unlock", {"1000101|10|41", "1000102|11|0"});
    const BuildingLevelUpSetting& first = *BuildingLevelUpSettings::Get(1000101);
    EXPECT_THAT(first.RequireBuildingList(), ElementsAre(ManufactureConditionSettings::Get(1002)));
    EXPECT_THAT(first.GetUnlockList(), ElementsAre(UnlockSettings::Get(4101), UnlockSettings::Get(4102)));

    const BuildingLevelUpSetting& second = *BuildingLevelUpSettings::Get(1000102);
    // Unlock 0 means that nothing is unlocked, which gives an empty list and no complaint.
    EXPECT_THAT(second.GetUnlockList(), IsEmpty());
    EXPECT_THAT(world.complaints, IsEmpty());
    // A failed lookup is not remembered, so the number of complaints grows with the number of
    // calls.
    for (int use = 1; use <= 2; ++use) {
        EXPECT_EQ(second.RequirementSetting(), nullptr);
        EXPECT_EQ(int(world.complaints.size()), use) << "a missing row is looked up each time";
    }
    EXPECT_THAT(world.complaints.back(), HasSubstr("building requirement id: 11 , not in Manufacture.xlsx"));
}

// The rows of a table are there before its indexes: what was asked in between was once kept for ever.
TEST_F(BuildingSettingsTest, KeepsNothingWhileATableReportsThatItIsRead) {
    tables.Load<BuildingLevelUpSettings>("BuildingLevelUpID|Unlock", {"1000101|41"});
    const BuildingLevelUpSetting& level = *BuildingLevelUpSettings::Get(1000101);
    // The file is written by hand because the check has to run inside the reload, through the
    // callback. Columns are parted by tabs, and the second line is left empty before the first
    // row.
    tables.files["Unlock.bytes"] = "UnlockID\tType\tValue1\n\n4101\t5\t0";
    // The list asked for in the callback must be empty and must not be stored, or the check after
    // the reload would still see it empty.
    UnlockSettings::GetInstance().ReloadAll([&] { EXPECT_THAT(level.GetUnlockList(), IsEmpty()); });
    EXPECT_THAT(level.GetUnlockList(), ElementsAre(UnlockSettings::Get(4101)));
}

}  // namespace
}  // namespace TableManager

/*
 * Checks the requirements for making something: the conditions that have to be met and the
 * materials that are used up. Both kinds of rows find their requirement through their own id
 * divided by 100, so 1001 to 1003 belong to 10. Whether a condition is met is answered by
 * functions that a test puts into GameSources.
 */
#include "tables/base/ManufactureSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/GameSources.h"
#include "tables/TestTables.h"
#include "tables/items/ItemSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ManufactureSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(ManufactureSettingsTest, NamesEachConditionThatIsNotMet) {
    // Requirement 10 has three conditions. The one row of 11 has type 0 and is dropped, which
    // leaves an empty list, and 12 has no rows at all.
    tables.Load<ManufactureSettings>("ManufactureID", {"10", "11", "12"});
    tables.Load<ManufactureConditionSettings>("ConditionID|Type|Value1|Value2",
                                              {"1001|2|10001|5", "1002|3|7|1", "1003|2|10002|9", "1101|0|0|0"});
    // The entry put in beforehand shows that names are appended to the list and do not replace
    // what is there.
    std::vector<std::string> required{"before"};
    EXPECT_TRUE(ManufactureSettings::Get(11)->CheckCondition(required)) << "an empty list";
    EXPECT_TRUE(ManufactureSettings::Get(12)->CheckCondition(required)) << "no list";
    EXPECT_FALSE(ManufactureSettings::Get(10)->CheckCondition(required)) << "no game is running";
    EXPECT_EQ(world.complaints.size(), 3u);

    auto& sources = world.Service<GameSources>();
    // Conditions of type 3 count as met, so 1002 passes while 1001 and 1003, both of type 2, fail.
    sources.checkCondition = [](int type, int, int, int&, auto*) { return type == 3; };
    sources.requirementText = [](int, int value1, int value2) {
        return std::to_string(value1) + " at " + std::to_string(value2);
    };
    required = {"before"};
    EXPECT_FALSE(ManufactureSettings::Get(10)->CheckCondition(required));
    // The check goes on after the first failure, so both unmet conditions are named, in the order
    // of the rows.
    EXPECT_THAT(required, ElementsAre("before", "10001 at 5", "10002 at 9"));
}

TEST_F(ManufactureSettingsTest, ListsTheMaterialsOfARequirement) {
    tables.Load<ManufactureSettings>("ManufactureID", {"10", "11", "12"});
    // The item decides whether a material counts: 1001 and 1101 have item 0 and are dropped, while
    // 1002 stays although its amount is 0. Dropping 1101 leaves requirement 11 with an empty list,
    // not with null.
    tables.Load<ManufactureMaterialSettings>("ManufactureMaterialID|ItemID|ItemAmount",
                                             {"1001|0|5", "1002|21|0", "1101|0|0"});
    using Materials = ManufactureMaterialSettings;
    EXPECT_THAT(*ManufactureSettings::Get(10)->GetMeterialList(), ElementsAre(Materials::Get(1002)));
    EXPECT_THAT(*ManufactureSettings::Get(11)->GetMeterialList(), IsEmpty());
    EXPECT_EQ(ManufactureSettings::Get(12)->GetMeterialList(), nullptr);

    // The item is looked for again on the next call, so a null from before the items were loaded
    // does not last.
    EXPECT_EQ(Materials::Get(1002)->ItemSetting(), nullptr);
    tables.Load<ItemSettings>("ItemID|Type", {"21|1"});
    EXPECT_EQ(Materials::Get(1002)->ItemSetting(), ItemSettings::Get(21));
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
}  // namespace TableManager

/*
 * Checks the flags of guilds, their technologies and the bonus text of a technology level. A
 * technology finds its level through its id times 100 plus the level, and the level leads on to an
 * ability and its attribute type. The text for a level needs all of these tables, because it adds
 * up the levels from 1 on and formats the sum by the display type. Links that fail before a table
 * is loaded have to work afterwards.
 */
#include "tables/growth/GuildSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/growth/GuildTechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class GuildSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(GuildSettingsTest, LooksForThePictureOfAFlagEachTime) {
    tables.Load<GuildFlagSettings>("GuildFlagID|ResourceId", {"1|70"});
    const GuildFlagSetting& flag = *GuildFlagSettings::Get(1);
    EXPECT_EQ(flag.IconResourcePath(), "");
    tables.Load<IconResourcesSettings>("ID|Path", {"70|Icons/Anchor.png"});
    // The empty path from the first call is not kept, and that first failure is not reported
    // either.
    EXPECT_EQ(flag.IconResourcePath(), "Icons/Anchor.png");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(GuildSettingsTest, FindsTechnologiesAndTheirLevels) {
    // Before any technology is loaded a group is an empty list, so callers need no check for null.
    EXPECT_THAT(GuildTechSettings::GetTechGroup(2), IsEmpty());
    tables.Load<GuildTechSettings>("GuildTechID|GuildtechGroup|Order", {"5|2|9", "12|1|1", "3|2|8", "9|2|7"});
    const auto tech = [](int id) { return GuildTechSettings::Get(id); };
    // The group keeps the order of the rows and ignores the Order column, which would turn it
    // round.
    EXPECT_THAT(GuildTechSettings::GetTechGroup(2), ElementsAre(tech(5), tech(3), tech(9)));

    tables.Load<GuildTechLevelSettings>("GuildTechLevelID|Ability", {"1200|0", "1203|8", "1300|0"});
    const auto level = [](int id) { return GuildTechLevelSettings::Get(id); };
    EXPECT_EQ(tech(12)->GetLevelSetting(0), level(1200));
    EXPECT_EQ(tech(12)->GetLevelSetting(3), level(1203));
    EXPECT_EQ(tech(12)->GetLevelSetting(100), level(1300));
    EXPECT_EQ(tech(12)->GetLevelSetting(4), nullptr);
    // Level 1203 names ability 8, which is not loaded yet. The null is not kept, so the same call
    // finds the row later.
    EXPECT_EQ(level(1203)->GetAbility(), nullptr);
    tables.Load<AbilitySettings>("AbilityID", {"8"});
    EXPECT_EQ(level(1203)->GetAbility(), AbilitySettings::Get(8));
}

TEST_F(GuildSettingsTest, AddsUpTheBonusOfAllLevels) {
    tables.Load<GuildTechSettings>("GuildTechID", {"12"});
    // Level 0 points to ability 9 with a value of 5, so the result would be far too large if that
    // level were added in.
    tables.Load<GuildTechLevelSettings>("GuildTechLevelID|Ability", {"1200|9", "1201|1", "1202|1", "1203|3"});
    tables.Load<AbilitySettings>("AbilityID|Type|TargetType|ValueQuality1",
                                 {"1|1001|20|0.01", "3|1002|20|0.015", "9|1001|20|5"});
    tables.Load<AttributeTypeSettings>("AttributeTypeID|DisplayType", {"100120|1", "100220|2"});
    // Levels 1 and 2 add up to 0.02. Attribute type 100120, made from 1001 * 100 + 20, has display
    // type 1, which shows this as 0.
    EXPECT_EQ(GuildTechSettings::Get(12)->GetTechValueStr(2), "0");
    // 0.01 + 0.01 + 0.015 is 0.035. Level 3 uses attribute type 100220 with display type 2, so the
    // whole sum appears as a percentage.
    EXPECT_EQ(GuildTechSettings::Get(12)->GetTechValueStr(3), "3.5%") << "shown like the bonus of the last level";
}

TEST_F(GuildSettingsTest, HasNoTextForALevelThatDoesNotExist) {
    tables.Load<GuildTechSettings>("GuildTechID", {"12"});
    const GuildTechSetting& tech = *GuildTechSettings::Get(12);
    // Levels below 1 give the error text without a lookup, which is why no complaint follows.
    EXPECT_EQ(tech.GetTechValueStr(0), "Error");
    EXPECT_EQ(tech.GetTechValueStr(-3), "Error");
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_EQ(tech.GetTechValueStr(2), "Error");
    // The sum begins at level 1 and stops at the first level without an ability, so level 2 is not
    // reported as well.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Level 1 of guild tech 12 has no ability")));
}

}  // namespace
}  // namespace TableManager

/*
 * Checks the levels of a technology, the abilities they grant and what they unlock. The id of a
 * level is the technology times 100 plus the level, so 1205 is level 5 of technology 12. One world
 * and one set of tables serve the whole test, and the unlocks are loaded late on purpose to show
 * that an early null is not kept.
 */
#include "tables/base/TechLevelSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(TechLevelSettings, KnowsLevelsAndWhatTheyGrant) {
    Engine::TestWorld world;
    TestTables tables;
    // Ability 0 gets a row of its own, so a level with Ability 0 stays empty because of the number
    // and not because a row is missing.
    tables.Load<AbilitySettings>("AbilityID|Type", {"0|409", "1|409", "2|50"});
    tables.Load<TechLevelSettings>("TechLevelID|Ability|UnlockID",
                                   {"1201|1|0", "1202|2|0", "1205|2|4101", "1301|9|0", "1302|0|41"});
    // The rows are counted: technology 12 has levels 1, 2 and 5, which makes 3 and not 5.
    EXPECT_EQ(TechLevelSettings::GetMaxLevel(12), 3);
    EXPECT_EQ(TechLevelSettings::GetMaxLevel(14), 0);

    const auto level = [](int techID, int number) -> const TechLevelSetting& {
        return *TechLevelSettings::GetTechLevelSetting(techID, number);
    };
    // Level 1 is shown for its ability of type 409 and level 5 for its unlock. Level 2 has an
    // ability of type 50 and no unlock, so it is not shown.
    EXPECT_TRUE(level(12, 1).IsShowInfo());
    EXPECT_FALSE(level(12, 2).IsShowInfo());
    EXPECT_TRUE(level(12, 5).IsShowInfo());
    for (int use = 0; use < 2; ++use) {
        EXPECT_THAT(level(12, 1).GetAbilitySettingList(), ElementsAre(AbilitySettings::Get(1)));
        EXPECT_THAT(level(13, 1).GetAbilitySettingList(), IsEmpty());
        EXPECT_THAT(level(13, 2).GetAbilitySettingList(), IsEmpty()) << "0 is no ability";
    }
    // The lists are asked for twice, yet ability 9 is reported once, so the empty list is kept
    // after the first complaint.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("ability id: 9 , not in Ability.xlsx")));

    EXPECT_EQ(level(13, 2).GetUnlockList(), nullptr);
    tables.Load<UnlockSettings>("UnlockID|Type", {"4101|5", "4102|41", "4201|5"});
    EXPECT_THAT(*level(13, 2).GetUnlockList(), ElementsAre(UnlockSettings::Get(4101), UnlockSettings::Get(4102)));
    EXPECT_THAT(UnlockSettings::GetUnlockSettingByType(int(UnlockType::Area)),
                ElementsAre(UnlockSettings::Get(4101), UnlockSettings::Get(4201)));
}

}  // namespace
}  // namespace TableManager

/*
 * Checks which teaches a trigger starts and which steps a scripted scene plays. Teaches are found
 * by source type and main value together, and may run once every condition of their group holds.
 * Steps and pictures belong to the list ID / 100 and keep the order of the table, not that of
 * their IDs. The role of a step can depend on the player, who is asked for through GameSources.
 */
#include "tables/player/TutorialSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/GameSources.h"
#include "tables/TestTables.h"
#include "tables/base/ConditionSettings.h"
#include "tables/world/StorySettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TutorialSettingsTest : public testing::Test {
protected:
    // Turns rows into their IDs, so that a failed comparison prints numbers instead of pointers.
    template <class Rows>
    static std::vector<int> Ids(const Rows& rows) {
        std::vector<int> ids;
        for (const auto* row : rows) ids.push_back(row->ID);
        return ids;
    }

    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(TutorialSettingsTest, ATriggerFindsItsTeaches) {
    tables.Load<TeachSettings>("TeachID|SourceType|MainValue|Condition", {"3|1|20|5", "1|1|20|6", "2|2|20|99"});
    tables.Load<ConditionSettings>("ConditionID|Type", {"501|1", "502|2", "601|1"});
    // Conditions of type 1 hold and others do not: 501 and 601 pass, 502 fails.
    world.Service<GameSources>().checkCondition = [](int type, int, int, int&, auto*) { return type == 1; };
    // With two arguments Get looks up a trigger and returns a list, or null if nothing matches;
    // with one it returns the row of that ID.
    EXPECT_THAT(*TeachSettings::Get(1, 20), ElementsAre(TeachSettings::Get(3), TeachSettings::Get(1)));
    EXPECT_EQ(TeachSettings::Get(1, 21), nullptr);
    EXPECT_EQ(TeachSettings::Get(3, 20), nullptr);

    EXPECT_FALSE(TeachSettings::IsTeachRunable(3)) << "one of two conditions does not hold";
    EXPECT_TRUE(TeachSettings::IsTeachRunable(1));
    EXPECT_TRUE(TeachSettings::IsTeachRunable(2)) << "no conditions at all";
    // An unknown teach cannot run, unlike teach 2, whose condition group 99 is merely empty.
    EXPECT_FALSE(TeachSettings::IsTeachRunable(4));
}

TEST_F(TutorialSettingsTest, APerformPlaysItsStepsInTableOrder) {
    tables.Load<PerformSettings>("ID|MainValue", {"1201|101", "1203|5", "1202|0", "1299|0", "1300|0"});
    tables.Load<PerformPictureSettings>("ID", {"702", "701"});
    tables.Load<StoryRoleSettings>("Id", {"5", "8", "101"});
    // 1299 is the last ID that still belongs to list 12; 1300 / 100 is already 13.
    EXPECT_THAT(Ids(PerformSettings::GetList(12)), ElementsAre(1201, 1203, 1202, 1299));
    EXPECT_THAT(PerformSettings::GetList(14), IsEmpty());
    EXPECT_THAT(Ids(*PerformPictureSettings::GetList(7)), ElementsAre(702, 701));
    // A missing picture list is null, whereas a missing perform list is empty.
    EXPECT_EQ(PerformPictureSettings::GetList(8), nullptr);

    const PerformSetting& players = *PerformSettings::Get(1201);
    EXPECT_EQ(players.StoryRoleSetting(), StoryRoleSettings::Get(101)) << "no player yet";
    world.Service<GameSources>().playerRoleId = [] { return 8; };
    // The role is looked up at each call: MainValue 101 now gives way to the player's role 8,
    // while row 1203 keeps its own role 5.
    EXPECT_EQ(players.StoryRoleSetting(), StoryRoleSettings::Get(8));
    EXPECT_EQ(PerformSettings::Get(1203)->StoryRoleSetting(), StoryRoleSettings::Get(5));
}

}  // namespace
}  // namespace TableManager

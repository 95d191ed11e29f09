/*
 * Checks how stages are grouped into chapters, how many stars a battle earns, and how the lines of
 * a story are put together. Chapters and stories both keep the order of the table. Stars depend on
 * one stage row alone and need no loaded table.
 */
#include "tables/world/StageSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/world/StorySettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class StageSettingsTest : public testing::Test {
protected:
    // Drains the queue that the lookup fills and returns the IDs in the order they would be told.
    static std::vector<int> Story(int gid) {
        std::queue<const StoryLogSetting*> queue;
        StoryLogSettings::GetLogByGroupId(gid, queue);
        std::vector<int> lines;
        for (; !queue.empty(); queue.pop()) lines.push_back(queue.front()->Id);
        return lines;
    }

    Engine::TestWorld world;
    TestTables tables;
};

// A count that was asked for before the stages were loaded once stayed 0 for ever.
TEST_F(StageSettingsTest, AChapterKeepsTheOrderOfItsStages) {
    using Stages = PVEStageSettings;
    EXPECT_EQ(Stages::GetChapterStageNum(3), 0);
    tables.Load<Stages>("StageId|Chapter", {"22|3", "20|2", "21|3", "23|3"});
    EXPECT_THAT(Stages::GetStagesByChaterId(3), ElementsAre(Stages::Get(22), Stages::Get(21), Stages::Get(23)));
    // This is the lowest ID of the chapter, not the first row, which is 22.
    EXPECT_EQ(Stages::GetChapterFirstStageId(3), 21);
    EXPECT_EQ(Stages::GetChapterStageNum(3), 3);

    EXPECT_THAT(Stages::GetStagesByChaterId(4), IsEmpty());
    // An unknown chapter gives 1 here, not 0, so the count below has to tell whether it exists.
    EXPECT_EQ(Stages::GetChapterFirstStageId(4), 1);
    EXPECT_EQ(Stages::GetChapterStageNum(4), 0);
}

TEST_F(StageSettingsTest, StarsFollowTheShareOfFleetsThatIsLeft) {
    PVEStageSetting stage;
    // Four of five (80%) earn three stars, three of five (60%) and one of two (50%) earn two. Any
    // fleet left earns one, even 1 of 200, and none left earns nothing.
    for (const auto& [allowed, left, stars] :
         {std::tuple(5, 5, 3), {5, 4, 3}, {5, 3, 2}, {2, 1, 2}, {3, 1, 1}, {200, 1, 1}, {5, 0, 0}}) {
        stage.MaxFleetCount = allowed;
        EXPECT_EQ(stage.Stars(left), stars) << left << " of " << allowed;
    }
}

TEST_F(StageSettingsTest, AStoryIsToldInTableOrder) {
    // Asking before the load must not fix the grouping while the table is empty.
    EXPECT_FALSE(StoryLogSettings::HasStory(5));
    tables.Load<StoryLogSettings>("Id|StoryId", {"30|5", "10|5", "15|6", "20|5"});
    EXPECT_TRUE(StoryLogSettings::HasStory(5));
    EXPECT_THAT(Story(5), ElementsAre(30, 10, 20));
    EXPECT_THAT(Story(7), IsEmpty());
    // Asked after Story(7), so the lookup of an unknown story must not have created it.
    EXPECT_FALSE(StoryLogSettings::HasStory(7));

    // Row 10 moves to story 6 and row 40 is new in story 5, yet the grouping stays as it was; only
    // the content of the rows changes.
    tables.Load<StoryLogSettings>("Id|StoryId|Content", {"10|6|new", "40|5|more"});
    EXPECT_THAT(Story(5), ElementsAre(30, 10, 20)) << "stories are grouped once";
    EXPECT_EQ(StoryLogSettings::Get(10)->Content, "new");
}

}  // namespace
}  // namespace TableManager

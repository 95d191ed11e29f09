/*
 * Checks how quests are judged and described through the conditions they name. A quest's Condition
 * is a group number, and the condition asked is the row at group * 100 + 1, so 5 leads to 501. The
 * verdict and the texts come from callbacks in GameSources, which the fixture replaces before it
 * loads the tables that all tests share. Golden quests and the seven-day event build on the same
 * conditions.
 */
#include "tables/player/QuestSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/Format.h"
#include "engine/TestWorld.h"
#include "tables/GameSources.h"
#include "tables/TestTables.h"
#include "tables/base/ConditionSettings.h"
#include "tables/world/StageSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class QuestSettingsTest : public testing::Test {
protected:
    // The body runs after world and tables are built, although they are declared below it.
    QuestSettingsTest() {
        auto& sources = world.Service<GameSources>();
        // The player has three of everything.
        sources.checkCondition = [](int, int, int needed, int& progress, auto*) {
            progress = 3;
            return needed <= 3;
        };
        // The placeholders are {0} for the type, {1} for Value1 and {2} for Value2, so "Build {1}"
        // becomes "Build 70" for condition 501.
        sources.fillRequirementText = [](std::string_view text, int type, int value1, int value2) {
            return Core::Format(Core::RuntimeFormat{text}, type, value1, value2);
        };
        sources.progressText = [](int type, int progress, int require) {
            return Core::Format("{0}: {1}/{2}", type, progress, require);
        };
        // With three of everything, 501 (needs 3) holds and 601 (needs 4) does not. Type 331 marks
        // a battle, with the stage in Value1. Quest 5 leads to 9901, which has no row.
        tables.Load<ConditionSettings>("ConditionID|Type|Value1|Value2",
                                       {"501|2|70|3", "601|2|70|4", "701|1|0|1", "702|331|12|0", "801|331|11|0"});
        tables.Load<QuestSettings>("QuestID|Condition|BasePower", {"1|5|0", "2|6|0", "3|7|0", "4|8|20000", "5|99|0"});
    }

    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(QuestSettingsTest, AsksForTheFirstConditionOfItsGroup) {
    const QuestSetting& quest = *QuestSettings::Get(2);
    int progress = 0;
    EXPECT_FALSE(quest.CheckCondition(progress));
    EXPECT_EQ(progress, 3);
    EXPECT_TRUE(QuestSettings::IsComplete(1));
    EXPECT_FALSE(QuestSettings::IsComplete(2));
    EXPECT_FALSE(QuestSettings::IsComplete(77));
    EXPECT_TRUE(quest.IsFinish(4));
    EXPECT_FALSE(quest.IsFinish(3));
    EXPECT_EQ(quest.GetConditionName("Build {1}"), "Build 70");
    EXPECT_EQ(quest.GetConditionProgress(2), "2: 2/4");
}

TEST_F(QuestSettingsTest, ABattleQuestComparesThePowerOfShips) {
    tables.Load<PVPStageSettings>("PVPStageId", {"11", "12"});
    const QuestSetting& quest = *QuestSettings::Get(4);
    // The progress passed in is ignored for a battle quest: the text sets the ships' power against
    // BasePower.
    EXPECT_EQ(quest.GetConditionProgress(1), "0/20,000") << "the ships are not there yet";
    world.Service<GameSources>().shipPower = [] { return 12345; };
    EXPECT_EQ(quest.GetConditionProgress(1), "12,345/20,000");
    EXPECT_EQ(quest.GetPVPStageSetting(), PVPStageSettings::Get(11));
    // Quest 3 has its battle in 702, the second row of its group, so the stage is looked up beyond
    // the first condition.
    EXPECT_EQ(QuestSettings::Get(3)->GetPVPStageSetting(), PVPStageSettings::Get(12));
    EXPECT_EQ(QuestSettings::Get(1)->GetPVPStageSetting(), nullptr);
}

TEST_F(QuestSettingsTest, AQuestWithoutAConditionIsNeverComplete) {
    const QuestSetting& quest = *QuestSettings::Get(5);
    EXPECT_EQ(quest.ConditionSetting(), nullptr);
    // ConditionSetting() is silent about a missing row, so this must be checked before the calls
    // below, which do complain.
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_FALSE(quest.CheckCondition());
    EXPECT_FALSE(quest.IsFinish(100));
    EXPECT_EQ(quest.GetConditionName("Build {1}"), "");
    EXPECT_EQ(quest.GetConditionProgress(1), "");
    EXPECT_EQ(quest.GetPVPStageSetting(), nullptr);
    EXPECT_THAT(world.complaints[0], EndsWith("Condition id: 9901, not exist in Condition.xlsx"));
}

TEST_F(QuestSettingsTest, GoldenQuestsShowWhatTheirConditionAsks) {
    tables.Load<GoldenQuestSettings>("QuestID|Condition", {"1|5", "2|99"});
    EXPECT_EQ(GoldenQuestSettings::Get(1)->GetConditionName("Build {1}"), "Build 70");
    EXPECT_EQ(GoldenQuestSettings::Get(1)->GetConditionProgress(2), "2: 2/3");
    EXPECT_EQ(GoldenQuestSettings::Get(2)->GetConditionName("Build {1}"), "");
    EXPECT_EQ(GoldenQuestSettings::Get(2)->GetConditionProgress(2), "");
}

TEST_F(QuestSettingsTest, CountsTheRewardsOfADay) {
    tables.Load<SevenDaysEvenSettings>("ID|OpenDays|QuestID",
                                       {"10|1|1", "20|2|1", "21|2|2", "22|2|88", "23|2|1", "30|3|1"});
    EXPECT_EQ(SevenDaysEvenSettings::GetMaxUnlockDay(), 3);
    EXPECT_EQ(SevenDaysEvenSettings::GetGroupByDay(4), nullptr);
    // Rows 20 and 23 both name the complete quest 1 but count as one, since only 20 is in the list
    // passed in. Quest 2 of row 21 is not complete, 88 of row 22 has no row and costs a complaint,
    // and 30 belongs to day 3.
    EXPECT_EQ(SevenDaysEvenSettings::GetFinishQuestCount(2, std::vector{20, 30}), 1);
    EXPECT_THAT(world.complaints, ElementsAre(EndsWith("Cant' found QuestSetting:88")));
    EXPECT_EQ(SevenDaysEvenSettings::GetFinishQuestCount(4, {}), 0);
}

}  // namespace
}  // namespace TableManager

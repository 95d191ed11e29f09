#include "events_and_quests/quests/AchievementSystem.h"

#include "events/catalogue/QuestEvents.h"
#include "events/properties/PropertyManager.h"
#include "events_and_quests/quests/GoldenQuestScheduleInfo.h"
#include "events_and_quests/quests/QuestGroup.h"
#include "events_and_quests/quests/QuestGuidance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Store.h"
#include "tables/player/QuestSettings.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/events_and_quests/Scores.h"

namespace Standin {
namespace {

class AchievementSystemTest : public HomeClient {
protected:
    static AchievementSystem& Government() { return Get<AchievementSystem>(); }
    static QuestGroup& Quests() { return *Government().QuestGroup(); }
    static const GoldenQuestInfo& Current() { return Government().GoldQuestGroup().CurrentQuest(); }
    // Returns a copy of the second entry in the sorted list, so a value kept by a test does not
    // change with later updates. With fewer than two entries, at() throws and the test ends there.
    static GoldenQuestInfo Offer() {
        std::vector<GoldenQuestInfo> list;
        Government().GoldQuestGroup().GetSortedQuest(list);
        return list.at(1);
    }
    // Reads the published property instead of counting quests, so a count that was never announced
    // to observers fails as well.
    static int Uncollected() {
        using CommonUtility::EventSystem::PropertyManager;
        return PropertyManager::Instance()
            .GetProperty<int>(PropertyObserve::PropertyKey::UncollectedQuestCount)
            ->Value();
    }

    /// Of what any of the quests for gold asks for.
    void DoEverything(int times) {
        for (const Deed deed : {Deed::DefeatAlien, Deed::ClearStage, Deed::TradeAtPort, Deed::HelpMember})
            ReportDeed(OnServer(), deed, 0, times);
        Settle();
    }
    void AcceptOffer() {
        Government().RequestAcceptQuest(Offer().questId);
        Settle();
    }
};

TEST_F(AchievementSystemTest, ARewardedQuestGivesWayToTheNext) {
    LogIn();
    EXPECT_EQ(Quests().Get().size(), 5);
    EXPECT_EQ(Quests().GetGuidanceQuest(), (OutsideQuestInfo{1001, false, OutsideQuestType::Achievement}));
    // Claimed before the quest is complete, which must change nothing: 2001 is still the army
    // quest afterwards and is the one guidance names once it is finished.
    Government().RequestGetReward(2001);
    ReportDeed(OnServer(), Deed::BuildShips, 201, 49);
    Settle();
    EXPECT_EQ(Quests().Get(EQuestState::eArmy)->value, 49);
    // With the 49 from before this makes 149 ships, 99 of them with the id 201.
    for (const int ship : {201, 401}) ReportDeed(OnServer(), Deed::BuildShips, ship, 50);
    Settle();
    EXPECT_EQ(Quests().GetGuidanceQuest(), (OutsideQuestInfo{2001, true, OutsideQuestType::Achievement}));

    // The count is 1 both times and never 2. Only the current quest of a chain can be collected,
    // and 2002 is already complete when 2001 gives way to it.
    for (const int quest : {2001, 2002}) {
        EXPECT_EQ(Uncollected(), 1);
        Government().RequestGetReward(quest);
        Settle();
    }
    EXPECT_EQ(Uncollected(), 0);
    Reconnect();
    EXPECT_EQ(Quests().Get().size(), 5);
    EXPECT_EQ(Quests().Get(EQuestState::eArmy)->questId, 2003);
    // Progress is the player's total of ships built, so a quest that has just come up does not
    // start at zero.
    EXPECT_EQ(Quests().Get(EQuestState::eArmy)->value, Get<PlayerSystem>().StatisticsInfo()->produceShip);
}

// An older server had fewer quests.
TEST_F(AchievementSystemTest, ChainsGoOnForWhoHadComeToTheirEnd) {
    constexpr int Headquarters = 1;
    // Emptied before the login, so the five quests found below cannot come from stored states.
    OnServer().Kept<Wire::MSG_GS2CL_QUEST_INFO_RESPONSE>().questState.clear();
    BuildingOn(OnServer(), Headquarters)->level = 2;
    LogIn();
    EXPECT_EQ(Quests().Get().size(), 5);
    EXPECT_EQ(Quests().Get(EQuestState::eCity)->questId, 1002);
}

TEST_F(AchievementSystemTest, TheRecommendationTakesOnlyWhatIsPresent) {
    LogIn();
    // The quest id is left unset here. An absent field keeps its old value, so 1001 stays and only
    // its finished flag changes.
    Wire::MSG_GS2CL_QUEST_INFO_NOTIFY notice;
    notice.outsideQuest = std::make_shared<Wire::OutsideQuest>();
    notice.outsideQuest->isFinished = true;
    Hear(notice);
    EXPECT_EQ(Quests().GetGuidanceQuest(), (OutsideQuestInfo{1001, true, OutsideQuestType::Achievement}));
    // The quest handed out here has another type than the group's, so the two cannot stand in for
    // each other.
    EXPECT_EQ(QuestGuidance::GetOutSideQuest()->QuestType, OutsideQuestType::NewbieQuest);
    // An id that is present but zero takes the recommendation away, unlike an absent one.
    notice.outsideQuest->questId = 0;
    Hear(notice);
    EXPECT_FALSE(Quests().GetGuidanceQuest());
}

TEST_F(AchievementSystemTest, GuidanceFollowsTheFirstCondition) {
    LogIn();
    // Without a scene each way ends in a complaint of its own.
    for (const auto& [quest, said] : std::map<int, std::string>{
             {1002, "changeSceneUiHandler is null"}, {7, "{Can't found QuestSetting ID:7, in MainUI Guidance!}"}}) {
        world.complaints.clear();
        QuestGuidance::Guidance(quest);
        // Guidance for 5001 must stay silent, as the list may hold only the complaint of the call
        // before.
        QuestGuidance::Guidance(5001);
        EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr(said)));
    }
}

TEST_F(AchievementSystemTest, AQuestForGoldCountsFromWhenItIsAccepted) {
    LogIn();
    DoEverything(20);
    EXPECT_TRUE(GoldenQuestScheduleInfo(Current()).IsIdleSchedule());
    AcceptOffer();
    EXPECT_EQ(Offer().state, EGoldQuestState::eRefresh);
    // A copy, since Current returns a reference and would otherwise be compared with itself below.
    const GoldenQuestInfo accepted = Current();
    JumpBy(double(accepted.Duration) / 4);
    DoEverything(1);
    EXPECT_TRUE(Current().Equals(accepted));
    const GoldenQuestScheduleInfo line(Current());
    // Only the one round after acceptance counts; the 20 rounds before it are left out.
    EXPECT_THAT(line.NameKey, testing::HasSubstr(" (1/"));
    // The bar shows time and not deeds: a quarter of the duration has passed, which gives 0.25.
    EXPECT_NEAR(line.GetPercent(), 0.25, 0.01);

    DoEverything(20);
    EXPECT_EQ(GoldenQuestScheduleInfo(Current()).StatusKey, "{UI_GoldenQuest_10006}");
    const auto gold = Get<PlayerSystem>().Gold().Value();
    const auto& rewards = Record<OnGoldenQuestReward>();
    // Both requests leave before an answer is in, yet the reward may be announced and paid only
    // once.
    for (int click = 0; click < 2; ++click) Government().RequestGetGoldQuestReward(accepted.questId);
    Settle();
    EXPECT_EQ(rewards.size(), 1);
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(),
              gold + TableManager::GoldenQuestSettings::Get(accepted.questId)->GetGold);
    EXPECT_EQ(Current().state, EGoldQuestState::eNONE);
}

TEST_F(AchievementSystemTest, AQuestForGoldRunsOutAndIsGivenUp) {
    LogIn();
    Government().RequestDeleteQuest(Offer().questId);
    Settle();
    // After the deletion the remaining time is the wait for a new offer. The 2 on top carries the
    // clock past the end.
    JumpBy(double(Offer().RemainingTime() + 2));
    AcceptOffer();
    JumpBy(double(Current().RemainingTime() + 2));
    const GoldenQuestScheduleInfo line(Current());
    EXPECT_EQ(line.FrontIconIndex(), 1);
    // A running quest's bar grows with time, but one that has run out drops to 0 instead of
    // staying full.
    EXPECT_EQ(line.GetPercent(), 0);
    EXPECT_EQ(line.GetRemainTimeString(), "");
    Government().RequestGiveUpQuest(Current().questId);
    Settle();
    EXPECT_EQ(Current().state, EGoldQuestState::eNONE);
    EXPECT_EQ(Offer().state, EGoldQuestState::eIdle);
}

TEST_F(AchievementSystemTest, AnEmptyOrDoubledOfferStopsTheUpdate) {
    for (const auto& [group, state] : {std::pair(2, EGoldQuestState::eNONE), {1, EGoldQuestState::eIdle}}) {
        std::vector<std::shared_ptr<Wire::GoldQuestState>> offers;
        // Gives the groups 1, 2, 3 with an empty second offer in the first round, and 1, 1, 3 with
        // a doubled group in the second.
        for (const int each : {1, group, 3}) {
            AddTo(offers).group = each;
            offers.back()->state = offers.size() == 2 ? state : EGoldQuestState::eIdle;
        }
        GoldenQuestGroup quests;
        EXPECT_THROW(quests.UpdateQuests(offers), std::runtime_error);
        std::vector<GoldenQuestInfo> list;
        quests.GetSortedQuest(list);
        EXPECT_EQ(list.size(), 2);
    }
}

}  // namespace
}  // namespace Standin

/*
 * Runs the client's activities against a simulated server whose clock the tests move. Requests go
 * out through the activity system, Settle() lets the answers come in, and the tests then look at
 * the client's rows, chests and recorded events, or at what the server keeps for the player. Deeds
 * are reported to the server directly, which also works for other players and for a player who is
 * offline. Where a test needs a message of a certain content, it builds one and lets the client
 * hear it. Activities repeat in a fixed cycle, so most tests first jump to the phase that they
 * need.
 */
#include "events_and_quests/activities/ActivitySystem.h"

#include "alliance/system/GuildSystem.h"
#include "engine/device/StoredSettings.h"
#include "events/catalogue/TimerRewardEvents.h"
#include "events_and_quests/activities/ActivityClickedRecorder.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/PeriodicQuestList.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "events_and_quests/activities/TimerRewardInfoBind.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/MessageIds.h"
#include "tables/StorageItemBind.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/social/Mail.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Wire::EClientActivityStatus;

constexpr int Hour = 3600, Day = 24 * Hour;
// The remainder by 5 decides where in the cycle an activity stands. Routine, Race, Contest, Daily
// and Hunt have 1, 2, 3, 4 and 0, so they are spread evenly, 12 hours apart. An id with another
// remainder would change the phases that the tests expect.
constexpr int Routine = 1001, Nested = 1002, Contest = 1003, Daily = 1004, Hunt = 1005, Race = 1007;
// From the beginning of an activity's cycle. Each begins at another time.
constexpr int Preparation = 12 * Hour, Execution = Day, Finalization = 2 * Day, Cycle = 60 * Hour;

class ActivitySystemTest : public HomeClient {
protected:
    static ActivitySystem& Activities() { return Get<ActivitySystem>(); }
    static ActivityInfoBind& Bind(int id) { return *Activities().ActivityInfo().TryGetActivityInfoBind(id); }
    static int Badge() { return Activities().SevenDaysCount().Value(); }
    static std::int64_t Gold() { return Get<PlayerSystem>().Gold().Value(); }
    // Holds the listed activities alone. The row of the seven days is added by the system's own
    // GetActivityList.
    static std::vector<ActivityStatus> ListedPhases() {
        ActivityInfos::Rows rows;
        Activities().ActivityInfo().GetActivityList(rows);
        std::vector<ActivityStatus> phases;
        for (const auto& row : rows) phases.push_back(row->Status());
        return phases;
    }

    /// To just past the next time that the activity's cycle stands there.
    int SecondsTo(int moment, int id) {
        // The remainder is the time since the activity last stood at the moment, so the difference
        // is the time until it does so again. With Hunt (offset 0) at second 50000 of its cycle
        // and Preparation at 43200, 6800 have passed: 216000 - 6800 + 2 = 209202, which ends at
        // second 43202 of the next cycle. Whoever stands exactly at the moment goes a whole cycle
        // further.
        return Cycle - (server.WireTime() + id % 5 * (Cycle / 5) - moment) % Cycle + 2;
    }
    void JumpTo(int moment, int id = Routine) { JumpBy(SecondsTo(moment, id)); }
    /// That have come by mail, of all activities.
    std::vector<Goods> Prizes() {
        // One entry for each mail with a report, with the amounts of equal items added up. Other
        // mails are skipped.
        std::vector<Goods> prizes;
        for (const auto& mail : OnServer().Kept<MailBox>().mails)
            if (mail->activityReport)
                for (Goods& prize = prizes.emplace_back(); const auto& item : mail->activityReport->rewardItems)
                    prize[item->id] += item->amount;
        return prizes;
    }
    // Acts for the logged-in player and waits, so the client already knows the new scores when
    // this returns.
    void Do(Deed deed, std::int64_t times) {
        ReportDeed(OnServer(), deed, 0, times);
        Settle();
    }
    // The smallest record that a message can carry. Whatever a test does not set keeps its
    // default, and some tests rely on such gaps.
    static std::shared_ptr<Wire::ClientActivityInfo> RecordOf(int id, const std::vector<int>& levels = {}) {
        const auto activity = std::make_shared<Wire::ClientActivityInfo>();
        activity->id = id;
        for (const int score : levels) AddTo(activity->levelRewards).score = score;
        return activity;
    }
};

TEST_F(ActivitySystemTest, EachKindGoesFromItsNoticeToItsClose) {
    using enum ActivityStatus;
    LogIn();
    // With Contest at hour 0, Daily stands at 12, Hunt at 24, Routine at 36 and Race at 48. That
    // gives one notice, one preparation, two running and one being finalized.
    JumpTo(0, Contest);
    // Contest is the one in its notice phase. Once the player has opened it, its row shows
    // PromotionCheck.
    ActivityClickedRecorder::CheckActivity(Contest);
    EXPECT_THAT(ListedPhases(),
                testing::UnorderedElementsAre(PromotionCheck, Preparing, InProgress, InProgress, Finaliztion))
        << "there is one in each phase at any time";
    ActivityInfos::Rows rows;
    Activities().GetActivityList(rows);
    using Kind = ActivityItemType;
    // Id 0 is the row of the seven days. Nested is missing because it is reached through its
    // parent, Routine.
    const std::map<int, Kind> kinds{{Routine, Kind::Routine}, {Race, Kind::Routine}, {Contest, Kind::Wonder},
                                    {Daily, Kind::Periodic},  {Hunt, Kind::Routine}, {0, Kind::SevenDays}};
    ASSERT_EQ(rows.size(), kinds.size());
    for (const auto& row : rows) {
        EXPECT_EQ(row->ItemType, kinds.at(row->Id));
        EXPECT_EQ(row->IsParentActivity, row->Id == Routine);
    }
    const ActivityListInfo relic(1, int(EActivityType::eGOLD_RELIC), 0, {}, {});
    EXPECT_EQ(relic.ItemType, Kind::News);

    JumpTo(0, Hunt);
    // Changes of other activities are recorded as -1 and taken out before the comparison, since
    // each jump moves them too.
    const auto& phases = Record<ActivityStatusChangeEvent>(
        [](auto& event) { return event.ActivityId == Hunt ? int(event.Status) : -1; });
    for (const auto& [moment, phase] :
         {std::pair(Preparation, Preparing), {Execution, InProgress}, {Finalization, Finaliztion}}) {
        JumpTo(moment, Hunt);
        EXPECT_EQ(Bind(Hunt).Status(), phase);
        // Done once in each of the three phases, while the score below is that of the one alien
        // beaten during execution.
        Do(Deed::DefeatAlien, 1);
    }
    EXPECT_EQ(Bind(Hunt).ScoreInfo()->Score(), 500) << "only while it runs";
    // The next cycle begins, and with it the score.
    JumpTo(0, Hunt);
    EXPECT_EQ(Bind(Hunt).ScoreInfo()->Score(), 0);
    std::vector<int> ofHunt;
    std::ranges::remove_copy(phases, std::back_inserter(ofHunt), -1);
    EXPECT_THAT(ofHunt, ElementsAre(1, 2, 3, 4));

    JumpTo(Execution, Contest);
    EXPECT_TRUE(Activities().IsDuringWonderActivity());
    JumpTo(Finalization, Contest);
    EXPECT_FALSE(Activities().IsDuringWonderActivity());
}

TEST_F(ActivitySystemTest, AClosedPhaseStaysInItsParentWithoutAChestToClaim) {
    LogIn();
    JumpTo(Execution);
    // Reaches two levels of the nested activity, which the parent counts as two chests to claim.
    Do(Deed::Gather, 5000);
    ASSERT_EQ(Activities().GetNestectedCount(Routine), 2);
    Activities().RequestGetActivityReward(Nested, 1);
    Settle();
    Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY notice;
    // Carries the id and the status alone, without levels or score.
    notice.info = RecordOf(Nested);
    notice.info->status = EClientActivityStatus::eCLOSE;
    Hear(notice);
    Settle();
    ActivityInfos::Binds phases;
    ASSERT_TRUE(Activities().ActivityInfo().GetNestedActivityList(Routine, phases));
    ASSERT_EQ(phases.size(), 3);
    EXPECT_EQ(phases[0]->Status(), ActivityStatus::Unavailable);
    // Levels are requested from 1 and chests are indexed from 0, so this is the chest claimed
    // above. The second one was open but unclaimed, and closing the phase takes it out of the
    // parent's count.
    EXPECT_EQ(phases[0]->GetCofferByIndex(0).State(), CofferState::Awarded);
    EXPECT_EQ(Activities().GetNestectedCount(Routine), 0);
}

TEST_F(ActivitySystemTest, ANoticeOfAPhaseMayLeaveOutItsEnd) {
    LogIn();
    JumpTo(Execution, Race);
    const int end = Activities().ActivityInfo().Get(Race)->endStatusTime;
    ASSERT_GT(end, 0);
    const auto& ends = Record<ActivityStatusChangeEvent>(
        [](auto& event) { return event.ActivityId == Race ? event.EndStatusTime : 0; });
    Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY notice;
    // The end time stays 0 in this record. The event must give the end that the client already
    // knew instead of passing on the 0.
    notice.info = RecordOf(Race);
    notice.info->status = EClientActivityStatus::eEXECUTION;
    Hear(notice);
    Settle();
    EXPECT_THAT(ends, ElementsAre(end));
}

TEST_F(ActivitySystemTest, ChestsOpenOnceForLevelsAndRanks) {
    LogIn();
    JumpTo(Execution);
    // Outdoes the player's 5000, which puts him in second place.
    ReportDeed(server.PlayerOf(78), Deed::Gather, 0, 9000);
    Do(Deed::Gather, 5000);
    EXPECT_EQ(Activities().GetNestectedCount(Routine), 2);
    const auto& places =
        Record<ActivityRankResponseEvent>([](auto& event) { return event.response->selfRank.Value(); });
    const auto gold = Gold();
    // Level 2 is asked for twice and level 3 has not been reached, so a single chest is paid: 50
    // gold. The request for the rank's prize pays nothing either while the activity still runs.
    for (const int level : {2, 2, 3}) Activities().RequestGetActivityReward(Nested, level);
    Activities().RequestGetActivityRankReward(Nested);
    Activities().RequestActivityRank(Nested);
    Settle();
    EXPECT_EQ(Gold(), gold + 50);
    EXPECT_THAT(places, ElementsAre(2));
    EXPECT_EQ(Bind(Nested).GetCofferByIndex(1).State(), CofferState::Awarded);
    // Two chests were open, and one of them has been claimed.
    EXPECT_EQ(Badge(), 1);

    JumpTo(Finalization);
    EXPECT_EQ(Badge(), 3);
    std::vector<std::shared_ptr<StorageItemBind>> prize;
    Bind(Nested).RankReward.GetRewards(prize);
    const auto goldBefore = Gold();  // with the prizes of other activities, which have ended meanwhile
    // The same request as before, which now pays because the ranking is final.
    Activities().RequestGetActivityRankReward(Nested);
    Settle();
    EXPECT_EQ(Gold(), goldBefore + prize.at(0)->StoreCount);
    // The claim has to come back from the server, not from what the client remembers.
    Reconnect();
    EXPECT_EQ(Bind(Nested).RankReward.State(), CofferState::Awarded);
}

TEST_F(ActivitySystemTest, WhoIsAwayUntilTheNextRunKeepsHisPlace) {
    Player& other = server.PlayerOf(78);
    // The player is not logged in until the run is over, so the server alone has to keep his score
    // and his place.
    server.Jump(std::chrono::seconds(SecondsTo(Execution, Race)));
    ReportDeed(OnServer(), Deed::Gather, 0, 9000);
    ReportDeed(other, Deed::Gather, 0, 5000);
    server.Jump(std::chrono::seconds(SecondsTo(Preparation, Race)));
    // The other player enters the new run first. That must not wipe the ranking of the old one
    // before the absent player has been paid.
    server.PassTime(other);
    LogIn();
    // One mail with 370 gold: Prizes() adds up the items within a mail, so prizes split over
    // several mails would not match.
    EXPECT_THAT(Prizes(), testing::Contains(Goods{{GoldItem, 20 + 50 + 300}}));
}

TEST_F(ActivitySystemTest, ScoresMeetTheirThresholdsWhole) {
    struct Case {
        int score, level, above, missing;
    };
    // The fields after the score are the level reached, the points above its threshold and the
    // points missing to the next. For 150 that is level 1, 150 - 100 = 50 and 300 - 150 = 150.
    // Beyond the last threshold nothing is missing. For INT_MIN the distance to 100 does not fit
    // into an int and is held at INT_MAX.
    for (const Case& c :
         {Case{99, 0, 99, 1}, {100, 1, 0, 200}, {150, 1, 50, 150}, {600, 3, 0, 0}, {INT_MIN, 0, INT_MIN, INT_MAX}}) {
        const ActiviyScoreInfo info(c.score, {100, 300, 600});
        EXPECT_THAT((std::array{info.CurrentLevel, info.LevelScore, info.NextLevelScore}),
                    ElementsAre(c.level, c.above, c.missing));
    }
    LogIn();
    ActiviyScoreInfo growing(10, {100, 300, 600});
    // Grows by 2 a second from a start 90 seconds ago: 10 + 2 * 90 = 190. The tolerance below
    // allows for the clock moving on.
    growing.UpdateFakeScoreSetting(2, server.WireTime() - 90);
    growing.FakeUpdate();
    EXPECT_NEAR(growing.Score(), 190, 2);
    // Measured between the thresholds, 300 - 100, and not from the present score, which would give
    // 110.
    EXPECT_EQ(growing.GetDistantToNextLevel(growing.CurrentLevel), 200);
}

TEST_F(ActivitySystemTest, TiersAddUpTheirPlaces) {
    const auto activity = RecordOf(Routine, {0, 0, 0, 0, 0, 0});
    // A tier's maxRank is how many places it holds, not its last place. Sizes 1, 2 and 7 cover
    // rank 1, ranks 2 to 3 and ranks 4 to 10. The amount of gold equals the size and so shows
    // which tier was chosen.
    for (const int places : {1, 2, 7}) {
        AddTo(activity->rankRewards).maxRank = places;
        activity->rankRewards.back()->items = ListOf({{GoldItem, places}});
    }
    activity->status = EClientActivityStatus::eFINALIZATION;
    // Bits 0, 2 and 5 are set, and a set bit marks a chest as received.
    activity->receivingStatus = 0b100101;
    ActivityInfoBind bind(activity);
    // Rank 0 means no place, and 11 lies behind the last tier. The map runs in order of rank, so
    // the activity is left at rank 11 without a prize for its rank.
    for (const auto& [rank, tier] : std::map<int, int>{{0, 0}, {1, 1}, {3, 2}, {4, 7}, {10, 7}, {11, 0}}) {
        activity->rankNum = rank;
        std::vector<std::shared_ptr<StorageItemBind>> prize;
        bind.RankReward.GetRewards(prize);
        EXPECT_EQ(prize.empty() ? 0 : prize[0]->StoreCount, tier) << rank;
    }
    // Six levels with threshold 0 are all reached, and bits 0 and 2 take two away. Reading bit 5
    // as well would leave 3.
    EXPECT_EQ(bind.AvailableCofferCount(), 4) << "the sixth bit is not read";

    activity->levelRewards.resize(2);
    // Starts with an empty entry, so the test sees that the call clears the list even for a chest
    // that does not exist.
    std::vector<std::shared_ptr<StorageItemBind>> prize(1);
    bind.GetCofferByIndex(3).GetRewards(prize);
    EXPECT_THAT(prize, IsEmpty());
    EXPECT_EQ(bind.GetCofferByIndex(3).State(), CofferState::Unfinish);
}

TEST_F(ActivitySystemTest, WhatIsSentAgainTakesItsOwnPlace) {
    LogIn();
    Wire::MSG_GS2CL_ACTIVITY_NEW_ACTIVITY_NOTIFY news;
    // The child comes before its parent, and the last id is one that the client has no table row
    // for.
    news.infos = {RecordOf(Nested, {7}), RecordOf(Routine), RecordOf(Hunt), RecordOf(4711)};
    news.infos[2]->version = 9999;
    Hear(news);
    const ActivityInfos& all = Activities().ActivityInfo();
    ActivityInfos::Binds children;
    ASSERT_TRUE(all.GetNestedActivityList(Routine, children));
    // Still three: the record sent again has replaced the old one in its place instead of being
    // appended.
    ASSERT_EQ(children.size(), 3);
    EXPECT_THAT(children[0]->ScoreInfo()->LevelCounts, ElementsAre(7));
    EXPECT_EQ(all.Get(Hunt)->levelRewards.size(), 3) << "that one is for a later client";
    // The record is kept, but nothing is made of it that could be shown.
    EXPECT_TRUE(all.Get(4711) && !all.TryGetActivityInfoBind(4711));
}

TEST_F(ActivitySystemTest, DailyQuestsCountFromTheirStartAndOutlastAConnection) {
    constexpr int BeatTwoAliens = 9003;
    LogIn();
    JumpTo(0, Daily);
    // Before the start, so these five must not count towards the quest.
    Do(Deed::DefeatAlien, 5);
    JumpTo(Execution, Daily);
    EXPECT_FALSE(Activities().GetPeriodicActivity(Daily));
    // The list was not there right after the jump. Logging in again brings it.
    Reconnect();
    ASSERT_TRUE(Activities().GetPeriodicActivity(Daily));
    Do(Deed::DefeatAlien, 1);
    EXPECT_EQ(Activities().GetPeriodicCount(Daily), 0);
    Do(Deed::DefeatAlien, 1);
    EXPECT_EQ(Activities().GetPeriodicCount(Daily), 1);

    StayAWhile();
    // The connection breaks at the claim. Afterwards the client must have its list again, with the
    // quest no longer waiting to be claimed.
    server.Spoil(int(EMsgType::MSG_CL2GS_ACTIVITY_REWARD_PERIOD_QUEST_REQUEST), Fault::Cut);
    Activities().ReqeustPeriodicQuestReward(Daily, BeatTwoAliens);
    StayAWhile();
    EXPECT_TRUE(Activities().GetPeriodicActivity(Daily));
    EXPECT_EQ(Activities().GetPeriodicCount(Daily), 0);
    JumpTo(0, Daily);
    EXPECT_FALSE(Activities().GetPeriodicActivity(Daily));
}

TEST_F(ActivitySystemTest, FinishedDailyQuestsAreClaimedAfterTheirDayOrComeByMail) {
    constexpr int HelpThrice = 9001, Food = 21, Metal = 22, Experience = 1;
    const Goods prize{{Food, 500}, {Metal, 500}, {Experience, 50}};
    LogIn();
    JumpTo(Execution, Daily);
    Reconnect();
    Do(Deed::HelpMember, 3);
    StayAWhile();
    server.Cut(OnServer());
    // Reported to the server while the connection is down, so this quest is finished without the
    // client seeing it.
    ReportDeed(OnServer(), Deed::DefeatAlien, 0, 2);  // by a fleet, while he is away
    JumpTo(Finalization, Daily);
    // The day is over, so these donations finish nothing, as the single mail at the end shows.
    Do(Deed::Donate, 3);
    const auto metal = StockOf(OnServer(), Metal);
    // The second click must not pay again: the stock grows by 500 once.
    for (int click = 0; click < 2; ++click) Activities().ReqeustPeriodicQuestReward(Daily, HelpThrice);
    Settle();
    EXPECT_EQ(StockOf(OnServer(), Metal), metal + prize.at(Metal));
    EXPECT_THAT(Prizes(), testing::Not(testing::Contains(prize)));

    // What was finished but not claimed is mailed when the activity closes. The second cycle shows
    // that the mail is not sent again.
    for (int run = 0; run < 2; ++run) {
        JumpTo(0, Daily);
        EXPECT_EQ(std::ranges::count(Prizes(), prize), 1) << "for the aliens alone, and once";
    }
}

TEST_F(ActivitySystemTest, DailyQuestsBeginAnewForWhoHasMissedTheirDay) {
    LogIn();
    JumpTo(Execution, Daily);
    Reconnect();
    Do(Deed::DefeatAlien, 2);
    JumpTo(0, Daily);
    // Leaps over the whole execution, so the player never gets this run's list by himself and has
    // to ask for it. The two aliens of the run before must not appear in it.
    JumpTo(Finalization, Daily);
    Activities().ReqeustPeriodicQuest(Daily);
    Settle();
    ASSERT_TRUE(Activities().GetPeriodicActivity(Daily));
    for (const auto& quest : Activities().GetPeriodicActivity(Daily)->QuestList) EXPECT_EQ(quest->Progress, 0);
}

TEST_F(ActivitySystemTest, DailyQuestsBeginAnewForWhoHasMissedTheirClose) {
    LogIn();
    JumpTo(Execution, Daily);
    Reconnect();
    Do(Deed::DefeatAlien, 2);
    ASSERT_EQ(Activities().GetPeriodicCount(Daily), 1);

    StayAWhile();
    // Offline at the close, so the client cannot learn of it from a notice. Its old list has to go
    // when it is connected again.
    server.Cut(OnServer());
    JumpTo(0, Daily);
    Settle();
    EXPECT_FALSE(Activities().GetPeriodicActivity(Daily));
    JumpTo(Execution, Daily);
    EXPECT_EQ(Activities().GetPeriodicCount(Daily), 0);
}

TEST_F(ActivitySystemTest, TheMembersScoresFollowWhoIsAMember) {
    Player &first = server.PlayerOf(78), &second = server.PlayerOf(79);
    Alliance& alliance = FoundAlliance(first, "Old Salts", "OLD");
    AdmitToAlliance(alliance, OnServer());
    LogIn();
    JumpTo(Execution, Contest);
    std::map<std::uint64_t, int> scores;
    // The map is rebuilt from each answer, and the recorded value itself is not used.
    Record<ActivityMemberRankResponseEvent>([&](auto& event) {
        scores.clear();
        for (const auto& member : *event.MemberList) scores[member->playerId] = member->score;
        return 0;
    });
    ReportDeed(first, Deed::Gather, 0, 30);
    ReportDeed(second, Deed::Gather, 0, 40);
    Activities().RequestMemberRank(Contest);
    Settle();
    // The second player has scored too but is missing, since he is not in this alliance.
    EXPECT_EQ(scores, (std::map<std::uint64_t, int>{{first.Id(), 30}, {OnServer().Id(), 0}}));

    Get<GuildSystem>().RequestLevelGuild();
    Settle();
    // The second player's 40 points were made before this alliance existed, yet they are listed:
    // the members at the time of the request decide.
    AdmitToAlliance(FoundAlliance(second, "New Salts", "NEW"), OnServer());
    Reconnect();
    Activities().RequestMemberRank(Contest);
    Settle();
    EXPECT_EQ(scores, (std::map<std::uint64_t, int>{{second.Id(), 40}, {OnServer().Id(), 0}}));
}

TEST_F(ActivitySystemTest, WondersStayAfterATimeOut) {
    LogIn();
    const auto& lists = Record<WonderListResponseEvent>();
    Wire::MSG_GS2CL_WONDER_LOAD_COMPLETE_LIST_RESPONSE answer;
    AddTo(answer.completeList).worldBuildingId = 5;
    answer.constructingWonder = {6};
    answer.nResult = EErrorCode::eEC_Success;
    Hear(answer);
    // Both failures arrive without lists, and neither may empty what the successful answer
    // brought.
    for (const EErrorCode result : {EErrorCode::eEC_General_TaskTimeOut, EErrorCode::eEC_General_Error}) {
        Wire::MSG_GS2CL_WONDER_LOAD_COMPLETE_LIST_RESPONSE failure;
        failure.nResult = result;
        Hear(failure);
    }
    Settle();
    // Three answers but two events: one of the failures passes without telling anyone.
    EXPECT_EQ(lists.size(), 2);
    EXPECT_TRUE(Activities().GetWonderInfo(5) && Activities().IsConstructingWonder(6));
    // A new run of the contest forgets which wonders were under construction.
    JumpTo(0, Contest);
    EXPECT_FALSE(Activities().IsConstructingWonder(6));
}

TEST_F(ActivitySystemTest, TimerRewardsComeOneAfterAnother) {
    LogIn();
    // Goes to seven seconds after the start of a day, so that all the waits fit into one day and
    // the turn of the day cannot interfere.
    JumpBy(Day - server.WireTime() % Day + 7);
    const auto& claims = Record<OnGetTimerReward>();
    // The waits that follow the first three claims, in seconds.
    for (const int wait : {300, 900, 3600}) {
        Activities().RequestGetTimerReward();
        Settle();
        JumpBy(17);
        // Must not start the wait anew: the remaining time still counts from the claim 17 seconds
        // ago. The jumps add up to wait + 7, just past the end.
        Activities().RequestGetTimerReward();  // too early
        EXPECT_NEAR(double(Activities().TimerReward()->GetRemainingSeconds()), wait - 17, 2);
        JumpBy(wait - 10);
    }
    Activities().RequestGetTimerReward();
    Settle();
    // Three from the loop and the last one. The early requests have raised no event.
    EXPECT_EQ(claims.size(), 4);
    EXPECT_FALSE(Activities().TimerReward()->HasReward);
    // The early requests leave no such complaint behind.
    EXPECT_THAT(world.complaints, testing::Not(testing::Contains(testing::HasSubstr("NotYetReceive"))));
    JumpBy(Day);
    EXPECT_TRUE(Activities().TimerReward()->HasReward);
}

TEST_F(ActivitySystemTest, TheSevenDaysRunTheirCourse) {
    BuildingOn(OnServer(), 1)->level = 3;  // fulfils a task of the first day and one of the fourth
    LogIn();
    SevenDaysInfo& event = *Activities().SevenDaysInfo();
    const std::int64_t start = event.StartTime();
    Activities().RecountActivityHintsCount();
    // Two tasks are fulfilled, but the fourth day has not come, so one counts.
    EXPECT_EQ(Badge(), 1);
    EXPECT_NEAR(double(event.EndStatusTime()), double(start + 9 * Day), 1);
    // Of the three, just 101 pays: 102 is not fulfilled yet, and 401 belongs to a later day.
    for (const int task : {101, 102, 401}) Activities().RequestSevenDaysEvent(task);
    Settle();
    EXPECT_EQ(event.Score(), 11);

    EXPECT_EQ(Badge(), 0);
    // Compares with the day of its own last call, so this one sets the mark for the two below.
    event.IsSameDay();
    JumpBy(3 * Day + 5);
    EXPECT_FALSE(event.IsSameDay());
    EXPECT_TRUE(event.IsSameDay()) << "in whatever month";
    EXPECT_EQ(event.GetAlertCount(), 1);
    const auto row = event.ListItemInfo();
    const auto gold = Gold();
    // The claim is doubled on its way and must still score once: 36 includes task 401 a single
    // time, besides the one finished for gold.
    server.Spoil(int(EMsgType::MSG_CL2GS_SEVENDAYS_REWARD_EVENT_REQUEST), Fault::Twice);
    Activities().RequestSevenDaysEvent(401);
    Activities().RequestSevenDaysInstantFinishEvent(102);
    Settle();
    EXPECT_LT(Gold(), gold);
    EXPECT_EQ(event.Score(), 36);
    // The connection breaks at the purchase. Once the client is back, the first box must show as
    // reached.
    server.Spoil(int(EMsgType::MSG_CL2GS_SEVENDAYS_GOLD_FINISH_REQUEST), Fault::Cut);
    Activities().RequestSevenDaysInstantFinishEvent(402);
    StayAWhile();
    EXPECT_EQ(event.GetBoxInfoByLevel(1)->State(), TreasureBoxState::Finish);

    JumpBy(6 * Day);
    // The same object as six days before. Lists that hold the row see its new phase without
    // fetching it again.
    EXPECT_EQ(event.ListItemInfo(), row);
    EXPECT_EQ(row->Status(), ActivityStatus::Finaliztion);
    EXPECT_NEAR(double(row->EndStatusTime), double(start + 13 * Day), 1);
    for (const int level : {1, 2}) Activities().RequestSevenDaysGift(level);
    Settle();
    EXPECT_EQ(event.GetBoxInfoByLevel(1)->State(), TreasureBoxState::Received);
    EXPECT_EQ(event.GetBoxInfoByLevel(2)->State(), TreasureBoxState::UnFinish);

    // Past the thirteenth day, the end of the finalization, where the row disappears until the
    // event is reset.
    JumpBy(4 * Day);
    ActivityInfos::Rows rows;
    EXPECT_FALSE(Activities().GetActivityList(rows, EClientActivityStatus::eCLOSE));
    Command("pm resetsevendays");
    EXPECT_TRUE(Activities().GetActivityList(rows, EClientActivityStatus::eCLOSE));
    EXPECT_EQ(event.Score(), 0);
}

TEST_F(ActivitySystemTest, ADamagedRecordOfOpenedNoticesCountsAsEmpty) {
    auto& stored = world.Service<Engine::StoredSettings>();
    // In turn: nothing, a text cut short, a list at the root, a number in place of the list, and
    // an id written as text.
    for (const char* text : {"", "{", "[7]", R"({"CheckList":7})", R"({"CheckList":["7"]})"}) {
        stored.Set("ACTIVITY_CHECK", text);
        EXPECT_FALSE(ActivityClickedRecorder::Contains(7)) << text;
        for (const int id : {7, 3, 7}) ActivityClickedRecorder::CheckActivity(id);
        // An id is kept once, at the place of its first click, and the damaged text is replaced as
        // a whole.
        EXPECT_EQ(stored.Text("ACTIVITY_CHECK"), R"({"CheckList":[7,3]})");
    }
}

}  // namespace
}  // namespace Standin

/*
 * Plays a client's StoreSystem against a test server in the same process and checks the offers,
 * passes, piggy bank, recharge ladder and sign-in state that the client then holds. A test changes
 * something by a command, a request, a message or a jump of the clock, lets the traffic settle and
 * reads the result through Store() and Content(). For limited packages CheckWaitingLimitPackage
 * tells whether one can be opened, Open() asks the server for it and the callback's result lands
 * in `opened`. Recordings start after LogIn, except where the login's own events are wanted.
 */
#include "store/StoreSystem.h"

#include "events/catalogue/StoreEvents.h"
#include "protocol/messages/MessageIds.h"
#include "store/RechargeInfo.h"
#include "store/SignInRewardInfo.h"
#include "store/StoreGroup.h"
#include "store/StoreSystemEvents.h"
#include "tables/items/StoreSettings.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/store/Offers.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr int Hour = 3600, Day = 24 * Hour;
// Some commands below spell these ids out as text, as in `pm buypackage 10001`, so a changed id
// has to be changed there too.
constexpr int Rotating = 10001, Growth1 = 10002, Growth2 = 10003, Growth3 = 10004, Novice = 10005, MonthPass = 10006,
              OfPort = 10009, Gold1 = 10010, Gold2 = 10011;

class StoreSystemTest : public HomeClient {
protected:
    static StoreSystem& Store() { return Get<StoreSystem>(); }
    static StoreGroup& Content() { return *Store().StoreGroupInfo; }
    static std::vector<int> IdsOf(const StoreGroup::Packages& packages) {
        std::vector<int> ids;
        for (const auto& package : packages) ids.push_back(package->ID);
        return ids;
    }
    static std::vector<int> Page(int number) {
        // Doubled braces come out as single ones, so Page(1) reads the key `{CashFlow_Page_01}`.
        // The zero is part of the text, which fits page numbers of one digit.
        return IdsOf(Content().PackageDict[Core::Format("{{CashFlow_Page_0{0}}}", number)]);
    }

    /// To so many seconds after the next multiple of the period.
    void JumpToNext(int period, int after) { JumpBy(period - server.WireTime() % period + after); }
    void Spoil(EMsgType request, Fault fault) { server.Spoil(int(request), fault); }
    /// What the callback gets goes to `opened`: the package's id, or 0.
    void Open() {
        // An empty package is stored as 0, so a failed opening leaves a trace, while a call whose
        // callback does not run leaves none. The order is that of the callbacks, not of the calls.
        Store().SendOpenLimitPackage(StoreSystem::OnPackageOpened::Unowned(
            [this](std::shared_ptr<StoreInfo> package) { opened.push_back(package ? package->ID : 0); }));
    }
    /// Each package began so many seconds ago.
    void HearOpen(const std::map<int, int>& packages) {
        Wire::MSG_GS2CL_CASH_FLOW_POPUP_SAVE_RESPONSE answer;
        answer.nResult = EErrorCode::eEC_Success;
        answer.popups = std::make_shared<Wire::CashFlowPopup::PopupList>();
        for (const auto& [id, age] : packages) {
            auto& popup = *answer.popups->popups.emplace_back(std::make_shared<Wire::CashFlowPopup::Popup>());
            popup.cashFlowId = id;
            // The server's clock counts milliseconds and startTime seconds, hence the division. An
            // age of 13 * Hour puts the start 46,800 seconds back.
            popup.startTime = server.Now() / 1000 - age;
        }
        Hear(answer);
    }

    std::vector<int> opened;
};

// Refusing these four requests must not keep the store from becoming ready. The answer heard
// afterwards carries a novice package together with an error code, and NoviceInfo has to stay
// empty: the content of a failed answer is not taken over.
TEST_F(StoreSystemTest, WhoeverIsRefusedTheOffersPlaysWithoutThem) {
    for (const EMsgType request :
         {EMsgType::MSG_CL2GS_CASH_INFO_REQUEST, EMsgType::MSG_CL2GS_CASH_CIRCLE_REQUEST,
          EMsgType::MSG_CL2GS_RECHARGE_STEP_REWARD_LOAD_REQUEST, EMsgType::MSG_CL2GS_CASH_FLOW_POPUP_LOAD_REQUEST})
        server.Spoil(int(request), Fault::Refuse, 1000);
    StartLogIn();
    SecondsUntilReady(Store());
    Settle();
    Wire::MSG_GS2CL_CASH_INFO_RESPONSE timeOut;
    timeOut.nResult = EErrorCode::eEC_General_TaskTimeOut;
    timeOut.novicePackage = Novice;
    Hear(timeOut);
    Settle();
    EXPECT_FALSE(Content().NoviceInfo);
}

TEST_F(StoreSystemTest, EveryAnswerSendsARefresh) {
    const auto& refreshes = Record<StoreRefreshEvent>();
    LogIn();
    // `refreshes` refers to a list that goes on growing, so its size has to be copied before the
    // next request.
    const std::size_t before = refreshes.size();
    EXPECT_GE(before, 1u);
    Store().SendInfo();
    Settle();
    EXPECT_EQ(refreshes.size(), before + 1);
    EXPECT_THAT(Page(1), ElementsAre(Rotating, Novice));
    EXPECT_TRUE(Store().IsStoreInfoExist(Novice));
    EXPECT_FALSE(Store().IsStoreInfoExist(Growth1));
}

TEST_F(StoreSystemTest, GrowthAndNovicePackagesComeSecondOnTheirPage) {
    LogIn();
    // The map sorts by id, so the packages are added as 1, 2, 3. Weight 9 puts 2 at the head,
    // while 1, with weight 1, ends up behind the growth and novice packages.
    for (const auto& [id, weight] : std::map<int, int>{{3, 1}, {2, 9}, {1, 1}}) {
        Wire::CirclePackage package;
        package.cashFlowId = id;
        package.sortBy = weight;
        Content().AddCirclePackage(package);
    }
    Content().RemoveCirclePackage({Rotating, 3});
    Content().RefreshGrowPackage(10040, StoreInfo::StoreState::Missed, 1);  // a row of the same page
    EXPECT_THAT(Page(1), ElementsAre(2, 10040, Novice, 1));
    // At level 4 the novice package drops behind 1, although no package was added or removed.
    Command("pm setcitybuildinglevel 1 4");
    EXPECT_THAT(Page(1), ElementsAre(2, 10040, 1, Novice));
    EXPECT_EQ(Content().RecommandPackage()->ID, 2);
}

TEST_F(StoreSystemTest, PackagesTakeTheirItemsFromRowsAndMessages) {
    LogIn();
    const auto& row = *TableManager::CashFlowSettings::GetByCashFlowID(Rotating);
    // The third argument multiplies the amounts, here by 30. The list of `daily` is one entry
    // shorter than that of `once`, which ends with the guild gift.
    const StoreInfo once(row, 1), daily(row, 1, 30);
    EXPECT_EQ(once.RewardList.back()->id, row.GuildGiftID);
    EXPECT_EQ(daily.RewardList.size(), once.RewardList.size() - 1);
    EXPECT_EQ(daily.RewardList[0]->amount, 30 * once.RewardList[0]->amount);
    EXPECT_EQ(Content().RecommandPackage()->RewardList.size(), once.RewardList.size());
    EXPECT_FALSE(Content().ContinueMonthInfo()->IsEnd()) << "a countdown without a date";

    Wire::CirclePackage bare;
    // A guild gift alone, without other contents in the message, makes no reward list.
    bare.guildGiftId = row.GuildGiftID;
    EXPECT_THAT(StoreInfo(bare).RewardList, IsEmpty());
    EXPECT_EQ(StoreInfo(bare).FrameIndex, 1);
}

TEST_F(StoreSystemTest, ARotatingPackageEndsAndTheNextHourBringsAnother) {
    LogIn();
    Command("pm buypackage 10001");
    EXPECT_FALSE(Content().GetChargeInfo());
    // The result is false while there is nothing to drop. Five seconds into the next day the same
    // call removes the package.
    EXPECT_FALSE(Content().RefreshPackageDict());
    JumpToNext(Day, 5);
    Content().RefreshPackageDict();
    EXPECT_FALSE(Content().IsPackageExist(Rotating));

    // Taken before both calls, so that the two requests allowed below cover the pair of them and
    // whatever else is sent until the new offer has arrived.
    const auto requests = server.RequestCount();
    Store().CheckUpdate();
    Store().CheckUpdate();
    ASSERT_TRUE(world.PumpUntil([] { return Content().IsPackageExist(Rotating) && Content().GetChargeInfo(); }));
    EXPECT_EQ(server.RequestCount(), requests + 2);
    EXPECT_EQ(Content().GetChargeInfo()->Name, "{CashFlow_10019}");
}

TEST_F(StoreSystemTest, TheAliensStepsOutlastTheFirstFullHourButNotTheirPhase) {
    LogIn();
    JumpToNext(Day, 10);  // the aliens of the types 1 and 2 stay for six hours
    Reconnect();
    EXPECT_THAT(Page(3), ElementsAre(10032, 10031));
    Command("pm buypackage 10031");
    JumpToNext(Hour, 10);
    EXPECT_THAT(Page(3), ElementsAre(10032));
    // The clock stands ten seconds past a full hour, so 3,600 - 10 = 3,590 seconds remain to the
    // next one, given in milliseconds. The tolerance is two seconds.
    EXPECT_NEAR(double(Store().CheckUpdateAlienStep()), 3'590'000, 2000);
    // This goes from 01:00:10 to 06:00:10, the next multiple of six hours, and not six hours
    // ahead.
    JumpToNext(6 * Hour, 10);
    EXPECT_THAT(Page(3), ElementsAre(10033));
    EXPECT_THAT(Content().AlienStepDict, IsEmpty());
}

TEST_F(StoreSystemTest, TheMonthPassRewardsOnceADay) {
    LogIn();
    Command("pm buypackage 10006");
    EXPECT_TRUE(Content().IsBuyMonth());
    // Accepts 28.9 to 30.1 days, so the time of day at which the pass was bought does not matter.
    EXPECT_NEAR((Content().NormalMonthInfo()->EndTime - Core::DateTime::Now()).TotalDays(), 29.5, 0.6);
    JumpToNext(Day, 60);
    EXPECT_FALSE(Content().IsGotMonth());
    Store().SendMonthReward();
    Settle();
    EXPECT_TRUE(Content().IsGotMonth());
    Reconnect();
    EXPECT_TRUE(Content().IsGotMonth());
    JumpToNext(Day, 2);
    EXPECT_FALSE(Content().IsGotMonth());
    JumpBy(30 * Day);
    EXPECT_FALSE(Content().IsBuyMonth()) << "it ran out during play";

    // The message says that today's reward was taken but sets no end for a running pass. Without
    // such a pass the mark must not count, and the discount, open for another hour, alone makes
    // IsContinueMonth true.
    Wire::MonthPass renewal;
    renewal.isTodayReward = true;
    renewal.discountEndTime = server.WireTime() + Hour;
    Content().RefreshMonthPackage(&renewal);
    EXPECT_TRUE(Content().IsContinueMonth());
    EXPECT_FALSE(Content().IsBuyMonth() || Content().IsGotMonth());
    EXPECT_EQ(Content().NormalMonthInfo()->ID, MonthPass);
}

TEST_F(StoreSystemTest, ThePiggyBankAnnouncesGrowthAndFollowsItsLevel) {
    LogIn();
    // Each event is stored as the growth it announces. Of the 700 filled in first just 500 are
    // announced, since the bank holds no more at that level.
    const auto& growth = Record<PiggyAccumulateGoldEvent>([](auto& event) { return event.Current - event.Prev; });
    const PiggyInfo& piggy = *Content().PiggyInfo;
    FillPiggyBank(OnServer(), 700);
    Settle();
    EXPECT_TRUE(piggy.IsBufferFull());
    const auto gold = StockOf(OnServer(), GoldItem);
    Store().SendBuyFreePiggy();
    Settle();
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(), gold + 500);
    // After the purchase the bank holds up to 1,000, so 599 no longer fill it.
    FillPiggyBank(OnServer(), 599);
    Settle();
    EXPECT_FALSE(piggy.IsBufferFull());
    // A tenth of 599 is 59.9, and the expected bonus of 59 drops the fraction.
    EXPECT_EQ(piggy.BufferWithExtraBonus(), 599 + 59);
    EXPECT_THAT(growth, ElementsAre(500, 599));
    // Written straight into the client's record. `piggy` is const, but that does not extend to
    // what its pointer leads to.
    piggy.Piggy->buffer = 1200;
    EXPECT_EQ(piggy.BufferWithLimit(), 1000);
}

TEST_F(StoreSystemTest, PurchasesClimbTheLadder) {
    using enum ERechargeStepStatus;
    LogIn();
    const RechargeInfo& ladder = *Store().RechargeInfo;
    const auto& changes = Record<RechargeRefreshEvent>();
    EXPECT_EQ(ladder.GetCurrentStatus(), eRECHARGE_STEP_STATUS_NONE);
    Command("pm buypackage 10011");
    EXPECT_FALSE(Content().IsFirstBuyGold(Gold2));
    EXPECT_TRUE(Content().IsFirstBuyGold(Gold1));
    EXPECT_EQ(ladder.Score, 600);
    // Step 1 is asked for twice and step 3 out of turn, so one request of the three counts and
    // CurrentID goes no further than 2. The purchase and this one reward make the two refreshes.
    for (const int step : {1, 1, 3}) Store().SendTakeRechageReward(step);
    Settle();
    EXPECT_EQ(ladder.CurrentID, 2);
    EXPECT_EQ(ladder.GetCurrentStatus(), eRECHARGE_STEP_STATUS_COMPLETED);
    EXPECT_EQ(changes.size(), 2);
}

// The ids arrive as 4, 5, 4, 6. At the second 4 the update throws, so 6 is not reached, but 4 and
// 5 stay: nothing is rolled back. A later update without a list of steps leaves them in place.
TEST_F(StoreSystemTest, ARepeatedStepEndsTheLaddersUpdate) {
    Wire::RechargeStep news;
    news.steps = std::make_shared<Wire::RechargeStep::StepList>();
    for (const int id : {4, 5, 4, 6})
        news.steps->steps.emplace_back(std::make_shared<Wire::RechargeStep::Step>())->id = id;
    RechargeInfo ladder;
    EXPECT_THROW(ladder.UpdateInfo(news), std::runtime_error);
    ladder.UpdateInfo({});
    EXPECT_EQ(ladder.StatusDict.size(), 2);
    EXPECT_EQ(ladder.CurrentID, 4);
}

TEST_F(StoreSystemTest, ThePlayerSignsOnceOnEachDayOfTheServers) {
    LogIn();
    const auto& days = Record<SignInRewardEvent>([](auto& event) { return event.SignInRewardInfo->Days; });
    const auto sign = [&] {
        Store().SendSignInReward();
        Settle();
    };
    // Lands five seconds before a day of the server ends. The second sign() falls on the same day
    // and must bring neither a reward nor a complaint; six seconds later it is the next day, which
    // brings the reward of day 2.
    JumpToNext(Day, Day - 5);
    sign();
    sign();
    EXPECT_TRUE(Store().SignInRewarInfo()->IsSigned());
    JumpBy(6);
    sign();
    // With 27 days on record the next reward is that of day 28, and the one after it starts again
    // at 1.
    Command("pm setattendanceday 27");
    EXPECT_FALSE(Store().SignInRewarInfo()->IsSigned());
    sign();
    JumpBy(Day);
    sign();
    EXPECT_THAT(days, ElementsAre(1, 2, 28, 1));
    EXPECT_THAT(world.complaints, testing::Not(testing::Contains(testing::HasSubstr("CanNotRewardToday"))));
}

TEST_F(StoreSystemTest, TheCommandRepeatsTheRequestEachSecond) {
    LogIn();
    const auto& refreshes = Record<StoreRefreshEvent>();
    Command("circle 3");
    EXPECT_EQ(refreshes.size(), 1);
    // One refresh came at once and two more follow, one a second. Four seconds would leave room
    // for further ones, so the total of three also shows that the repetition stops.
    Pass(4, 0.5);
    EXPECT_EQ(refreshes.size(), 3);
}

// The limited packages.

TEST_F(StoreSystemTest, ALimitedPackageOpensAndEnds) {
    BuildingOn(OnServer(), 1)->level = 3;
    LogIn();
    EXPECT_EQ(Store().GetBuildingLevelUpCashFlowID(10001, 3), Growth2);
    EXPECT_EQ(Store().GetBuildingLevelUpCashFlowID(10002, 3), 0);
    Open();
    EXPECT_TRUE(Store().CheckWaitingLimitPackage());
    // These two calls overlap, as nothing settles between them, and still one package opens.
    // Counting the call before the check, three calls lead to two callbacks.
    Open();
    Open();
    Settle();
    EXPECT_THAT(opened, ElementsAre(0, Growth2));
    EXPECT_FALSE(Store().CheckWaitingLimitPackage()) << "the lower step waits for the higher to end";

    // Ten seconds before its day is over the package is still listed. Twelve seconds later it is
    // two seconds past its end, and its place is free again.
    JumpBy(Day - 10);
    EXPECT_THAT(IdsOf(Content().LimitPackageList), ElementsAre(Growth2));
    JumpBy(12);
    EXPECT_THAT(Content().LimitPackageList, IsEmpty());
    EXPECT_TRUE(Store().CheckWaitingLimitPackage());
}

TEST_F(StoreSystemTest, TwoOffersAreShownAndOnlyAHigherStepOpensBeyondThem) {
    LogIn();
    struct Case {
        std::map<int, int> open;
        std::vector<int> shown, waiting;
        bool opens;
    };
    // Just the first entry names Case, which gives the list its type. First, two places are taken,
    // so 10012 is not shown and nothing opens. Second, after 13 hours Gold1 has ended but Growth1
    // still runs, and what is open does not open again. Third, Growth3 is over after two days,
    // Growth2 hides the lower Growth1 and Gold2 finds no place. Last, Growth3 may open beside two
    // shown packages because it is a higher step than Growth2.
    for (const Case& c : {Case{{{Gold2, 0}, {Gold1, 0}, {10012, 0}}, {Gold1, Gold2}, {Growth1, OfPort}, false},
                          {{{Gold1, 13 * Hour}, {Growth1, 13 * Hour}}, {Growth1}, {Growth1}, false},
                          {{{Growth1, 0}, {Growth2, 0}, {Growth3, 2 * Day}, {Gold1, 0}, {Gold2, 0}},
                           {Growth2, Gold1},
                           {Growth2, OfPort},
                           false},
                          {{{Growth2, 0}, {Gold1, 0}}, {Growth2, Gold1}, {Growth3}, true}}) {
        // Both calls replace what the case before left behind, so the cases do not build on one
        // another.
        HearOpen(c.open);
        Store().UpdateLimitID(c.waiting);
        EXPECT_EQ(IdsOf(Content().LimitPackageList), c.shown);
        EXPECT_EQ(Store().CheckWaitingLimitPackage(), c.opens);
    }
}

TEST_F(StoreSystemTest, AnOpeningThatIsLostEndsAndCanBeTriedAgain) {
    BuildingOn(OnServer(), 1)->level = 2;
    LogIn();
    ASSERT_TRUE(Store().CheckWaitingLimitPackage());
    for (const Fault fault : {Fault::Silent, Fault::Cut}) {
        Spoil(EMsgType::MSG_CL2GS_CASH_FLOW_POPUP_SAVE_REQUEST, fault);
        Open();
        // With a silent server the request has to run out of time first, which the 35 seconds
        // allow for; after a cut connection five are enough.
        Pass(fault == Fault::Silent ? 35 : 5, 5);
        // Emptying the list in the same step lets each round show that its failure called back
        // exactly once.
        EXPECT_THAT(std::exchange(opened, {}), ElementsAre(0)) << int(fault);
    }
    // The test does not check for a waiting package again: after a lost answer the same one can
    // still be opened.
    Open();
    Settle();
    EXPECT_THAT(opened, ElementsAre(Growth1));
}

TEST_F(StoreSystemTest, APackageThatIsRefusedForEverHoldsUpNoOther) {
    BuildingOn(OnServer(), 1)->level = 2;
    LogIn();
    // The server offers only the first step.
    Store().UpdateLimitID({Growth1, Growth3});
    Store().ForceOpenLimitID(Growth2);
    // The two higher steps are refused, which gives the two zeros, and then Growth1 is accepted.
    // After these three turns nothing waits and the loop ends; the bound of five keeps it finite
    // should a refused package keep coming back.
    for (int turn = 0; turn < 5 && Store().CheckWaitingLimitPackage(); ++turn) {
        Open();
        Settle();
    }
    EXPECT_THAT(opened, ElementsAre(0, 0, Growth1));

    // A refused package is passed over until a new list names it.
    Store().UpdateLimitID({Growth3});
    EXPECT_TRUE(Store().CheckWaitingLimitPackage()) << "it is listed again";
}

TEST_F(StoreSystemTest, APackageThatIsForcedDuringAnOpeningComesNext) {
    BuildingOn(OnServer(), 1)->level = 2;
    LogIn();
    ASSERT_TRUE(Store().CheckWaitingLimitPackage());
    Open();
    // Both are forced while the opening of Growth1 is under way, and that opening must still end
    // with Growth1. Growth2 was forced first and so comes next, once level 3 lets the server
    // accept it.
    Store().ForceOpenLimitID(Growth2);
    Store().ForceOpenLimitID(Growth3);
    Settle();
    BuildingOn(OnServer(), 1)->level = 3;
    Open();
    Settle();
    EXPECT_THAT(opened, ElementsAre(Growth1, Growth2));
}

}  // namespace
}  // namespace Standin

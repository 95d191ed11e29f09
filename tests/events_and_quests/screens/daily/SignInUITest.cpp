/*
 * Checks the sign-in window with its calendar, month pass and piggy bank, together with the badge
 * in the main window. Showing the calendar sends the request that signs today, so most tests
 * prepare the server first, open the window and then read the page as a short string. Spoiled
 * requests cover answers that are refused, late or lost.
 */
#include "events_and_quests/screens/daily/SignInUI.h"

#include "base/screens/hud/PortScreen.h"
#include "events_and_quests/screens/daily/SignInSmallRewardItem.h"
#include "events_and_quests/screens/daily/UnsignedEffect.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/MessageIds.h"
#include "store/SignInRewardInfo.h"
#include "store/StoreSystem.h"
#include "tools/standin/rules/store/Offers.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class SignInUITest : public PortScreen {
protected:
    void SetUp() override {
        Enter();
        PlayFor(3);
    }

    static Engine::SceneObject& Part(std::string_view name) { return Named(UIName::SignInUI, name); }
    // Without data the window opens on the calendar; a SignInUIIniData chooses another tab.
    void Open(Engine::DataPtr data = nullptr) {
        Windows().Show(UIName::SignInUI, std::move(data));
        PlayFor(1);
    }
    void Close() {
        Windows().DestroyUI(UIName::SignInUI);
        PlayFor(0.2);
    }
    /// Of the page that is shown: "+" for a signed day, "*" for today, "-" for the others.
    static std::string Days() {
        std::string days;
        for (const auto* const day : Window(UIName::SignInUI).GetAllInChildren<SignInSmallRewardItem>()) {
            const auto shows = [day](const char* name) {
                return Engine::ObjectNamed(day->GetObject(), name).IsActive();
            };
            // The effect is tested first, so a day that shows it counts as today even if its
            // signed view is on as well.
            days += shows("SignedInVFX") ? "*" : shows("SignedView") ? "+" : "-";
        }
        return days;
    }
    static std::string FirstDay() { return TextOf(Part("TitleDay")); }
    // Both icons are checked, since a badge with the two on at once would be wrong too.
    bool IsBadged() {
        return Named(UIName::MainUI, "Unsigned").IsActiveSelf() && !Named(UIName::MainUI, "Signed").IsActiveSelf();
    }
};

TEST_F(SignInUITest, ShowingItSignsTodayAndTheNextDayIsSignedWhenItComes) {
    Command("pm setattendanceday 7");
    EXPECT_TRUE(IsBadged());
    Open();
    // Seven days are attended, so today is the eighth and opens the second page of seven.
    EXPECT_EQ(FirstDay(), "Day 8");
    const auto amounts = Window(UIName::SignInUI).GetAllInChildren<SignInSmallRewardItem>();
    EXPECT_EQ(TextOf(Engine::ObjectNamed(amounts.front()->GetObject(), "ItemAmount")), "X4,000");
    EXPECT_EQ(Days(), "*------");
    EXPECT_FALSE(IsBadged());

    Tap("Day 7");
    PlayFor(1);
    EXPECT_EQ(FirstDay(), "Day 1");
    EXPECT_EQ(Days(), "+++++++");
    // One day in seconds, with the window left open. The new day is signed without a further tap,
    // which takes the count from 8 to 9.
    world.Step(86400);
    PlayFor(10);
    EXPECT_EQ(Get<StoreSystem>().SignInRewarInfo()->Days, 9);
    EXPECT_EQ(Days(), "+++++++") << "today is on another page";
    Tap("Day 14");
    PlayFor(1);
    // Days 8 and 9 are signed. Day 9 has no effect, as another page was on show when it was
    // signed.
    EXPECT_EQ(Days(), "++-----");
}

TEST_F(SignInUITest, AFullCalendarGivesWayToANewOne) {
    Command("pm setattendanceday 27");
    Open();
    // Opening signs day 28, the last cell of the last page.
    EXPECT_EQ(Days(), "++++++*");
    Close();
    world.Step(86400);
    PlayFor(10);
    EXPECT_TRUE(IsBadged());
    Open();
    EXPECT_EQ(FirstDay(), "Day 1");
    EXPECT_EQ(Days(), "*------");
}

TEST_F(SignInUITest, ARefusedOrLateAnswerMarksNothingTooEarly) {
    server.Spoil(int(EMsgType::MSG_CL2GS_ATTENDANCE_REWARD_REQUEST), Standin::Fault::Refuse);
    Open();
    EXPECT_EQ(Days(), "-------");
    Close();
    server.Spoil(int(EMsgType::MSG_CL2GS_ATTENDANCE_REWARD_REQUEST), Standin::Fault::Late);
    // Shown without any play in between, so the window is closed again before the late answer
    // comes.
    Windows().Show(UIName::SignInUI);
    Close();
    PlayFor(10);
    Open();
    // The day was signed while the window was closed, so it appears as signed but without the
    // effect.
    EXPECT_EQ(Days(), "+------");
}

TEST_F(SignInUITest, ItFollowsASignInWhoseAnswerIsLost) {
    server.Spoil(int(EMsgType::MSG_CL2GS_ATTENDANCE_REWARD_REQUEST), Standin::Fault::Cut);
    Open();
    AwaitConnection();
    PlayFor(1);
    // The server had signed the day before the connection broke, so the client learns of it from
    // the state it gets afterwards and shows no effect.
    EXPECT_EQ(Days(), "+------");
    EXPECT_FALSE(IsBadged());
    EXPECT_NE(Named(UIName::MainUI, "dailyReward").GetTransform().AsRect()->AnchoredPosition().x, 0);
}

TEST_F(SignInUITest, ASignInThatIsLostIsAskedForAgain) {
    server.Spoil(int(EMsgType::MSG_CL2GS_ATTENDANCE_REWARD_REQUEST), Standin::Fault::Silent);
    Open();
    EXPECT_EQ(Days(), "-------");
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    PlayFor(1);
    // Here the server never answered. The request goes out again after the reconnection, and its
    // answer brings the effect.
    EXPECT_EQ(Days(), "*------");
    EXPECT_FALSE(IsBadged());
}

TEST_F(SignInUITest, EachTabShowsItsOwnAndComesBackWhenItIsAskedFor) {
    Standin::FillPiggyBank(OnServer(), 200);
    PlayFor(1);
    // The second round opens each tab after the other has been used, so a part left on from the
    // first round would be seen.
    for (int time = 0; time < 2; ++time) {
        Open(std::make_shared<SignInUIIniData>(SignInUIType::PiggyBank));
        EXPECT_TRUE(Part("piggy").IsActive());
        EXPECT_TRUE(Part("TopPanel").IsActive());
        EXPECT_EQ(TextOf(Part("AccumulatePercent")), "200/500");
        Close();
        Open();
        EXPECT_TRUE(Part("calendar").IsActive());
        EXPECT_FALSE(Part("piggy").IsActive());
        Tap("Month pass");
        EXPECT_FALSE(Part("clock").IsActive()) << "there is no pass";
        Close();
    }
    // The window is closed, so only the part's own switch can tell anything; IsActive would be
    // false in any case.
    EXPECT_FALSE(Part("MonthToggleVFX").IsActiveSelf());
    Open();
    Command("pm buypackage 10006");
    EXPECT_TRUE(Part("MonthToggleVFX").IsActiveSelf());
    const std::string time = TextOf(Part("clock"));
    EXPECT_THAT(time, HasSubstr("UTC"));
    PlayFor(2);
    // The clock has to run on while the window is open.
    EXPECT_NE(TextOf(Part("clock")), time);
    Tap("Month pass");
    EXPECT_THAT(TextOf(Part("clock")), HasSubstr("Days left: 30"));
    // Looking at the tab puts out the effect that called attention to it.
    EXPECT_FALSE(Part("MonthToggleVFX").IsActiveSelf());
    // Collecting the pass's daily reward uses up one day, from 30 to 29.
    Get<StoreSystem>().SendMonthReward();
    PlayFor(0.5);
    EXPECT_THAT(TextOf(Part("clock")), HasSubstr("Days left: 29"));
}

TEST_F(SignInUITest, TheFirstPiggyBankIsFreeAndTheNextHoldsMore) {
    Open(std::make_shared<SignInUIIniData>(SignInUIType::PiggyBank));
    // Lists in this order whether the empty, free and priced looks are on; exactly one should be.
    const auto looks = [] {
        std::vector<bool> shown;
        for (const char* const name : {"empty", "free", "PriceItem"}) shown.push_back(Part(name).IsActiveSelf());
        return shown;
    };
    EXPECT_THAT(looks(), ElementsAre(true, false, false));
    // Far more than the first bank holds: it stops at 500, and that is what the tap pays.
    Standin::FillPiggyBank(OnServer(), 9000);
    PlayFor(4);
    EXPECT_THAT(looks(), ElementsAre(false, true, false));
    EXPECT_TRUE(Part("FullState").IsActive());
    const auto gold = Get<PlayerSystem>().Gold().Value();
    Tap(Part("free"));
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(), gold + 500);
    EXPECT_THAT(looks(), ElementsAre(true, false, false));
    EXPECT_EQ(TextOf(Part("AccumulatePercent")), "0/1,000");
    EXPECT_TRUE(Part("LevelUpEffect").IsActiveSelf());
    Standin::FillPiggyBank(OnServer(), 100);
    PlayFor(4);
    // Only the first bank is free, so this one shows a price although it is far from its limit of
    // 1,000.
    EXPECT_THAT(looks(), ElementsAre(false, false, true));
    EXPECT_EQ(TextOf(Part("AccumulateGold")), "100<color=yellow>+10</color>");
}

}  // namespace

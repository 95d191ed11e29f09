#include "account/sdk/OrvSdkCross.h"
#include "core/types/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "events_and_quests/screens/activities/ActivityCircular.h"
#include "events_and_quests/screens/boards/PeriodicListItem.h"
#include "events_and_quests/screens/scores/ActivityListItem.h"
#include "events_and_quests/screens/scores/ActivityRewardListContentFiller.h"
#include "events_and_quests/screens/scores/ActivityScreen.h"
#include "events_and_quests/screens/scores/ActivityUI.h"
#include "events_and_quests/screens/scores/CofferView.h"
#include "events_and_quests/screens/scores/LevelProgressBar.h"
#include "events_and_quests/screens/scores/NestedActivityTab.h"
#include "events_and_quests/screens/scores/ScoreSourceDetail.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/MessageIds.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/WireDate.h"
#include "ui/TestWidget.h"
#include "ui/lists/ListScrollRect.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using enum ActivityStatus;

class ActivityWindowsTest : public ActivityScreen {
protected:
    /// The look of each in the template.
    static std::vector<std::string> Chests() {
        std::vector<std::string> looks;
        // The looks of a chest are its children, and the active one tells its state: "closed",
        // "waiting" or "taken". With one active look to a chest, the list has one name for each
        // chest.
        for (const auto* const chest : Window(UIName::NestedActivityUI).GetAllInChildren<CofferView>())
            for (const auto* const look : chest->GetTransform().Children())
                if (look->GetObject().IsActive()) looks.push_back(look->GetObject().Name());
        return looks;
    }
};

TEST_F(ActivityWindowsTest, ARowLeadsToTheWindowOfItsPhase) {
    Await(Race, PromotionUncheck);
    const auto tapRace = [this] {
        Windows().Show(UIName::ActivityUI);
        PlayFor(1);
        // The row is further down, so the list has to be scrolled before the tap can find it.
        Window(UIName::ActivityUI).GetInChildren<ListScrollRect>()->GoToListItem(4);
        PlayFor(0.3);
        Tap("Supply race");
    };
    tapRace();
    ASSERT_TRUE(IsShown(UIName::ActivityPremotionUI));
    // Opening the notice is what turns PromotionUncheck into PromotionCheck.
    EXPECT_EQ(Bind(Race)->Status(), PromotionCheck) << "it has been read";
    // Half a minute is added because the format cuts off the seconds. This rounds to the nearest
    // minute: 11:59:40 becomes 12:00:10 and reads 12:00, while 11:59:20 stays 11:59.
    const auto timeOf = [](int wireTime) {
        return Utility::Time::LocalTimeOf(wireTime).AddSeconds(30).ToString("MM/dd/yyyy HH:mm");
    };
    EXPECT_THAT(Texts(UIName::ActivityPremotionUI),
                Contains(Core::Format("From {0} to {1}", timeOf(Bind(Race)->Source()->joinPeriodStartTime),
                                      timeOf(Bind(Race)->Source()->joinPeriodEndTime))));
    Close(UIName::ActivityPremotionUI);
    Close(UIName::ActivityUI);
    Await(Race, InProgress);
    Windows().Show(UIName::ActivityUI);
    PlayFor(1);
    Earn(7400);
    // 7,400 and 12,600 make 20,000, which is the third level. The two below it have been reached
    // already.
    EXPECT_THAT(Texts(UIName::ActivityUI), Contains("12,600 points to the next level"));
    tapRace();
    ASSERT_TRUE(IsShown(UIName::ActivityDetailUI));
    EXPECT_THAT(Texts(UIName::ActivityDetailUI), Contains("7,400"));
    // The window is open now and has to take up the new sum of 8,000 by itself.
    Earn(600);
    EXPECT_THAT(Texts(UIName::ActivityDetailUI), Contains("8,000"));
    const auto reached = [] {
        std::vector<bool> marks;
        for (const auto* const level : Window(UIName::ActivityDetailUI).GetAllInChildren<ActivityScoreListItem>())
            marks.push_back(Engine::ObjectNamed(level->GetObject(), "ReceiveIcon").IsActive());
        return marks;
    };
    EXPECT_THAT(reached(), ElementsAre(true, true, false));
    server.Cut(OnServer());
    // Waits until the client has noticed, so that the points below are earned while it is away and
    // no notice of them can reach it.
    ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
    // Brings the 8,000 to exactly 20,000, the limit of the last level. The client can learn of it
    // only after the new connection.
    Standin::ReportDeed(OnServer(), Standin::Deed::Gather, 0, 12'000);
    AwaitConnection();
    PlayFor(1.5);
    EXPECT_EQ(TextOf(Named(UIName::ActivityDetailUI, "CurrentScore")), "20,000") << "the connection was lost meanwhile";
    EXPECT_THAT(reached(), ElementsAre(true, true, true)) << "at just as many points as the level takes";
    // Ending the activity has to close the window that shows it.
    End(Race);
    EXPECT_FALSE(IsShown(UIName::ActivityDetailUI));
}

TEST_F(ActivityWindowsTest, TheListKeepsItsPlaceBehindAFullWindow) {
    Windows().Show(UIName::ActivityUI);
    PlayFor(1);
    auto& list = *Window(UIName::ActivityUI).GetInChildren<ListScrollRect>();
    auto& scroll = *list.GetObject().GetInChildren<Engine::ScrollRect>();
    list.GoToListItem(4);
    PlayFor(0.3);
    const float place = scroll.NormalizedPosition(Engine::Axis::Vertical);
    // Makes sure that the list has really moved. Otherwise the last check would also hold for a
    // list that was never scrolled.
    EXPECT_LT(place, 0.9f);
    Windows().Show(UIName::StorageUI);
    PlayFor(1);
    Close(UIName::StorageUI);
    PlayFor(1);
    EXPECT_FLOAT_EQ(scroll.NormalizedPosition(Engine::Axis::Vertical), place);
}

TEST_F(ActivityWindowsTest, TheDetailsAreThoseOfTheActivityThatIsOpened) {
    Await(Contest, Preparing);
    // The race comes first because it has a reward button and the contest has none, so anything
    // left over from it would be seen in the second half.
    Open(UIName::ActivityDetailUI, Race);
    EXPECT_TRUE(Named(UIName::ActivityDetailUI, "RewardButton").IsActive());
    EXPECT_THAT(Texts(UIName::ActivityDetailUI), Contains("Take part from headquarters level 5 on."));
    Tap("War");
    EXPECT_THAT(Texts(UIName::ActivityDetailUI), Contains("Defeat an alien: 500 points\nSink a ship: 5 points"));
    // Built by hand to check the wording without a window: the score of 1000 and the value of 5
    // both have to turn up in the text.
    const auto source = std::make_shared<Wire::ClientScoreSource>();
    source->type = 102;
    source->scores = {1000};
    source->values = {5};
    ActivitySourceInfo sources;
    sources.Add(source);
    EXPECT_EQ(ScoreSourceDetail::GetDetailText(sources), "Speed up work: 1,000 points for 5 minutes");
    Close(UIName::ActivityDetailUI);
    Open(UIName::ActivityDetailUI, Contest);
    EXPECT_THAT(Texts(UIName::ActivityDetailUI), Contains("Battle for the lighthouse"));
    EXPECT_THAT(Texts(UIName::ActivityDetailUI), Contains("Join an alliance to take part."));
    EXPECT_FALSE(Named(UIName::ActivityDetailUI, "RewardButton").IsActive());
}

TEST_F(ActivityWindowsTest, AScoreThatGrowsByItselfGrowsSteadily) {
    Windows().Show(UIName::ActivityUI);
    PlayFor(1);
    const auto growing = std::make_shared<ActivityListInfo>(100, std::vector{100'000}, InProgress);
    // The score is given a start and then no more news, so whatever it gains comes from the row as
    // time passes.
    growing->ScoreInfo()->UpdateFakeScoreSetting(10, int(Utility::Time::WireTimeNow()));
    Window(UIName::ActivityUI).GetInChildren<ActivityListItem>()->SetData(growing);
    world.Skip(10, 0.05);
    // Anything from 180 to 220 will do, as the exact sum depends on how the frames fall.
    EXPECT_NEAR(growing->ScoreInfo()->Score(), 200, 20);
}

TEST_F(ActivityWindowsTest, AChestStaysUntilTheServerHasOpenedIt) {
    Await(Nested, InProgress);
    // Earned in the first phase. The 1,200 further down belong to the second, and each phase has
    // chests of its own.
    Earn(1500);
    Await(SecondPhase, InProgress);
    Earn(1200);
    Open(UIName::NestedActivityUI, Nested);
    EXPECT_THAT(Texts(UIName::NestedActivityUI), Contains("Harvest week (2/3)"));
    EXPECT_EQ(TextOf(Engine::ObjectNamed(Named(UIName::NestedActivityUI, "mainActivityView"), "rank")), "1");
    EXPECT_THAT(Chests(), ElementsAre("waiting", "closed", "closed"));
    std::vector<std::string> badges;
    // Collects the badges by the name of their object, in the order in which they stand in the
    // window.
    for (const auto* const place : Window(UIName::NestedActivityUI).GetAllInChildren<Engine::Transform>())
        if (place->GetObject().Name() == "hintGo") badges.push_back(TextOf(place->GetObject()));
    EXPECT_THAT(badges, ElementsAre("2", "1")) << "with the reward for the place in the phase that is over";
    const auto tapFirst = [this] {
        Window(UIName::NestedActivityUI).GetAllInChildren<CofferView>().front()->OnClick();
        PlayFor(2);
    };
    // The last chest is still closed, so a tap on it shows its contents and asks the server for
    // nothing.
    Window(UIName::NestedActivityUI).GetAllInChildren<CofferView>().back()->OnClick();
    PlayFor(0.5);
    EXPECT_TRUE(IsShown(UIName::ItemHintUI)) << "it tells what is in a chest that is closed";
    Close(UIName::ItemHintUI);
    // The fault strikes one request. The first tap is refused and must leave the chest waiting,
    // and the second gets its answer.
    server.Spoil(int(EMsgType::MSG_CL2GS_ACTIVITY_GET_REWARD_REQUEST), Standin::Fault::Refuse);
    tapFirst();
    EXPECT_THAT(Chests(), ElementsAre("waiting", "closed", "closed"));
    // Read after the refused tap, so the 20 gold come from the tap that succeeds.
    const auto gold = Get<PlayerSystem>().Gold().Value();
    tapFirst();
    EXPECT_THAT(Chests(), ElementsAre("taken", "closed", "closed"));
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(), gold + 20);
    // 1,200 and 4,000 make 5,200 points in this phase, enough for the second chest but not for the
    // third.
    Earn(4000);
    EXPECT_THAT(Chests(), ElementsAre("taken", "waiting", "closed"));

    Reconnect();
    // The phase now stands at 20,200, and the news arrive over a connection that the window was
    // not opened with.
    Earn(15'000);
    EXPECT_THAT(Chests(), ElementsAre("taken", "waiting", "waiting")) << "it follows the records of the new connection";

    Tap("Phase 1");
    EXPECT_THAT(Texts(UIName::NestedActivityUI), Contains("Phase 1 Harvest day"));
    // With its 1,500 points the first phase has one chest waiting, although the first chest of the
    // second phase has been taken.
    EXPECT_THAT(Chests(), ElementsAre("waiting", "closed", "closed"));

    Await(Nested, Finaliztion);
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::AnimatedRewardUI); })) << "for the player's place";
}

TEST_F(ActivityWindowsTest, TheRewardForAPlaceIsShownOnceTheServerHasGivenIt) {
    Await(Nested, InProgress);
    // Ten points are enough for a place, since nobody else is ahead.
    Earn(10);
    Await(Nested, Finaliztion);
    const int request = int(EMsgType::MSG_CL2GS_ACTIVITY_GET_RANK_REWARD_REQUEST);
    server.Spoil(request, Standin::Fault::Refuse);
    // Opening the window is what asks for the reward, so it is closed and opened again for each
    // case.
    Open(UIName::NestedActivityUI, Nested);
    EXPECT_FALSE(IsShown(UIName::AnimatedRewardUI)) << "the server has refused";
    Close(UIName::NestedActivityUI);

    server.Spoil(request, Standin::Fault::Late);
    // The answer is late but comes within the second that Open plays.
    Open(UIName::NestedActivityUI, Nested);
    ASSERT_TRUE(IsShown(UIName::AnimatedRewardUI));
    EXPECT_THAT(Texts(UIName::AnimatedRewardUI), Contains("You have reached place 1. Tap to open your reward."));
    Close(UIName::AnimatedRewardUI);
    Close(UIName::NestedActivityUI);
    // The reward has been given by now, so opening the window once more must not show it again.
    Open(UIName::NestedActivityUI, Nested);
    EXPECT_FALSE(IsShown(UIName::AnimatedRewardUI));
}

TEST_F(ActivityWindowsTest, TheNoticeGivesWayToThePhases) {
    Await(Nested, PromotionUncheck);
    Open(UIName::ActivityPremotionUI, Nested);
    // The notice stays open while the hours pass, and the change of phase has to replace it
    // without a tap.
    Await(Nested, Preparing);
    PlayFor(1);
    EXPECT_FALSE(IsShown(UIName::ActivityPremotionUI));
    EXPECT_TRUE(IsShown(UIName::NestedActivityUI));
}

TEST_F(ActivityWindowsTest, AnActivityThatHasClosedDoesNotComeBack) {
    Await(Nested, InProgress);
    Open(UIName::NestedActivityUI, Nested);
    Close(UIName::NestedActivityUI);
    // Promotion lies before the phase that was running, so this wait goes past the end and into
    // the next round.
    Await(Nested, PromotionUncheck);
    // Shown without a row, so the window has nothing but what it knew of the round that is over.
    // It has to step back to the HUD with a hint.
    Windows().Show(UIName::NestedActivityUI);
    PlayFor(1);
    EXPECT_FALSE(IsShown(UIName::NestedActivityUI));
    EXPECT_EQ(LastHint(), "This event is over.");
    EXPECT_TRUE(IsHudShown());
}

TEST_F(ActivityWindowsTest, WhoComesTooLateForTheDailyQuestsSeesThem) {
    // This holds from the start without any waiting. If the server's timetable were changed, the
    // test would stop here and not fail on the rows.
    ASSERT_EQ(Bind(Daily)->Status(), Finaliztion);
    Open(UIName::PeriodicActivityUI, Daily);
    EXPECT_EQ(Window(UIName::PeriodicActivityUI).GetAllInChildren<PeriodicListItem>().size(), 5);
}

TEST_F(ActivityWindowsTest, TheWayBackFromTheFirstDaysLeadsOverTheList) {
    Tap(UIName::MainUI, "Events");
    Tap("First days");
    ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::SevenDaysUI); }));
    // The first step back leads to the list and not to the HUD, as the window was opened from
    // there.
    PressBack();
    EXPECT_TRUE(IsShown(UIName::ActivityUI));
    PressBack();
    EXPECT_TRUE(IsHudShown());
}

TEST_F(ActivityWindowsTest, TheHudNamesWhatRunsInTurn) {
    Await(Daily, InProgress);
    ActivityInfos::Rows rows;
    Get<ActivitySystem>().GetActivityList(rows, Wire::EClientActivityStatus::eEXECUTION);
    std::vector<std::string> running;
    for (const auto& row : rows) running.push_back(Localization::LocalizationManager::GetTextValue(row->Name));
    // With a single activity the name would never change and there would be no order to check.
    ASSERT_GT(running.size(), 1);

    std::vector<std::string> named;
    // 300 frames of 0.3 seconds are 90 seconds, with a pause to settle every 3 seconds.
    for (int frame = 0; frame < 300; ++frame) {
        world.Step(0.3);
        if (frame % 10 == 0) Settle();  // or the client hangs up
        const std::string name = TextOf(Window(UIName::MainUI).GetInChildren<ActivityCircular>()->GetObject());
        // A name is kept when it differs from the last one, so the list holds the changes and not
        // the frames.
        if (named.empty() || named.back() != name) named.push_back(name);
    }
    // More names than running activities mean that the round has started over at least once.
    ASSERT_GT(named.size(), running.size()) << testing::PrintToString(named);
    // Compares each name with the one before it, beginning with the step from the second to the
    // third.
    for (std::size_t turn = 2; turn < named.size(); ++turn) {
        const auto before = std::ranges::find(running, named[turn - 1]) - running.begin();
        // The remainder leads from the last back to the first: with three running, place 2 is
        // followed by 3 % 3, which is place 0.
        EXPECT_EQ(named[turn], running[std::size_t(before + 1) % running.size()]) << testing::PrintToString(named);
    }
}

TEST_F(ActivityWindowsTest, TheHudCountsDownToZeroAndNoFurther) {
    // Twenty days go by at once at the server, so whatever the HUD was counting down to is long
    // past. The ten seconds that follow must not show the placeholder.
    server.Jump(std::chrono::days(20));
    for (int turn = 0; turn < 20; ++turn) {
        PlayFor(0.5);
        EXPECT_THAT(TextsOf(Window(UIName::MainUI).GetInChildren<ActivityCircular>()->GetObject()),
                    testing::Not(Contains("---")));
    }
}

TEST_F(ActivityWindowsTest, TheNewsGetTheSessionsKeyOnlyOverASecureConnection) {
    Windows().Show(UIName::ActivityUI);
    PlayFor(1);
    Tap("News");
    EXPECT_EQ(LastHint(), "There is no news yet.");
    // The insecure address comes first. The list of opened pages has exactly one entry at the end,
    // so that tap has opened nothing.
    for (const char* const scheme : {"http", "https"}) {
        // The configuration is JSON inside a JSON string, hence the escaped quotes. Format turns
        // doubled braces into single ones and fills in the scheme for {0}, so "{1}" stays in the
        // link to be filled in later.
        OrvSdk::OrvSdkCross::Instance()->OnConfigLoaded(
            Core::Format(R"({{"rawString": "{{\"PageLink\": {{\"eventStr\": \"{0}://news/{{1}}\"}}}}"}})", scheme));
        Window(UIName::ActivityUI).Get<ActivityUI>()->OnClickNews();
    }
    EXPECT_THAT(world.Service<Engine::Device>().openedPages, ElementsAre(testing::StartsWith("https://news/")));
}

TEST(LevelProgressBar, EachLevelHasAnEqualShareAndItsOwnMark) {
    Engine::UiWorld world;
    auto& bar = MakeWidget<LevelProgressBar>({}, R"({"name": "LevelLineItem", "components": {"RectTransform": {}}})");
    struct Case {
        int score;
        std::vector<int> levels;
        float fill;
    };
    // 150 is past the first level and 50 of the 200 points towards the second: 1 and 0.25 of three
    // shares. 700 is beyond the last level and fills the bar. 5 of 10 is half of the first of two
    // shares, 0.25. With levels of 0 both are reached at once, and no division by their width may
    // spoil the result.
    for (const Case& c : {Case{150, {100, 300, 600}, 1.25f / 3}, Case{700, {100, 300, 600}, 1},
                          Case{5, {10, 20}, 0.25f}, Case{0, {0, 0}, 1}}) {
        bar.Set({c.score, c.levels});
        EXPECT_TRUE(bar.GetObject().IsActive());
        EXPECT_FLOAT_EQ(Part<Engine::Image>(bar, "LevelFillImage").FillAmount(), c.fill);
        std::size_t marks = 0;
        for (const auto* const mark : bar.GetObject().GetAllInChildren<Engine::Transform>())
            marks += mark->GetObject().Name() == "LevelLineItem";
        // Marks stand between levels, so three levels have two and two have one. The same bar
        // serves all cases, and the marks of the case before have to go.
        EXPECT_EQ(marks, c.levels.size() - 1) << "none is left of an earlier activity";
    }
    // With no level or with six the bar hides itself. The parentheses make a vector of that many
    // tens, not one of two numbers.
    for (const std::size_t levels : {0, 6}) {
        bar.Set({0, std::vector(levels, 10)});
        EXPECT_FALSE(bar.GetObject().IsActive());
    }
}

}  // namespace

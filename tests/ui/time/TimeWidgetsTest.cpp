#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/UiWorld.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/TestTexts.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "ui/time/Countdown.h"
#include "ui/time/CountdownButton.h"
#include "ui/time/ServerTimeText.h"
#include "ui/time/TimeText.h"
#include "views/progress/Timer.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Utility::Time::TimeManager;
using Utility::Time::WireTimeStart;

constexpr std::int64_t Now = 100'000;  // in wire time

class TimeWidgetsTest : public testing::Test {
protected:
    TimeWidgetsTest() {
        TimeManager::Instance()->SetServerTime(WireTimeStart + Now, 0, false);
        world.Service<TimerSource>().isApplicationInitialized = true;
    }

    Countdown::EndFunc Count(int& calls) {
        return Countdown::EndFunc::Unowned([&calls] { ++calls; });
    }

    Engine::UiWorld world;
    Engine::Text& text = world.Make<Engine::Text>("text", {{0, 0}, {300, 50}});
};

TEST_F(TimeWidgetsTest, ACountdownEndsOnceAndMayBeginAgain) {
    auto& countdown = text.GetObject().Add<Countdown>();
    countdown.targetText = text.GetObject().Add<UITextHandler>();
    text.SetText("Ready");
    int ends = 0;
    countdown.SetEndTime(Now, Count(ends));
    world.Step();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(text.GetText(), "Ready");

    countdown.SetEndTime(Now + 90, Countdown::EndFunc(&countdown, [&] {
                             ++ends;
                             countdown.SetEndTime(Now + 95, Count(ends));
                         }));
    EXPECT_EQ(text.GetText(), "00:01:29") << "a frame has passed";
    EXPECT_FLOAT_EQ(text.GetRect().Width(), text.PreferredWidth());
    text.SetText("Other");
    world.Step();
    EXPECT_EQ(text.GetText(), "Other") << "written once a second";
    world.Skip(89);
    EXPECT_EQ(ends, 1);
    world.Skip(2);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(text.GetText(), "00:00:03");
    world.Skip(10);
    EXPECT_EQ(ends, 3);
    EXPECT_EQ(text.GetText(), "00:00:00");
    EXPECT_FALSE(countdown.IsEnabled());

    countdown.SetEndTime(Now + 1000, Count(ends));
    countdown.SetEndTime(Now, {});
    text.SetText("Ready");
    world.Skip(3);
    EXPECT_EQ(text.GetText(), "Ready") << "the old end does not count any more";
}

TEST_F(TimeWidgetsTest, ABuffCountsDownBelowItsName) {
    Localization::AddTexts({{"Buff_1", "Shield"}});
    auto& sdfText = world.Make<Engine::SdfText>("buff", {{0, 0}, {10, 10}});
    auto& countdown = sdfText.GetObject().Add<BuffCountdown>();
    countdown.Text = sdfText;
    countdown.prefixText = "{Buff_1}";
    countdown.SetEndTime(Now + 2 * 86400 + 3);
    EXPECT_EQ(sdfText.GetText(), "Shield\n2d 00:00:03");
    EXPECT_FLOAT_EQ(sdfText.GetRect().Height(), sdfText.PreferredHeight());
}

TEST_F(TimeWidgetsTest, AButtonShowsTheTimeThatIsLeft) {
    auto& button = text.GetObject().Add<CountdownButton>();
    button.CountdownTime = text;
    button.Set(Now + 1000);
    button.Set(Now + 90);
    EXPECT_EQ(text.GetText(), "00:01:30");
    text.SetText("");
    world.Skip(0.4);
    EXPECT_EQ(text.GetText(), "");
    world.Skip(0.2);
    EXPECT_EQ(text.GetText(), "00:01:30");
    world.Skip(100);
    EXPECT_EQ(text.GetText(), "---");
}

TEST_F(TimeWidgetsTest, SecondsShowInTheChosenFormat) {
    using enum TimeText::TimeFormate;
    auto& time = text.GetObject().Add<TimeText>();
    constexpr std::int64_t long_ = 86400 + 3600 + 60 + 1, moment = 1551949507;
    struct Case {
        TimeText::TimeFormate format;
        std::int64_t seconds;
        const char* shown;
    };
    for (const Case& sample : {Case{D_H_M_S, long_, "1d 01:01:01"},
                               {hCmCs, 3725, "01:02:05"},
                               {DorH_M_S, long_, "1d"},
                               {DorH_M_S, 3725, "01:02:05"},
                               {YsMsD, moment, "2019/3/7"},
                               {m_w_d_h_m, moment + 1, "03/07 09:05"},
                               {YsMsD, -1, "---"}}) {
        time.formate = sample.format;
        time.SetSeconds(sample.seconds);
        EXPECT_EQ(text.GetText(), sample.shown);
        text.SetText("kept");
        time.SetSeconds(sample.seconds);
        EXPECT_EQ(text.GetText(), "kept");
    }
    time.formate = TimeText::TimeFormate(9);
    EXPECT_THROW(time.SetSeconds(5), std::out_of_range);
}

TEST_F(TimeWidgetsTest, TheServersClockTicksOnceASecond) {
    Localization::AddTexts({{"MainUI_UTC", "UTC"}});
    std::vector<std::string> shown;
    auto& clock = text.GetObject().Add<ServerTimeText>();
    clock.SetServerTimeEvent.Add(&clock, [&](const std::string& time) { shown.push_back(time); });
    world.Skip(2.1);
    EXPECT_THAT(shown, ElementsAre("UTC <mspace=2.75em>2017-1-2 03:46:40</mspace>",
                                   "UTC <mspace=2.75em>2017-1-2 03:46:41</mspace>",
                                   "UTC <mspace=2.75em>2017-1-2 03:46:42</mspace>"));
}

TEST_F(TimeWidgetsTest, ATimerFollowsAJobToItsEnd) {
    const auto job =
        std::make_shared<ScheduleInfoBind>(1, BaseSchedule(WireTimeStart + Now - 8, 10), EScheduleType::eResearch);
    std::vector<std::tuple<bool, std::int64_t, float>> told;
    Timer timer;
    timer.onCountDown = Timer::dOnCountdown::Unowned(
        [&](bool isOver, std::int64_t remaining, float rate) { told.emplace_back(isOver, remaining, rate); });
    EXPECT_TRUE(timer.MoveNext());
    timer.Initialize(job);
    told.clear();
    while (!timer.MoveNext()) world.Step(0.25);
    EXPECT_THAT(told, ElementsAre(std::tuple(false, 1, 0.9f), std::tuple(true, 0, 1.0f)));
}

TEST_F(TimeWidgetsTest, AJobCountsWhatWasCutFromIt) {
    BaseSchedule job(WireTimeStart + Now - 100, 1000, 50, 300, 100);
    EXPECT_EQ(job.RemainingTime(), 550);
    EXPECT_FLOAT_EQ(job.PassedTimeFinalPercantage(), 250 / 800.0f);
    const BaseSchedule later(WireTimeStart + Now + 100, 1000);
    EXPECT_EQ(later.RemainingTime(), 1000);
    EXPECT_EQ(BaseSchedule(WireTimeStart, 0).PassedTimeFinalPercantage(), 1);
}

}  // namespace

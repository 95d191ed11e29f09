/*
 * Checks the widgets and schedules that turn server time into countdowns, ages, dates and
 * progress. The fixture sets the world's clock and the server's time to the same moment; tests
 * then let frames pass or move the clock in one jump and compare the text shown. Times handed to
 * the widgets count from WireTimeStart, while schedules and the time manager take seconds that
 * already include it. The widgets treat fractions of a second differently, which explains results
 * that lie one second apart.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/TimeZone.h"
#include "engine/ui/UiWorld.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/TestTexts.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "services/time/WireTime.h"
#include "ui/time/Countdown.h"
#include "ui/time/CountdownButton.h"
#include "ui/time/HistoryTime.h"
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
        world.GetClock().SetToday(Engine::Clock::Date(std::chrono::seconds(WireTimeStart + Now)));
        TimeManager::Instance()->SetServerTime(WireTimeStart + Now, 0, false);
        world.Service<TimerSource>().isApplicationInitialized = true;
    }

    Countdown::EndFunc Count(int& calls) {
        // The callback refers to the caller's counter, which therefore has to live until the
        // countdown has ended or been given another end.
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
    // This end is already reached, so the callback comes with the next frame and the text is never
    // overwritten.
    countdown.SetEndTime(Now, Count(ends));
    world.Step();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(text.GetText(), "Ready");

    // The end callback starts the next countdown itself. The component must not switch itself off
    // afterwards, or the second end would never come.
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
    // A little over 91 s have passed, so just under 4 s remain of the 95, and the fraction is
    // dropped.
    EXPECT_EQ(text.GetText(), "00:00:03");
    world.Skip(10);
    EXPECT_EQ(ends, 3);
    EXPECT_EQ(text.GetText(), "00:00:00");
    EXPECT_FALSE(countdown.IsEnabled());

    countdown.SetEndTime(Now + 1000, Count(ends));
    // A new end replaces both the time and the callback of the one before, and an empty callback
    // is allowed.
    countdown.SetEndTime(Now, {});
    text.SetText("Ready");
    world.Skip(3);
    EXPECT_EQ(text.GetText(), "Ready") << "the old end does not count any more";
}

TEST_F(TimeWidgetsTest, NothingJumpsWhenTheClocksAreChanged) {
    // This zone has summer time, so local clock times jump at the moments tried below. Lengths
    // worked out from local time would be off by an hour.
    const TimeZone zone(TimeZone::CentralEurope);
    Localization::AddTexts({{"UI_mail_Time1", "{0} min"}, {"UI_mail_Time2", "{0} h"}});
    auto& countdown = text.GetObject().Add<Countdown>();
    countdown.targetText = text.GetObject().Add<UITextHandler>();
    auto& button = world.Make<Engine::Text>("button", {{0, 0}, {300, 50}}).GetObject().Add<CountdownButton>();
    button.CountdownTime = button.Get<Engine::Text>();
    const auto& age = world.Make<Engine::Text>("age", {{0, 0}, {300, 50}});
    struct Case {
        std::int64_t length;
        const char *atStart, *age;
    };
    for (const auto now : TimeZone::MomentsAroundChanges)
        for (const Case& c : {Case{50 * 60, "00:50:00", "49 min"},
                              {23 * 3600, "23:00:00", "22 h"},
                              {5 * 86400, "5d 00:00:00", nullptr}}) {
            SCOPED_TRACE(testing::Message() << now.time_since_epoch().count() << ' ' << c.atStart);
            // Whole seconds only, so that the clock's fraction does not blur the 30.5 s used
            // below.
            const std::int64_t start = std::chrono::floor<std::chrono::seconds>(now).time_since_epoch().count();
            const std::int64_t end = start + c.length - WireTimeStart;
            world.GetClock().SetToday(now);
            TimeManager::Instance()->SetServerTime(start, 0, false);
            const Core::DateTime written = Utility::Time::ServerTimeOf(start - WireTimeStart);
            const BaseSchedule job(start, c.length);
            int ends = 0;
            countdown.SetEndTime(end, Count(ends));
            button.Set(end);
            HistoryTime::Show(age, written);
            EXPECT_EQ(text.GetText(), c.atStart);
            EXPECT_EQ(button.CountdownTime->GetText(), c.atStart);

            // Leaves 30.5 s. The countdown drops the fraction and shows 30, while the schedule
            // still reports 31. For the 50 minutes, 49 min 29.5 s have passed, which gives "49
            // min".
            world.GetClock().Advance(std::chrono::milliseconds(c.length * 1000 - 30'500));
            world.Step();
            EXPECT_EQ(text.GetText(), "00:00:30");
            EXPECT_EQ(job.RemainingTime(), 31);
            if (c.age) {
                EXPECT_EQ(age.GetText(), c.age);
            }
            EXPECT_EQ(ends, 0);
            // Goes half a second past the end, so the callback has run before its counter goes out
            // of scope.
            world.GetClock().Advance(std::chrono::seconds(31));
            world.Step();
            EXPECT_EQ(ends, 1);
        }
}

TEST_F(TimeWidgetsTest, ABuffCountsDownBelowItsName) {
    Localization::AddTexts({{"Buff_1", "Shield"}});
    auto& sdfText = world.Make<Engine::SdfText>("buff", {{0, 0}, {10, 10}});
    auto& countdown = sdfText.GetObject().Add<BuffCountdown>();
    countdown.Text = sdfText;
    countdown.prefixText = "{Buff_1}";
    countdown.SetEndTime(Now + 2 * 86400 + 3);
    // The prefix is a key in braces and is translated before the time is put on the line below it.
    // The text is there at once, without a frame in between.
    EXPECT_EQ(sdfText.GetText(), "Shield\n2d 00:00:03");
    EXPECT_FLOAT_EQ(sdfText.GetRect().Height(), sdfText.PreferredHeight());
}

TEST_F(TimeWidgetsTest, AButtonShowsTheTimeThatIsLeft) {
    auto& button = text.GetObject().Add<CountdownButton>();
    button.CountdownTime = text;
    button.Set(Now + 1000);
    // Replaces the 1000 s set just before.
    button.Set(Now + 90);
    EXPECT_EQ(text.GetText(), "00:01:30");
    text.SetText("");
    // The button rewrites its text about twice a second: not yet after 0.4 s, but by 0.6 s.
    world.Skip(0.4);
    EXPECT_EQ(text.GetText(), "");
    world.Skip(0.2);
    // Less than 90 s are left, yet 00:01:30 is shown: unlike the countdown above, the button
    // counts a started second as a whole one.
    EXPECT_EQ(text.GetText(), "00:01:30");
    world.Skip(100);
    EXPECT_EQ(text.GetText(), "---");
}

TEST_F(TimeWidgetsTest, SecondsShowInTheChosenFormat) {
    // In this notation the sign is reversed, so "TST-8" is eight hours ahead of UTC. Five seconds
    // after midnight UTC therefore shows as 08:00.
    const TimeZone zone("TST-8");
    using enum TimeText::TimeFormate;
    auto& time = text.GetObject().Add<TimeText>();
    constexpr std::int64_t long_ = 86400 + 3600 + 60 + 1, moment = 1551949507;
    struct Case {
        TimeText::TimeFormate format;
        std::int64_t seconds;
        const char* shown;
    };
    // The first value is 86400 + 3600 + 60 + 1 = 90061 s. DorH_M_S shows only the days once there
    // is a full one, and the clock form below that.
    for (const Case& sample : {Case{D_H_M_S, long_, "1d 01:01:01"},
                               {hCmCs, 3725, "01:02:05"},
                               {DorH_M_S, long_, "1d"},
                               {DorH_M_S, 3725, "01:02:05"},
                               {YsMsD, moment, "2019/3/7"},
                               {m_w_d_h_m, WireTimeStart + 5, "01/01 08:00"},
                               {YsMsD, -1, "---"}}) {
        time.formate = sample.format;
        time.SetSeconds(sample.seconds);
        EXPECT_EQ(text.GetText(), sample.shown);
        text.SetText("kept");
        // The same value again writes nothing. Neighbouring samples therefore have different
        // seconds, or the new format would not show.
        time.SetSeconds(sample.seconds);
        EXPECT_EQ(text.GetText(), "kept");
    }
    time.formate = TimeText::TimeFormate(9);
    // The value differs from the last one, -1, so the call gets as far as the unknown format.
    EXPECT_THROW(time.SetSeconds(5), std::out_of_range);
}

TEST_F(TimeWidgetsTest, TheServersClockTicksOnceASecond) {
    Localization::AddTexts({{"MainUI_UTC", "UTC"}});
    std::vector<std::string> shown;
    auto& clock = text.GetObject().Add<ServerTimeText>();
    clock.SetServerTimeEvent.Add(&clock, [&](const std::string& time) { shown.push_back(time); });
    // Three reports in 2.1 s: one at the start and one for each full second. 100,000 s are 1 day,
    // 3 h, 46 min and 40 s, which gives the first time shown.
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
    // A timer without a job counts as finished.
    EXPECT_TRUE(timer.MoveNext());
    timer.Initialize(job);
    // Drops whatever was reported during initialisation, so that only the countdown itself is
    // compared.
    told.clear();
    while (!timer.MoveNext()) world.Step(0.25);
    // Quarter-second steps give one report for each change of the whole second: 1 s left of 10 is
    // a rate of 0.9, and the end comes as 0 and 1.
    EXPECT_THAT(told, ElementsAre(std::tuple(false, 1, 0.9f), std::tuple(true, 0, 1.0f)));
}

TEST_F(TimeWidgetsTest, AJobCountsWhatWasCutFromIt) {
    BaseSchedule job(WireTimeStart + Now - 100, 1000, 50, 300, 100);
    EXPECT_EQ(job.RemainingTime(), 550);
    // Time passed and time left add up to the shortened length: 250 + 550 = 800, not 1000.
    EXPECT_FLOAT_EQ(job.PassedTimeFinalPercantage(), 250 / 800.0f);
    const BaseSchedule later(WireTimeStart + Now + 100, 1000);
    // Before its start a job has its full length left, not 1100 with the wait added.
    EXPECT_EQ(later.RemainingTime(), 1000);
    // A job without length counts as complete, which avoids a division by zero.
    EXPECT_EQ(BaseSchedule(WireTimeStart, 0).PassedTimeFinalPercantage(), 1);
}

}  // namespace

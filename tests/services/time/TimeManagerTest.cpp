/*
 * Checks the clocks and timers of the TimeManager. A time given by SetServerTime goes on with the
 * device's clock, and the conversions, the day change and the reset hours are all derived from it;
 * before the first such call they report an error. The timers run on game time and are called
 * during frames. The tests move the clock with Advance, which runs no frame, or with Skip and
 * Step, which do.
 */
#include "services/time/TimeManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/TimeZone.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/TimeEvents.h"
#include "events/component/BaseComponent.h"
#include "events/properties/PropertyManager.h"

namespace Utility::Time {
namespace {

using namespace std::chrono_literals;
using Core::DateTime;
using Core::TimeSpan;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class TimeManagerTest : public testing::Test {
protected:
    // A fixed day makes the expected dates below independent of the real one; the last of February
    // also puts a change of month between the device and the server.
    TimeManagerTest() { world.GetClock().SetToday(std::chrono::sys_days(2020y / 2 / 29) + 12h); }

    /// The server's clock shows this; its zone is eight hours east of UTC.
    void SetServerClock(const DateTime& dateTime) { time.SetServerTime(TimeManager::ToTimet(dateTime), 8, false); }

    Engine::TestWorld world;
    TimeManager& time = *TimeManager::Instance();
};

TEST_F(TimeManagerTest, TheServersClocksGoOnWithTheDevice) {
    // The last argument says that the number is in milliseconds; with false it is in seconds. The
    // number already includes the zone of eight hours, which is why the UTC time is smaller by 8h.
    time.SetServerTime(1'500'000'000'250, 8, true);
    EXPECT_EQ(time.ServerTime(), 1'500'000'000'250ms);
    EXPECT_EQ(time.ServerTimeUTC(), 1'500'000'000'250ms - 8h);
    world.GetClock().Advance(90s);
    const DateTime now = DateTime::FromUnixSeconds(1'500'000'090) + 250ms;
    EXPECT_EQ(time.ServerDateTime(), now);
    EXPECT_EQ(time.ServerDateTimeUTC(), now - 8h);
    EXPECT_EQ(time.ServerDateTimeToLocal(), DateTime::Now());

    // The server's clock stands at ...090.25 after the 90 seconds, so ...100 lies 9.75 seconds
    // ahead.
    EXPECT_EQ(time.ToLocalTime(1'500'000'100), DateTime::Now() + 9750ms);
    EXPECT_EQ(time.ToLocalTime(TimeSpan(1'500'000'100s)), DateTime::Now() + 9750ms);
    EXPECT_EQ(time.ToServerTime(DateTime::Now()), 1'500'000'090);
    // 90.25 + 0.749 is 90.999 and still counts as second 90; one more millisecond reaches 91.
    EXPECT_EQ(time.ToServerTime(DateTime::Now() + 749ms), 1'500'000'090) << "fractions are dropped";
    EXPECT_EQ(time.ToServerTime(DateTime::Now() + 750ms), 1'500'000'091);
}

TEST_F(TimeManagerTest, TheServersTimeIsCorrectedByTheWayOfTheAnswer) {
    struct Case {
        TimeSpan latency, route, expected;
    };
    // 160 ms is the route of 260 less half the latency of 200. The same sum would give 700 for the
    // last case, but only 200 is expected: a slow answer isn't corrected in full. The route and
    // the latency are set before the server's time.
    for (const Case& c : {Case{0ms, 0ms, 0ms}, Case{200ms, 260ms, 160ms}, Case{1200ms, 1300ms, 200ms}}) {
        time.SetMessageRouteTime(c.route);
        time.SetNetworkLatency(c.latency);
        time.SetServerTime(1000, 0, false);
        EXPECT_EQ(time.GetServerSyncTime(), c.expected);
        EXPECT_EQ(time.ServerTime(), 1000s + c.expected.Duration());
        // The variants without sync leave the correction out and show the bare 1000.
        EXPECT_EQ(time.ServerDateTimeWithoutSync(), DateTime::FromUnixSeconds(1000));
        EXPECT_EQ(time.ToServerTimeWithoutSync(DateTime::Now()), 1000);
    }
}

TEST_F(TimeManagerTest, AnImpossibleTimeOfTheServerIsRefused) {
    // A valid time first, so that the end of the test can show that a refused one leaves it as it
    // was.
    time.SetServerTime(1000, 0, false);
    for (const std::int64_t broken :
         {std::numeric_limits<std::int64_t>::max(), std::numeric_limits<std::int64_t>::min()})
        EXPECT_THROW(time.SetServerTime(broken, 0, true), std::out_of_range);
    // Here the time is fine and the offset of the zone is what goes out of range.
    EXPECT_THROW(time.SetServerTime(2000, std::numeric_limits<std::int32_t>::max(), false), std::out_of_range);
    EXPECT_EQ(time.ServerDateTime(), DateTime::FromUnixSeconds(1000));
}

TEST_F(TimeManagerTest, UnixSecondsAreCutTowardsTheEpoch) {
    EXPECT_EQ(TimeManager::ToTimet(DateTime(1970, 1, 1, 0, 0, 1)), 1);
    // Half a second before the epoch gives 0 and not -1, as the fraction is cut and not rounded
    // down.
    EXPECT_EQ(TimeManager::ToTimet(DateTime(1970, 1, 1) - 500ms), 0);
    EXPECT_EQ(TimeManager::ToDateTime(std::int64_t(-86400)), DateTime(1969, 12, 31));
    EXPECT_EQ(TimeManager::ToTimetUTC(DateTime::Now()), DateTime::UtcNow().UnixSeconds());
}

TEST_F(TimeManagerTest, BeforeTheFirstAnswerTheServersTimeIsAnError) {
    const DateTime never;
    // The smallest number marks an unknown time wherever seconds are returned; dates use the
    // default DateTime for the same purpose.
    const auto neverSeconds = std::numeric_limits<std::int64_t>::min();
    EXPECT_EQ(time.ServerDateTime(), never);
    EXPECT_EQ(time.ServerDateTimeUTC(), never);
    EXPECT_EQ(time.ServerDateTimeToLocal(), never);
    EXPECT_EQ(time.ToLocalTime(std::int64_t(1)), never);
    EXPECT_EQ(time.ToLocalTime(TimeSpan(1s)), never);
    EXPECT_EQ(time.ToServerTime(DateTime::Now()), neverSeconds);
    EXPECT_EQ(time.ToServerTimeWithoutSync(DateTime::Now()), neverSeconds);
    EXPECT_EQ(time.GetResetTime(), 24h);
    // One complaint for each of the eight calls above. GetResetTime also complains, but returns a
    // full day instead of a marker.
    EXPECT_EQ(world.complaints.size(), 8u);
    EXPECT_THAT(world.complaints, Each(HasSubstr("you should set server time FIRST!!!")));
    world.complaints.clear();
    // The login time is separate from the server's time and has its own message, so the list is
    // cleared before this call.
    EXPECT_EQ(time.LoginPassTime(), TimeSpan(neverSeconds));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("you should set login time FIRST!!!")));
}

TEST_F(TimeManagerTest, ANewDayOfTheServerIsToldOnce) {
    int days = 0;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<PassDayEvent>([&] { ++days; });
    SetServerClock(DateTime(2020, 3, 1, 7, 59, 50));  // ten seconds before midnight in UTC
    time.SetLoginTime();
    // Frames have to run here, since the day change is noticed during them. After 9 seconds UTC
    // midnight is still one second away.
    world.Skip(9);
    EXPECT_EQ(days, 0);
    EXPECT_GT(time.LoginPassTime(), 8s);
    world.Skip(5);
    EXPECT_EQ(days, 1);
    // The login was 14 seconds ago, so the new day has started this count again: only about 4
    // seconds have passed since midnight.
    EXPECT_LT(time.LoginPassTime(), 5s);

    SetServerClock(DateTime(2020, 3, 2, 7, 59, 50));
    // Midnight passes without a frame. The next answer already carries the new day, so the
    // following frames find no change and raise no event for it.
    world.GetClock().Advance(20s);
    SetServerClock(DateTime(2020, 3, 2, 8, 0, 10));
    world.Skip(5);
    EXPECT_EQ(days, 1) << "the answer of the server told the day already";
}

TEST_F(TimeManagerTest, HoursOfTheServerAreFoundOnOtherClocks) {
    // Puts the device on UTC as long as this object lives, so the dates below don't depend on the
    // machine that runs the test.
    const TimeZone zone("UTC0");
    SetServerClock(DateTime(2020, 3, 1, 23, 59, 30));
    EXPECT_EQ(time.GetResetTime(), 30s);
    SetServerClock(DateTime(2020, 3, 1));
    // Exactly at midnight the next reset is a whole day away, not zero.
    EXPECT_EQ(time.GetResetTime(), 24h);
    // The device shows noon on the 29th of February, the server midnight.
    EXPECT_EQ(time.ResetTime(5), DateTime(2020, 2, 29, 17));

    struct Case {
        DateTime now, expected;
    };
    // Five o'clock on the server is 21:00 UTC of the day before. At 4:00 and at exactly 5:00 the
    // answer is the coming or present five o'clock of March 1st, thus February 29th, 21:00; one
    // second later it is that of March 2nd.
    for (const Case& c : {Case{DateTime(2020, 3, 1, 4), DateTime(2020, 2, 29, 21)},
                          Case{DateTime(2020, 3, 1, 5), DateTime(2020, 2, 29, 21)},
                          Case{DateTime(2020, 3, 1, 5, 0, 1), DateTime(2020, 3, 1, 21)}}) {
        SetServerClock(c.now);
        EXPECT_EQ(time.ExchangeTimeUTC(5), c.expected) << c.now.ToString();
    }
}

TEST_F(TimeManagerTest, TimeInTheBackgroundDoesNotCount) {
    const float start = time.OperationTimeInForeground();
    // Two rounds of different length show that pauses don't add up: 15 seconds are left out and
    // the two seconds between them count.
    for (const auto pause : {10s, 5s}) {
        world.SetPaused(true);
        world.GetClock().Advance(pause);
        world.SetPaused(false);
        world.GetClock().Advance(1s);
    }
    EXPECT_FLOAT_EQ(time.OperationTimeInForeground() - start, 2);
}

TEST_F(TimeManagerTest, TheDatesCanBeWatchedByName) {
    using CommonUtility::EventSystem::PropertyManager;
    using PropertyObserve::PropertyKey;
    // The property is looked up anew for each value, as it may be gone; an absent one reads as the
    // default DateTime.
    const auto valueOf = [](PropertyKey key) {
        const auto property = PropertyManager::Instance().GetProperty<DateTime>(key);
        return property ? property->Value() : DateTime();
    };
    world.Skip(60);
    EXPECT_LT(DateTime::Now() - valueOf(PropertyKey::LocalDateTime), 200ms);
    time.SetServerBuildTime(1'483'228'800);
    EXPECT_EQ(valueOf(PropertyKey::ServerBuildTime), DateTime(2017, 1, 1));

    // The manager withdraws its properties when it ends, so nobody goes on watching a date that no
    // longer moves.
    time.GetObject().DestroyNow();
    world.Skip(1);
    EXPECT_FALSE(PropertyManager::Instance().GetProperty<DateTime>(PropertyKey::LocalDateTime));
}

class SchedulerTest : public TimeManagerTest {
protected:
    /// A frame that lasts this long in the game.
    void Frame(float seconds) {
        // The factor is a power of two, so dividing the step by it here and multiplying again in
        // the world is exact for ordinary lengths.
        world.SetTimeScale(128);  // for long frames without rounding
        world.Step(seconds / 128);
    }
    std::int32_t Schedule(float interval, std::function<void(std::int32_t, float)> callback, bool once = false) {
        return time.Schedule(interval, ITimers::Callback::Unowned(std::move(callback)), once);
    }
};

TEST_F(SchedulerTest, ATimerIsCalledAtMostOnceAFrame) {
    struct Case {
        std::vector<float> frames;
        std::vector<float> expected;  ///< what the timer is told in each frame; 0 for no call
    };
    // The interval is 1. A call is told the time gathered so far, and what exceeds the interval is
    // kept for the next one: 1.2 leaves 0.2, and two more frames of 0.4 make 1.0. A frame of 3.5
    // brings one call, not three, and leaves 0.5. A frame of exactly 2 leaves a whole interval, so
    // the next frame calls again with 1.125.
    for (const Case& c :
         {Case{{0.4f, 0.4f, 0.4f, 0.4f, 0.4f}, {0, 0, 1.2f, 0, 1.0f}}, Case{{3.5f, 0.25f, 0.5f}, {3.5f, 0, 1.25f}},
          Case{{1.5f, 0.25f, 0.5f}, {1.5f, 0, 1.25f}}, Case{{2, 0.125f}, {2, 1.125f}}}) {
        float told = 0;
        const std::int32_t key = Schedule(1, [&](std::int32_t, float elapsed) { told = elapsed; });
        std::vector<float> calls;
        for (const float frame : c.frames) {
            told = 0;
            Frame(frame);
            calls.push_back(told);
        }
        EXPECT_THAT(calls, testing::Pointwise(testing::FloatNear(0.001f), c.expected));
        // Ends the timer before the next case, whose frames would otherwise call it too.
        time.Unschedule(key);
    }
}

TEST_F(SchedulerTest, NamesAreTakenUntilTheTimerEnds) {
    const auto nothing = ITimers::Callback::Unowned([](std::int32_t, float) {});
    const std::int32_t first = time.Schedule("radar", 1, nothing, false);
    EXPECT_EQ(time.Schedule("radar", 1, nothing, false), -1);
    EXPECT_EQ(time.Unschedule("radar"), first);
    EXPECT_EQ(time.Unschedule("radar"), -1);
    // The refused attempt above used up no key, so the next one follows directly on the first.
    EXPECT_EQ(time.Schedule("radar", 0, nothing, true), first + 1) << "keys are never used again";
    Frame(0.1f);
    EXPECT_EQ(time.Unschedule("radar"), -1) << "one that is called once ends by itself";
}

TEST_F(SchedulerTest, CallbacksMayEndAndStartTimers) {
    std::string calls;
    std::int32_t second = 0;
    Schedule(
        0,
        [&](std::int32_t key, float) {
            calls += 'a';
            time.Unschedule(key);
            // The second timer is due in this same frame but comes later, so ending it here must
            // keep its 'b' from appearing.
            time.Unschedule(second);
            Schedule(
                1, [&](std::int32_t, float) { calls += 'd'; }, true);
        },
        true);
    second = Schedule(0, [&](std::int32_t, float) { calls += 'b'; });
    const std::int32_t third = Schedule(0.5f, [&](std::int32_t, float) { calls += 'c'; });
    Frame(0.6f);
    EXPECT_EQ(calls, "ac") << "the end of the second timer takes no time from the third";
    time.Unschedule(third);
    // The timer for 'd' has an interval of 1 but is called after this frame of 0.6: the frame in
    // which it was scheduled counts as well, 1.2 in all. It is called once, so the long frame
    // below adds nothing.
    Frame(0.6f);
    EXPECT_EQ(calls, "acd");
    Frame(2);
    EXPECT_EQ(calls, "acd");
}

TEST_F(SchedulerTest, ABrokenTimerKeepsNobodyElseFromBeingCalled) {
    int calls = 0;
    Schedule(0, [](std::int32_t, float) { throw std::runtime_error("out of coal"); });
    Schedule(0, [&](std::int32_t, float) { ++calls; });
    Frame(0.1f);
    EXPECT_EQ(calls, 1);
    // The exception is caught for each timer and reported through the engine, and the frame goes
    // on with the next timer.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("out of coal")));
}

TEST_F(SchedulerTest, ATimerEndsWithItsOwner) {
    auto& owner = Engine::SceneObject::Create("owner");
    const auto callback = ITimers::Callback(&owner, [](std::int32_t, float) {});
    time.Schedule("watch", 0.1f, callback, false);
    Frame(1);
    // The name is still taken, although the timer has been called meanwhile: a repeating timer
    // keeps it while its owner lives.
    EXPECT_EQ(time.Schedule("watch", 0.1f, callback, false), -1);
    owner.DestroyNow();
    Frame(1);
    // A key above 0 shows that the name became free with the end of the owner, without any call of
    // Unschedule.
    EXPECT_GT(time.Schedule("watch", 0.1f, callback, false), 0);
    EXPECT_THAT(world.complaints, IsEmpty());
}

class Watch : public BaseComponent {
public:
    void OnStart() override { Schedule(1, &Watch::Call); }
    void Call() { ++calls; }
    int calls = 0;
};
ENGINE_COMPONENT(Watch);

TEST_F(SchedulerTest, ComponentsUseTheseTimers) {
    // Set before the component starts, since its Schedule goes through this source of timers.
    Engine::Service<TimerSource>().isApplicationInitialized = true;
    const auto& watch = Engine::SceneObject::Create("watch").Add<Watch>();
    Frame(0.1f);
    Frame(1);
    EXPECT_EQ(watch.calls, 1);
}

}  // namespace
}  // namespace Utility::Time

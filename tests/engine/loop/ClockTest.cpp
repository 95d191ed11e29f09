/*
 * Checks that a stepped clock moves only when it is told to, and that setting the date leaves the
 * elapsed time as it was.
 */
#include "engine/loop/Clock.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

using namespace std::chrono_literals;

TEST(Clock, SteppedClockStandsStillUntilItIsMoved) {
    Clock clock(Clock::Mode::Stepped);
    const auto today = clock.Today();
    clock.Advance(90s);
    EXPECT_EQ(clock.SinceStart(), 90s);
    EXPECT_EQ(clock.Today() - today, 90s);
}

TEST(Clock, ChangingTheDateLeavesElapsedTimeAlone) {
    Clock clock(Clock::Mode::Stepped);
    clock.Advance(5s);
    const Clock::Date newYear = std::chrono::sys_days(std::chrono::January / 1 / 2020);
    clock.SetToday(newYear);
    clock.Advance(2s);
    // Elapsed time adds 5 s and 2 s across the change; the new date counts only the 2 s after it.
    EXPECT_EQ(clock.Today(), newYear + 2s);
    EXPECT_EQ(clock.SinceStart(), 7s);
}

}  // namespace
}  // namespace Engine

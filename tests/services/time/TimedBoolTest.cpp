/*
 * Checks a flag that turns true once its deadline has passed, with the clock moved by hand.
 */
#include "services/time/TimedBool.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Utility {
namespace {

using namespace std::chrono_literals;

TEST(TimedBoolTest, ItIsTrueFromItsDeadlineOn) {
    Engine::TestWorld world;
    TimedBool isOver;
    EXPECT_TRUE(isOver);
    isOver.Begin(2);
    EXPECT_FALSE(isOver);
    world.GetClock().Advance(1500ms);
    EXPECT_EQ(isOver.DurationUntilTrue(), 0.5);
    world.GetClock().Advance(1s);
    EXPECT_TRUE(isOver);
    EXPECT_EQ(isOver.DurationUntilTrue(), 0);

    isOver.Continue();
    // The first deadline was at 2 and the clock shows 2.5, so the next deadline is at 4. Restart
    // counts from now instead and gives the full 2.
    EXPECT_EQ(isOver.DurationUntilTrue(), 1.5) << "counted from the old deadline";
    isOver.Restart();
    EXPECT_EQ(isOver.DurationUntilTrue(), 2);
    isOver.Clear();
    EXPECT_TRUE(isOver);
}

}  // namespace
}  // namespace Utility

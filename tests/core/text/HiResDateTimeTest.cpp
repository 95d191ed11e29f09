/*
 * Compares the high-resolution time with the device date while the test moves the world's clock by
 * hand. The clock stands still between moves, so times can be compared for exact equality.
 */
#include "core/text/HiResDateTime.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/TestWorld.h"

namespace ORVUtility {
namespace {

using namespace std::chrono_literals;

TEST(HiResDateTimeTest, FollowsTheStopwatchAndReturnsToTheDeviceDateAfterTenSeconds) {
    Engine::TestWorld world;
    Engine::Clock& clock = world.GetClock();
    const Core::DateTime start = HiResDateTime::UtcNow();
    EXPECT_EQ(start, Core::DateTime::UtcNow());
    EXPECT_EQ(start.Kind(), Core::DateTimeKind::Utc);
    // The date alone jumps by five seconds before the clock advances by three. A difference of
    // exactly three shows that the jump is not followed yet; three seconds later it is.
    clock.SetToday(clock.Today() + 5s);
    clock.Advance(3s);
    EXPECT_EQ(HiResDateTime::UtcNow() - start, Core::TimeSpan(3s));
    clock.Advance(3s);
    EXPECT_EQ(HiResDateTime::UtcNow(), Core::DateTime::UtcNow());
}

TEST(HiResDateTimeTest, ThreadsThatReadAtOnceAgreeOnANewAnchor) {
    Engine::TestWorld world;
    for (int round = 0; round < 50; ++round) {
        // Eleven seconds outlast the ten after which the device date is read again, so the four
        // threads of a round compete to renew it.
        world.GetClock().Advance(11s);
        const Core::DateTime now = Core::DateTime::UtcNow();
        std::vector<std::thread> threads;
        for (int i = 0; i < 4; ++i) threads.emplace_back([now] { EXPECT_EQ(HiResDateTime::UtcNow(), now); });
        for (std::thread& thread : threads) thread.join();
    }
}

}  // namespace
}  // namespace ORVUtility

/*
 * Checks that work given to a background queue runs on another thread, that callbacks come in the
 * order of adding while the world is pumped, and that destroying the world waits for the piece
 * under way but runs no later one.
 */
#include "engine/loop/BackgroundQueue.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

TEST(BackgroundQueueTest, ReportsEachPieceInOrderAlsoOneThatFailed) {
    TestWorld world;
    std::vector<int> finished;
    for (int i = 0; i < 3; ++i)
        world.Service<BackgroundQueue>().Add(
            [mainThread = std::this_thread::get_id(), i] {
                EXPECT_NE(std::this_thread::get_id(), mainThread);
                // Piece 1 fails, yet its callback must still come between 0 and 2; the text of the
                // exception lands in the world's complaints.
                if (i == 1) throw std::runtime_error("no picture");
            },
            Callback<void()>::Unowned([&finished, i] { finished.push_back(i); }));
    ASSERT_TRUE(world.PumpUntil([&] { return finished.size() == 3; }));
    EXPECT_THAT(finished, testing::ElementsAre(0, 1, 2));
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("no picture")));
}

TEST(BackgroundQueueTest, TheEndWaitsForThePieceUnderWayAndDropsTheRest) {
    std::atomic<bool> hasBegun = false, hasEnded = false, hasGoneOn = false;
    {
        TestWorld world;
        auto& queue = world.Service<BackgroundQueue>();
        const auto unexpected = Callback<void()>::Unowned([] { ADD_FAILURE(); });
        queue.Add(
            [&] {
                hasBegun = true;
                // Keeps the piece running while the world is destroyed at the end of the scope, so
                // that hasEnded tells whether the destructor waited.
                std::this_thread::sleep_for(std::chrono::milliseconds(50));
                hasEnded = true;
            },
            unexpected);
        queue.Add([&] { hasGoneOn = true; }, unexpected);
        while (!hasBegun) std::this_thread::yield();
    }
    EXPECT_TRUE(hasEnded);
    EXPECT_FALSE(hasGoneOn);
}

}  // namespace
}  // namespace Engine

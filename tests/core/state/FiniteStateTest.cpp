/*
 * Checks FiniteState, where Transit only leaves a request and the next Tick carries it out, and
 * AsyncState, which tells whether all added steps are finished. The fixture's Expect ticks once
 * and then compares everything the state reports, so each call of it is one frame.
 */
#include "core/state/FiniteState.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "core/state/AsyncState.h"
#include "engine/TestWorld.h"

namespace Utility {
namespace {

using namespace std::chrono_literals;

enum class Dock { Empty, Busy, Closed };

class FiniteStateTest : public testing::Test {
protected:
    void Expect(Dock current, Dock previous, bool entering) {
        EXPECT_EQ(state.Tick(), current);
        EXPECT_EQ(state.Current(), current);
        EXPECT_EQ(state.Previous(), previous);
        EXPECT_EQ(state.Entering(), entering);
    }

    Engine::TestWorld world;
    FiniteState<Dock> state{Dock::Empty};
};

TEST_F(FiniteStateTest, TheNextTickEntersTheStateThatWasAskedForLast) {
    Expect(Dock::Empty, Dock::Empty, true);
    Expect(Dock::Empty, Dock::Empty, false);
    state.Transit(Dock::Busy);
    state.Transit(Dock::Closed);
    EXPECT_EQ(state.Current(), Dock::Empty);
    // The later request replaced the earlier one, so Busy was never entered and Previous is still
    // Empty.
    Expect(Dock::Closed, Dock::Empty, true);
    state.Transit(Dock::Closed);
    // Asking for the current state enters it again and makes it its own predecessor.
    Expect(Dock::Closed, Dock::Closed, true);
    // Init sets the state back at once, but the entry itself waits for the next tick.
    state.Init();
    EXPECT_EQ(state.Current(), Dock::Empty);
    EXPECT_FALSE(state.Entering());
    Expect(Dock::Empty, Dock::Empty, true);
}

TEST_F(FiniteStateTest, ElapsedIsRealTimeSinceTheEntry) {
    state.Tick();
    // Game time stands still from here, so the 1.5 seconds can only come from the real clock.
    world.SetTimeScale(0);
    world.GetClock().Advance(1500ms);
    EXPECT_DOUBLE_EQ(state.Elapsed(), 1.5);
    state.Transit(Dock::Empty);
    // The request alone does not restart the time; the tick that enters the state does.
    EXPECT_DOUBLE_EQ(state.Elapsed(), 1.5);
    state.Tick();
    EXPECT_DOUBLE_EQ(state.Elapsed(), 0);
}

TEST_F(FiniteStateTest, AnyThreadMayAskForAState) {
    std::atomic<int> running = 4;
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&] {
            // Elapsed is not negative, so every request is for Busy. Calling it here makes the
            // threads read the entry time while the main thread ticks.
            for (int n = 0; n < 1000; ++n) state.Transit(state.Elapsed() < 0 ? Dock::Empty : Dock::Busy);
            --running;
        });
    while (running > 0) state.Tick();
    for (std::thread& thread : threads) thread.join();
    // Takes up a request that may have come after the loop's last tick.
    EXPECT_EQ(state.Tick(), Dock::Busy);
}

TEST(AsyncStateTest, IsFinishedWhenEveryStepIs) {
    AsyncState<Dock> steps;
    EXPECT_TRUE(steps.IsFinished());
    steps.AddState(Dock::Empty);
    steps.AddState(Dock::Busy);
    // Adding a step twice still needs only one finish.
    steps.AddState(Dock::Busy);
    steps.FinishState(Dock::Empty);
    EXPECT_FALSE(steps.IsFinished());
    // Ending a step that was not added does not complete the others.
    steps.FinishState(Dock::Closed);
    EXPECT_FALSE(steps.IsFinished());
    steps.FinishState(Dock::Busy);
    EXPECT_TRUE(steps.IsFinished());
    steps.AddState(Dock::Busy);  // done already, which the next end of any step finds out
    // AddState sets the answer to unfinished without looking at what is done; FinishState works it
    // out anew, whichever step it is given.
    EXPECT_FALSE(steps.IsFinished());
    steps.FinishState(Dock::Closed);
    EXPECT_TRUE(steps.IsFinished());
    steps.AddState(Dock::Closed);
    steps.Reset();
    EXPECT_TRUE(steps.IsFinished());
}

}  // namespace
}  // namespace Utility

/*
 * Feeds raw touch, mouse and key events to Input between frames and checks what the state reads
 * after each frame. Input keeps events in a queue, and a frame takes up only as many as can be
 * told apart by looking once per frame, so one burst of calls may need several frames to come out.
 * The tests therefore alternate between queuing and stepping, and the order of both is part of
 * what they check.
 */
#include "engine/input/Input.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class InputTest : public testing::Test {
protected:
    /// Runs a frame and answers what the touches do in it, as "id phase x".
    std::vector<std::string> Step() {
        world.Step();
        std::vector<std::string> touches;
        // Indexed by the number of the phase, so the order must be that of the enumeration behind
        // touch.phase.
        constexpr const char* phases[] = {"began", "moved", "stationary", "ended", "cancelled"};
        for (const Touch& touch : input.Touches())
            touches.push_back(std::to_string(touch.id) + " " + phases[int(touch.phase)] + " " +
                              std::to_string(int(touch.position.x)));
        return touches;
    }

    // Stands before input, which refers to a service inside it.
    TestWorld world;
    Input& input = world.Service<Input>();
};

TEST_F(InputTest, ATouchGoesThroughItsPhasesOneAFrame) {
    // Six events come out as four frames. The moves to 20 and 30 and the lift at 35 merge into one
    // end, with a delta of 35 - 10 = 25. The second touch has the same id and waits until the
    // first has ended.
    input.TouchDown(4, {10, 0});
    input.TouchMove(4, {20, 0});
    input.TouchMove(4, {30, 0});
    input.TouchUp(4, {35, 0});
    input.TouchDown(4, {50, 0});
    input.TouchCancel(4);
    EXPECT_THAT(Step(), ElementsAre("4 began 10"));
    EXPECT_THAT(Step(), ElementsAre("4 ended 35")) << "a quick tap is not lost";
    EXPECT_EQ(input.Touches()[0].delta, Vector2(25, 0));
    EXPECT_THAT(Step(), ElementsAre("4 began 50"));
    EXPECT_THAT(Step(), ElementsAre("4 cancelled 50"));
    EXPECT_THAT(Step(), IsEmpty());

    // Touches are listed in the order they came down, not by id, and a move of the unknown id 9
    // leaves no trace.
    input.TouchDown(1, {1, 0});
    input.TouchDown(0, {2, 0});
    input.TouchMove(9, {2, 0});
    Step();
    input.TouchMove(0, {3, 0});
    EXPECT_THAT(Step(), ElementsAre("1 stationary 1", "0 moved 3"));
    // Id 1 is still down. The old touch is cancelled where it was last seen, at 1, and the new one
    // begins a frame later.
    input.TouchDown(1, {7, 0});
    EXPECT_THAT(Step(), ElementsAre("1 cancelled 1", "0 stationary 3")) << "its end was never reported";
    EXPECT_THAT(Step(), ElementsAre("0 stationary 3", "1 began 7"));
}

TEST_F(InputTest, TheMouseFollowsTheFirstTouch) {
    const auto left = PointerButton::Left;
    input.TouchDown(0, {10, 5});
    input.TouchDown(1, {70, 5});
    world.Step();
    EXPECT_EQ(input.MousePosition(), Vector2(10, 5));
    EXPECT_TRUE(input.WasPressed(left) && input.IsHeld(left));
    input.TouchMove(0, {12, 5});
    // Lifting the second finger neither moves the mouse to 70 nor releases the button.
    input.TouchUp(1, {70, 5});
    world.Step();
    EXPECT_EQ(input.MousePosition(), Vector2(12, 5));
    EXPECT_TRUE(input.IsHeld(left) && !input.WasPressed(left) && !input.WasReleased(left));
    input.TouchUp(0, {13, 5});
    world.Step();
    EXPECT_TRUE(input.WasReleased(left) && !input.IsHeld(left));
    world.Step();
    EXPECT_FALSE(input.WasReleased(left));
    EXPECT_EQ(input.MousePosition(), Vector2(13, 5));
}

TEST_F(InputTest, AMouseClickWithinOneFrameIsNotLost) {
    input.MouseMove({1, 1});
    input.MouseDown(PointerButton::Right);
    // The move after the press has to wait a frame; otherwise the press would be seen at 9,9
    // instead of 1,1.
    input.MouseMove({9, 9});
    input.MouseUp(PointerButton::Right);
    world.Step();
    EXPECT_TRUE(input.WasPressed(PointerButton::Right));
    EXPECT_EQ(input.MousePosition(), Vector2(1, 1));
    world.Step();
    EXPECT_TRUE(input.WasReleased(PointerButton::Right));
    EXPECT_EQ(input.MousePosition(), Vector2(9, 9));
}

TEST_F(InputTest, KeysAreHeldPressedAndReleased) {
    input.KeyDown(Key::Back);
    input.KeyDown(Key::W);
    // Unlike a mouse button, a key may go down and up in one frame: both are reported, and it is
    // not held afterwards.
    input.KeyUp(Key::W);
    world.Step();
    EXPECT_TRUE(input.WasPressed(Key::Back) && input.IsHeld(Key::Back));
    EXPECT_TRUE(input.WasPressed(Key::W) && input.WasReleased(Key::W) && !input.IsHeld(Key::W));
    input.KeyDown(Key::Back);
    world.Step();
    EXPECT_TRUE(input.IsHeld(Key::Back));
    EXPECT_FALSE(input.WasPressed(Key::Back)) << "a keyboard repeats itself";
    input.KeyUp(Key::Back);
    world.Step();
    EXPECT_TRUE(input.WasReleased(Key::Back) && !input.IsHeld(Key::Back));
}

}  // namespace
}  // namespace Engine

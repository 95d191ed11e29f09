/*
 * Turns the mouse wheel over a scrolling list and over empty space. Over the list the notches move
 * its content; elsewhere they become a pinch of two made-up fingers, which reaches the same
 * gesture listeners as real ones. The fixture records the zoom from those gestures and counts taps
 * and swipes, so that side effects of the made-up fingers show up.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/UiWorld.h"

namespace Engine {
namespace {

/// A list of 200 by 100 pixels on a content of 500 by 500, with a button in it.
class WheelTest : public testing::Test {
protected:
    WheelTest() {
        // With the pivot at its top left, the content scrolls up by 500 - 100 = 400 and left by
        // 500 - 200 = 300 at most.
        content.SetPivot({0, 1});
        content.SetEdge(Edge::Left, 0, 500);
        content.SetEdge(Edge::Top, 0, 500);
        scroll.content = content;
        world.Make<Image>("row", {{0, 0}, {500, 500}}, &content.GetObject()).GetObject().Add<Button>();
        fingers.onGesture.Add(&scroll, [this](const FingerList& all) {
            // As the cameras do.
            if (all.size() == 2 && all[0]->IsDown() && all[0]->Age() > 0.1f) zoom /= PinchRatio(all);
        });
        for (auto* notice : {&fingers.onTap, &fingers.onSwipe})
            notice->Add(&scroll, [this](const FingerPtr&) { ++tapsAndSwipes; });
    }

    // A whole second of frames lets the scrolling or the pinch run to its end before anything is
    // checked.
    void Turn(Vector2 mouse, Vector2 notches) {
        input.MouseMove(mouse);
        input.TurnWheel(notches);
        world.Skip(1, 1.0 / 60);
    }

    UiWorld world;
    Input& input = world.Service<Input>();
    Fingers& fingers = world.Service<Fingers>();
    ScrollRect& scroll = world.Make<ScrollRect>("scroll", {{0, 0}, {200, 100}});
    RectTransform& content = SceneObject::Create("content", &scroll.GetObject()).UseTransform<RectTransform>();
    float zoom = 1;
    int tapsAndSwipes = 0;
};

TEST_F(WheelTest, ScrollsTheListUnderTheMouseAndStopsAtItsEnds) {
    float farthest = 0;
    // Keeps the largest offset of any frame, so overshooting the end would show even if the list
    // sprang back.
    scroll.onValueChanged.Add(&scroll, [&](Vector2) { farthest = std::max(farthest, content.AnchoredPosition().y); });
    scroll.horizontal = false;
    Turn({50, 50}, {0, -2});
    EXPECT_NEAR(content.AnchoredPosition().y, 2 * WheelHandler::NotchWay, 0.01);
    Turn({50, 50}, {0, -50});
    EXPECT_NEAR(farthest, 400, 0.01);
    Turn({50, 50}, {0, 1});
    EXPECT_NEAR(content.AnchoredPosition().y, 400 - WheelHandler::NotchWay, 0.01);

    scroll.horizontal = true;
    scroll.vertical = false;
    // With only the horizontal direction free, an upright notch scrolls sideways.
    Turn({50, 50}, {0, -1});
    EXPECT_NEAR(content.AnchoredPosition().x, -WheelHandler::NotchWay, 0.01);
    EXPECT_EQ(zoom, 1);
}

TEST_F(WheelTest, PinchesElsewhereWithoutTappingOrPressing) {
    // Lies level with the mouse, 70 to 90 pixels to its right, to catch a finger of the pinch that
    // presses what is under it.
    auto& button = world.Make<Image>("button", {{570, 240}, {20, 20}}).GetObject().Add<Button>();
    button.onClick.Add(&button, [] { ADD_FAILURE() << "a finger of the wheel has pressed it"; });
    Turn({500, 250}, {0, 2});
    // Each notch zooms by 1.2, and 1.2 * 1.2 = 1.44. Turning back by as many notches restores 1.
    EXPECT_NEAR(zoom, 1.44, 0.01);
    Turn({500, 250}, {0, -2});
    EXPECT_NEAR(zoom, 1, 0.01);
    EXPECT_EQ(tapsAndSwipes, 0);
    EXPECT_THAT(fingers.All(), testing::IsEmpty());
}

TEST_F(WheelTest, APressEndsThePinch) {
    input.MouseMove({500, 250});
    input.TurnWheel({0, 1});
    world.Skip(0.2);
    EXPECT_EQ(fingers.All().size(), 2u);
    input.MouseDown(PointerButton::Left);
    // Both fingers of the pinch are gone, and the one left belongs to the mouse button.
    world.Skip(0.05);
    EXPECT_EQ(fingers.All().size(), 1u);
}

}  // namespace
}  // namespace Engine

/*
 * Checks how a NewbieTouch spread over the interface sorts taps: which one ends its wait, which
 * are announced as misses and which go on to the widget. The fixture places a counting widget
 * within a larger relay that also takes in the point beside it. A test first arms the relay with
 * SetTarget or OnTouch, then taps, and compares HasClick with the two counters.
 */
#include "tutorial/NewbieTouch.h"

#include <gtest/gtest.h>

#include "app/CommonNames.h"
#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "events/catalogue/TutorialEvents.h"
#include "services/input/InputManager.h"
#include "ui/windows/WindowWorld.h"

namespace {

struct TapCounter : Engine::Component, Engine::PointerClickHandler {
    void OnPointerClick(Engine::PointerEvent&) override { ++clicks; }
    int clicks = 0;
};
ENGINE_COMPONENT(TapCounter);

class NewbieTouchTest : public testing::Test {
protected:
    static constexpr Engine::Vector2 OnWidget{50, 50}, Beside{500, 400};

    NewbieTouchTest() {
        Utility::Input::InputManager::Instance()->Initialize();
        relay.GetObject().SetActive(true);
        EventSystem::Instance().RegisterListener<OnNewbieTouchMiss>([this] { ++misses; });
        world.Step();
    }

    void Tap(Engine::Vector2 point) {
        world.Tap(point);
        world.Step();
    }

    // Stays ahead of widget and relay, whose initialisers call world.Make: members are built in
    // the order of their declaration.
    Utility::UI::WindowWorld world;
    TapCounter& widget = world.Make<Engine::Image>("widget", {{0, 0}, {100, 100}}).GetObject().Add<TapCounter>();
    NewbieTouch& relay = world.Make<Engine::Image>("relay", {{0, 0}, {1000, 500}}).GetObject().Add<NewbieTouch>();
    int misses = 0;
};

TEST_F(NewbieTouchTest, WaitsForOneTapOnItsTargetAndTellsOfThoseBeside) {
    relay.SetTarget(widget.GetObject());
    Tap(Beside);
    EXPECT_EQ(misses, 1);
    EXPECT_FALSE(relay.HasClick());
    Tap(OnWidget);
    // The first tap has ended the wait, so this one must not reach the widget: its count stays at
    // 1.
    Tap(OnWidget);
    EXPECT_TRUE(relay.HasClick());
    EXPECT_EQ(widget.clicks, 1);
}

TEST_F(NewbieTouchTest, OnlyTheLeftButtonOfTheMouseCounts) {
    using Engine::PointerButton;
    relay.SetTarget(widget.GetObject());
    auto& input = world.Service<Engine::Input>();
    input.MouseMove(OnWidget);
    // Left comes last because it ends the wait; the other two must leave it open without counting
    // as misses.
    for (const auto button : {PointerButton::Right, PointerButton::Middle, PointerButton::Left}) {
        input.MouseDown(button);
        world.Step();
        input.MouseUp(button);
        world.Step();
        EXPECT_EQ(relay.HasClick(), button == PointerButton::Left);
    }
    EXPECT_EQ(widget.clicks, 1);
    EXPECT_EQ(misses, 0);
}

TEST_F(NewbieTouchTest, HandsAFreeTapOnUnlessToldNotTo) {
    // The withheld tap goes first, so the count is still 0 when the second pass expects exactly 1.
    for (const bool ignoreInvoke : {true, false}) {
        relay.OnTouch(ignoreInvoke);
        Tap(OnWidget);
        EXPECT_TRUE(relay.HasClick());
        EXPECT_EQ(widget.clicks, ignoreInvoke ? 0 : 1);
    }
}

}  // namespace

/*
 * Covers small helper components, one test for each: raising events by key, reporting and
 * reversing an object's active state, closing a hint on touch, placing renderers in layers, sizing
 * one rectangle after another, and filling a hint with texts. The tests share no fixture. Those
 * that depend on frames call world.Step() between the cause and the check, while the others see
 * the effect at once.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "engine/view/SpriteRenderer.h"
#include "ui/events/EngineEventTriggerMapping.h"
#include "ui/objects/InfoHintView.h"
#include "ui/objects/SceneObjectEventUI.h"
#include "ui/objects/SceneObjectReverse.h"
#include "ui/objects/UIHintWindow.h"
#include "ui/objects/UIRenderLayerGroup.h"
#include "ui/objects/UISizeGear.h"

namespace {

using testing::ElementsAre;

TEST(EngineEventTriggerMappingTest, TheFirstEventWithTheKeyIsRaised) {
    Engine::TestWorld world;
    auto& mapping = Engine::SceneObject::Create("mapping").Add<EngineEventTriggerMapping>();
    std::vector<int> raised;
    int number = 0;
    for (const char* key : {"", "sunk", "won", "sunk"}) {
        auto& event = mapping.events.Add().Get();
        event.key = std::string(key);
        // Each handler keeps its own number, counted from 0 in the order in which the events are
        // added.
        event.trigger.Add(&mapping, [&raised, number = number++] { raised.push_back(number); });
    }
    // "won" raises event 2 and "sunk" raises event 1, not its duplicate 3. The empty value raises
    // nothing although event 0 has an empty key, and "Won" fails because case matters.
    for (const char* value : {"won", "", "Won", "sunk", "lost"}) mapping.Trigger(value);
    EXPECT_THAT(raised, ElementsAre(2, 1));
}

TEST(SceneObjectEventUITest, TellsWhenItsObjectIsSwitched) {
    Engine::TestWorld world;
    Engine::SceneObject& object = Engine::SceneObject::Create("object");
    auto& events = object.Add<SceneObjectEventUI>();
    std::string heard;
    events.onEnable.Add(&events, [&] { heard += "on "; });
    events.onDisable.Add(&events, [&] { heard += "off "; });
    auto& reverse = object.Add<SceneObjectReverse>();
    reverse.OnClick();
    reverse.OnClick();
    // The argument is reversed: true switches the object off. The second call changes nothing and
    // so is not heard.
    reverse.SetActiveReverse(true);
    reverse.SetActiveReverse(true);
    EXPECT_EQ(heard, "off on off ");
}

TEST(UIHintWindowTest, AnyTouchClosesIt) {
    Engine::UiWorld world;
    auto& window = world.Make<Engine::Image>("hint", {{0, 0}, {100, 100}}).GetObject().Add<UIHintWindow>();
    auto& input = world.Service<Engine::Input>();
    // One place lies within the window's 100 by 100 area and the other far outside it.
    for (const Engine::Vector2 place : {Engine::Vector2(50, 50), Engine::Vector2(900, 400)}) {
        window.Show();
        world.Step();
        EXPECT_TRUE(window.GetObject().IsActive());
        input.TouchDown(1, place);
        world.Step();
        EXPECT_FALSE(window.GetObject().IsActive());
        // The finger is lifted and a frame passes, so that the next round starts with a fresh
        // touch.
        input.TouchUp(1, place);
        world.Step();
    }
}

TEST(UIRenderLayerTest, TakesItsPlaceFromTheCanvasAroundIt) {
    Engine::UiWorld world;
    auto& canvas = *world.canvas.Get<Engine::Canvas>();
    canvas.sortingLayerName = std::string("Window");
    canvas.sortingOrder = 10;
    auto& group = Engine::SceneObject::Create("group", &world.canvas).Add<UIRenderLayerGroup>();
    struct Case {
        bool inherits, adds;
        std::string layer;
        int order;
    };
    // Without inheriting, the layer uses its own order 2. Inheriting takes the canvas's 10, and
    // adding as well gives 10 + 2 = 12.
    for (const Case& c :
         {Case{false, false, "Default", 2}, Case{true, false, "Window", 10}, Case{true, true, "Window", 12}}) {
        // The effects stay in the group after their round, and the refresh checks below rely on
        // all three.
        auto& layer = Engine::SceneObject::Create("effect", &group.GetObject()).Add<UIRenderLayer>();
        auto& renderer = layer.GetObject().Add<Engine::SpriteRenderer>();
        layer.sortingOrder = 2;
        Engine::WriteField(layer, "_inheritLayer", Engine::Value(c.inherits));
        Engine::WriteField(layer, "_plusOrder", Engine::Value(c.adds));
        world.Step();
        EXPECT_EQ(renderer.sortingLayer.Get(), c.layer);
        EXPECT_EQ(renderer.sortingOrder, c.order);
    }
    canvas.sortingOrder = 20;
    const auto orders = [&] {
        std::vector<int> orders;
        for (const auto* renderer : group.GetObject().GetAllInChildren<Engine::Renderer>())
            orders.push_back(renderer->sortingOrder);
        return orders;
    };
    // RefreshAll works on the layers the group has already gathered, which are none, so the
    // canvas's new order goes unnoticed. GetAndRefreshAllLayers gathers them first, giving 20 and
    // 20 + 2 = 22, while the layer that does not inherit keeps 2.
    group.RefreshAll(false);
    EXPECT_THAT(orders(), ElementsAre(2, 10, 12)) << "it knows of none yet";
    group.GetAndRefreshAllLayers();
    EXPECT_THAT(orders(), ElementsAre(2, 20, 22));
}

TEST(UISizeGearTest, TheTargetGrowsBeyondItsLeastSize) {
    Engine::UiWorld world;
    auto& target = world.Make<Engine::Image>("target", {{0, 0}, {10, 10}}).GetRect();
    auto& gear = world.Make<UISizeGear>("text", {{0, 0}, {10, 10}});
    gear.target = target;
    gear.gearWidth = true;
    gear.targetMinWidth = 50;
    gear.sourceMinWidth = 30;
    // The target gets its minimum plus whatever the source has beyond its own: 45 - 30 = 15 and 50
    // + 15 = 65. A source of 20 takes nothing away from the 50.
    for (const auto& [source, expected] : {std::pair{20, 50}, {30, 50}, {45, 65}}) {
        // The height of 77 must not reach the target, which follows the width alone and stays 10
        // high.
        gear.GetTransform().AsRect()->SetSizeDelta({float(source), 77});
        EXPECT_EQ(target.SizeDelta(), Engine::Vector2(float(expected), 10)) << source;
    }
}

TEST(InfoHintViewTest, ShowsItselfWithItsTexts) {
    Engine::TestWorld world;
    auto& view = Engine::SceneObject::Create("hint").Add<InfoHintView>();
    std::string shown;
    view.titleDisplay.Add(&view, [&](const std::string& title) { shown += title + ": "; });
    view.contentDisplay.Add(&view, [&](const std::string& content) { shown += content; });
    // Hidden first, so that being active afterwards is the work of InitView.
    view.Hide();
    view.InitView("Oil", "Drives ships");
    EXPECT_TRUE(view.GetObject().IsActive());
    EXPECT_EQ(shown, "Oil: Drives ships");
}

}  // namespace

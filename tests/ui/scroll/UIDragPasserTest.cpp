/*
 * Checks which drags a list hands on to the scroll rect around it. One test sends a whole gesture
 * through the pointer of the world and watches the page; the other asks IsAllow directly with
 * single movements. The choice depends on the direction of the movement, the directions the list
 * can scroll in and its position against the two thresholds.
 */
#include "ui/scroll/UIDragPasser.h"

#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"

namespace {

using Engine::Vector2;

/// A horizontal list in a vertical page; both can be dragged about over 1000 units.
class UIDragPasserTest : public testing::Test {
protected:
    Engine::ScrollRect& MakeScroll(const std::string& name, bool horizontal, Engine::SceneObject* parent) {
        auto& scroll = world.Make<Engine::ScrollRect>(name, {{0, 0}, {500, 500}}, parent);
        scroll.GetObject().Add<Engine::Image>();
        scroll.content = world.Make<Engine::Image>("content", {{0, 0}, {1500, 1500}}, &scroll.GetObject()).GetRect();
        scroll.horizontal = horizontal;
        scroll.vertical = !horizontal;
        // Without inertia nothing glides on after Lift, so the positions read afterwards come from
        // the drag alone.
        scroll.inertia = false;
        return scroll;
    }
    // Only delta is filled in. True means that the drag goes to the other scroll rect.
    bool IsPassed(Vector2 delta) const {
        Engine::PointerEvent event;
        event.delta = delta;
        return passer.IsAllow(event);
    }

    Engine::UiWorld world;
    Engine::ScrollRect& page = MakeScroll("page", false, nullptr);
    Engine::ScrollRect& list = MakeScroll("list", true, &page.GetObject());
    UIDragPasser& passer = list.GetObject().Add<UIDragPasser>();
};

TEST_F(UIDragPasserTest, ADragAcrossTheListMovesThePage) {
    passer.m_OtherScroll = page;
    passer.m_MaxThrehold = 1;
    page.SetNormalizedPosition({0, 0.5f});
    const float before = page.content->AnchoredPosition().y;
    // The finger first goes up by 50 units, which hands the drag to the page. The last move goes
    // 100 sideways and only 20 up, yet the page must keep the drag.
    world.Press({250, 250});
    world.Move({250, 280});
    world.Move({250, 300});
    world.Move({350, 320});
    EXPECT_GT(page.content->AnchoredPosition().y, before + 30) << "the drag that was passed stays with the page";
    world.Lift({350, 320});
    // The list is put in the middle, away from both ends, so the sideways start belongs to it. The
    // 100 units upwards that follow must not reach the page.
    list.SetNormalizedPosition({0.5f, 0});
    const float after = page.content->AnchoredPosition().y;
    world.Press({250, 250});
    world.Move({220, 250});
    world.Move({200, 250});
    world.Move({200, 350});
    world.Lift({200, 350});
    EXPECT_NEAR(page.content->AnchoredPosition().y, after, 0.01) << "it belonged to the list when it began";
}

TEST_F(UIDragPasserTest, AListAtAnEndPassesDragsAlongIt) {
    passer.m_MinThrehold = 0.1f;
    passer.m_MaxThrehold = 0.9f;
    struct Case {
        bool horizontal;
        float position;
        Vector2 delta;
        bool isPassed;
    };
    // A movement mostly across the list passes even at 0.5. Along the list it passes only at an
    // end and in one direction: for a vertical list at 0, {1, 5} passes and {1, -5} stays.
    for (const Case& c :
         {Case{true, 0.5f, {-5, 1}, false}, Case{true, 0.5f, {5, 1}, false}, Case{true, 0, {-5, 1}, true},
          Case{true, 1, {5, 1}, true}, Case{true, 0.5f, {1, 5}, true}, Case{false, 0.5f, {1, 5}, false},
          Case{false, 0, {1, 5}, true}, Case{false, 0, {1, -5}, false}, Case{false, 1, {1, -5}, true},
          Case{false, 0.5f, {5, 1}, true}}) {
        list.horizontal = c.horizontal;
        list.vertical = !c.horizontal;
        list.SetNormalizedPosition(c.horizontal ? Engine::Axis::Horizontal : Engine::Axis::Vertical, c.position);
        EXPECT_EQ(IsPassed(c.delta), c.isPassed) << c.horizontal << " " << c.position << " " << c.delta.x;
    }
    // A list that scrolls in neither direction has no use for a drag and passes it on.
    list.horizontal = list.vertical = false;
    EXPECT_TRUE(IsPassed({1, 0}));
}

}  // namespace

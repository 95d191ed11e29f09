/*
 * Tests a ScrollRect under direct calls, dragging, gliding and a scrollbar. The content hangs from
 * the top of the view, so its anchored y is the distance scrolled, from 0 to 500 - 100 = 400,
 * while the normalized position runs the other way, from 1 at the top to 0 at the bottom.
 * Positions are collected in "reported" through onValueChanged.
 */
#include "engine/ui/ScrollRect.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"

namespace Engine {
namespace {

/// A view of 200 by 100 pixels on a content five times as high, which hangs at the top.
class ScrollRectTest : public testing::Test {
protected:
    // Pivot and upper edge are set so that an anchored y of 0 means the top. The first frame may
    // report a position, so the list is emptied after it.
    ScrollRectTest() {
        scroll.GetObject().Add<Image>();
        content.SetPivot({0, 1});
        content.SetEdge(Edge::Left, 0, 200);
        content.SetEdge(Edge::Top, 0, 500);
        scroll.content = content;
        scroll.horizontal = false;
        scroll.onValueChanged.Add(&scroll, [this](Vector2 position) { reported.push_back(position.y); });
        world.Step();
        reported.clear();
    }
    float Scrolled() const { return content.AnchoredPosition().y; }

    UiWorld world;
    ScrollRect& scroll = world.Make<ScrollRect>("scroll", {{0, 0}, {200, 100}});
    RectTransform& content = SceneObject::Create("content", &scroll.GetObject()).UseTransform<RectTransform>();
    std::vector<float> reported;
};

TEST_F(ScrollRectTest, TellsWhereItIsHoweverItGotThere) {
    EXPECT_EQ(scroll.NormalizedPosition(Axis::Vertical), 1);
    scroll.SetNormalizedPosition(Axis::Vertical, 0.25f);
    // (1 - 0.25) * 400 = 300.
    EXPECT_FLOAT_EQ(Scrolled(), 300);
    world.Step();
    content.SetAnchoredPosition({0, 200});
    world.Step();
    world.Step();
    // The content was moved behind the widget's back and is still reported, but once, although two
    // frames passed.
    EXPECT_THAT(reported, testing::ElementsAre(0.25f, 0.5f));
}

TEST_F(ScrollRectTest, FollowsTheFingerAndGlidesOn) {
    world.Press({100, 20});
    // The first move goes 50 sideways and begins the drag at y = 25. From there to 70 makes 45,
    // and the sideways part is dropped because horizontal is off.
    for (int i = 1; i <= 10; ++i) world.Move({150, 20 + 5 * float(i)});
    EXPECT_NEAR(Scrolled(), 45, 0.01) << "from where the drag began";
    EXPECT_EQ(content.AnchoredPosition().x, 0);
    EXPECT_GT(scroll.Velocity().y, 100);
    world.Lift({150, 70});
    const float lifted = Scrolled();
    world.Skip(0.5);
    EXPECT_GT(Scrolled(), lifted + 10);
    world.Skip(10);
    EXPECT_EQ(scroll.Velocity(), Vector2{});

    const float rest = Scrolled();
    scroll.SetVelocity({0, 1000});
    world.Press({100, 20});
    EXPECT_LT(Scrolled() - rest, 1) << "a press stops it";
}

TEST_F(ScrollRectTest, ComesBackFromBeyondTheEdge) {
    world.Press({100, 80});
    world.Move({100, 60});
    world.Move({100, 10});
    // The finger goes 50 down from where the drag began, but beyond the edge the content gives way
    // by less than that.
    EXPECT_LT(Scrolled(), -10);
    EXPECT_GT(Scrolled(), -50) << "it follows ever more slowly";
    world.Lift({100, 10});
    world.Skip(2);
    EXPECT_NEAR(Scrolled(), 0, 0.01);

    scroll.movementType = ScrollRect::Movement::Clamped;
    world.Press({100, 80});
    world.Move({100, 60});
    world.Move({100, 10});
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}

TEST_F(ScrollRectTest, AShortListRestsAlsoFarFromTheWorldsMiddle) {
    content.SetEdge(Edge::Top, 0, 50);
    scroll.GetRect().SetLocalScale({0.0093f, 0.0093f, 1});
    // Near 5000 neighbouring floats are about 0.0005 apart, which at a scale of 0.0093 is some
    // 0.05 units of the content. Such rounding must neither move the content nor cause a report.
    scroll.GetRect().SetAnchoredPosition({3000, 5000.3f});
    world.Skip(1);
    reported.clear();
    const float rest = Scrolled();
    for (int frame = 0; frame < 60; ++frame) {
        world.Step();
        EXPECT_EQ(Scrolled(), rest);
    }
    EXPECT_THAT(reported, testing::IsEmpty());
}

TEST_F(ScrollRectTest, AScrollbarShowsAndMovesIt) {
    Scrollbar& bar = world.Make<Scrollbar>("bar", {{300, 0}, {20, 100}});
    bar.SetDirection(Direction::BottomToTop);
    scroll.SetVerticalScrollbar(&bar);
    scroll.SetNormalizedPosition(Axis::Vertical, 0.5f);
    world.Step();
    EXPECT_FLOAT_EQ(bar.Value(), 0.5f);
    // The handle's size is the visible share, 100 of 500.
    EXPECT_FLOAT_EQ(bar.Size(), 0.2f);
    bar.SetValue(0);
    EXPECT_FLOAT_EQ(Scrolled(), 400);
}

/// Lists redirect a drag to a changed content by ending it and beginning it again.
TEST_F(ScrollRectTest, ADragCanBeginAnewFromAMovedContent) {
    PointerEvent event{.position = {100, 50}};
    scroll.OnBeginDrag(event);
    scroll.OnEndDrag(event);
    content.SetAnchoredPosition({0, 200});
    scroll.OnBeginDrag(event);
    event.position.y = 60;
    // The second begin must take its start from the moved content: 200 + 10, not 0 + 10.
    scroll.OnDrag(event);
    EXPECT_FLOAT_EQ(Scrolled(), 210);
}

}  // namespace
}  // namespace Engine

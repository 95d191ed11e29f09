/*
 * Checks a list that makes views only for the rows in sight and binds each type of data to a view
 * of its own. Show fills the list and runs a frame, Drag or the wheel moves it, and Seen reads
 * back which ids are visible and where. Changes are laid out during a frame, so most checks follow
 * a Step or Skip.
 */
#include "ui/scroll/WonderScroll.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

struct Ship : Engine::Data {
    explicit Ship(int id_) : id(id_) {}
    int id;
};
// A Headline is also a Ship, so the list has to go by the actual type of the data when it picks a
// view.
struct Headline : Ship {
    using Ship::Ship;
};

/// A view of 100 units on rows of 40.
class WonderScrollTest : public testing::Test {
protected:
    WonderScrollTest() {
        scroll.GetObject().Add<Engine::Image>();
        // Aligning is off by default here, so a test can read the offset that a movement really
        // left. Tests of the alignment switch it on themselves.
        scroll.autoAlign = false;
        scroll.BindViewObject<Ship>(row, Fill<Ship>());
    }

    WonderScroll& MakeScroll() {
        Engine::SceneObject::Assembly assembly("scroll", &world.canvas);
        auto& made = assembly.Root().Add<WonderScroll>();
        made.direction = WonderScroll::Direction::Vertical;
        auto& rect = *made.GetTransform().AsRect();
        // The pivot in the upper left corner makes local heights count down from the upper edge.
        // The view covers heights 100 to 200 of the canvas, so a pointer at {50, 150} meets its
        // middle.
        rect.SetPivot({0, 1});
        rect.SetEdge(Engine::Edge::Left, 0, 100);
        rect.SetEdge(Engine::Edge::Bottom, 100, 100);
        return made;
    }
    Engine::RectTransform& Rect(const std::string& name, float height) {
        auto& rect = Engine::SceneObject::Create(name, &world.canvas).UseTransform<Engine::RectTransform>();
        rect.SetSizeDelta({100, height});
        return rect;
    }
    /// Views remember what they show by their names.
    template <class T>
    WonderScroll::UpdateViewObject<T> Fill() {
        return {&scroll, [this](Engine::RectTransform& view, T& data) {
                    // The name carries the id for Seen, and fills counts how often a view was
                    // given data.
                    view.GetObject().SetName(std::to_string(data.id));
                    ++fills;
                }};
    }
    void Show(int count) {
        // The old data goes first, so a test can call Show repeatedly and begin at the top each
        // time. Ids equal indexes until something is removed.
        scroll.CleanData();
        std::vector<std::shared_ptr<Ship>> ships;
        for (int i = 0; i < count; ++i) ships.push_back(std::make_shared<Ship>(i));
        scroll.AddData(ships);
        world.Step();
    }
    /// What can be seen, and how far below the upper edge it begins.
    std::vector<std::pair<int, float>> Seen() const {
        std::vector<std::pair<int, float>> seen;
        // Items without a view are left out. Heights are negated, so positive numbers lie below
        // the upper edge, and rounded to whole units.
        for (int i = 0; i < scroll.Count(); ++i)
            if (const Engine::RectTransform* const view = scroll.GetViewObjIfVisible(i))
                seen.emplace_back(std::stoi(view->GetObject().Name()), std::round(-view->LocalPosition().y));
        return seen;
    }
    /// Moves the finger in steps of 10 units and answers where it is then.
    Engine::Vector2 Drag(int steps) {
        // Positive steps go up and negative ones down. The finger stays pressed, so the caller has
        // to pass the answer to Lift.
        Engine::Vector2 finger{50, 150};
        world.Press(finger);
        for (int i = 0; i < std::abs(steps); ++i) {
            finger.y += steps < 0 ? -10 : 10;
            world.Move(finger);
        }
        return finger;
    }

    // Both helpers below build under the canvas of world, so world has to be declared first.
    Engine::UiWorld world;
    WonderScroll& scroll = MakeScroll();
    Engine::RectTransform& row = Rect("row", 40);
    int fills = 0;
};

TEST_F(WonderScrollTest, OnlyWhatIsSeenHasAView) {
    Show(1000);
    EXPECT_THAT(Seen(), ElementsAre(Pair(0, 0), Pair(1, 40), Pair(2, 80)));
    // Item 500 is centred with (100 - 40) / 2 = 30 units above it, which puts its neighbours at
    // -10 and 70. Three views filled twice make six fills.
    scroll.HighLight(500, false);
    world.Step();
    EXPECT_THAT(Seen(), ElementsAre(Pair(499, -10), Pair(500, 30), Pair(501, 70)));
    EXPECT_EQ(fills, 6);
    EXPECT_EQ(scroll.GetTransform().ChildCount(), 3) << "views are used again";
    EXPECT_EQ(scroll.GetDataId(0.5f), 500);
    // The content is 40000 units long and can scroll by 39900 at most. Item 999 begins at 39960
    // and so stays at 60 instead of the centred 30.
    scroll.HighLight(999, false);
    world.Step();
    EXPECT_EQ(Seen().back(), std::pair(999, 60.0f)) << "it goes no farther than the end";
}

TEST_F(WonderScrollTest, EachKindOfDataHasItsOwnViews) {
    scroll.BindViewObject<Headline>(Rect("headline", 20), Fill<Headline>());
    // A type can be bound only once; a second binding throws.
    EXPECT_THROW(scroll.BindViewObject<Ship>(row, Fill<Ship>()), std::logic_error);
    scroll.CleanData();
    scroll.Add(std::make_shared<Headline>(7));
    const auto ship = std::make_shared<Ship>(8);
    scroll.Add(ship);
    scroll.Add(std::make_shared<Headline>(9));
    world.Step();
    EXPECT_THAT(Seen(), ElementsAre(Pair(7, 0), Pair(8, 20), Pair(9, 60)));
    const Engine::RectTransform* const shipView = scroll.GetViewObjIfVisible(1);
    // Without smooth removal the item is gone after one step, and the ship moves up with the very
    // view it had before.
    scroll.smoothRemove = false;
    scroll.RemoveAt(0);
    world.Step();
    EXPECT_THAT(Seen(), ElementsAre(Pair(8, 0), Pair(9, 40)));
    EXPECT_EQ(scroll.GetViewObjIfVisible(0), shipView) << "no view changes its kind";

    scroll.UpdateViewObjectSize(ship, 90);
    world.Step();
    EXPECT_THAT(Seen(), ElementsAre(Pair(8, 0), Pair(9, 90)));
    // With dynamicSize the list takes the size from the view itself: 30 replaces the 90 that was
    // set through the data. Two steps are allowed for it to show.
    scroll.GetViewObjIfVisible(0)->SetSizeDelta({100, 30});
    scroll.dynamicSize = true;
    world.Step();
    world.Step();
    EXPECT_THAT(Seen(), ElementsAre(Pair(8, 0), Pair(9, 30)));
}

TEST_F(WonderScrollTest, ADragMovesTheListWhichGlidesOnAndComesBackFromItsEdges) {
    Show(100);
    // Thirty units of drag shift the first item to -30. For an item after 3 to come first, the
    // list must have travelled at least 160 units, so the rest is glide.
    Engine::Vector2 finger = Drag(3);
    EXPECT_EQ(Seen().front(), std::pair(0, -30.0f));
    world.Lift(finger);
    world.Skip(3);
    EXPECT_GT(Seen().front().first, 3) << "it glided on";

    Show(100);
    // Pulled down by 50 at the upper end, the list gives way by more than 20 and returns to 0 once
    // released. With flexibleBound off it doesn't give way at all.
    finger = Drag(-5);
    EXPECT_GT(Seen().front().second, 20) << "beyond the edge";
    world.Lift(finger);
    world.Skip(5);
    EXPECT_NEAR(Seen().front().second, 0, 0.1);

    scroll.flexibleBound = false;
    finger = Drag(-5);
    EXPECT_EQ(Seen().front().second, 0);
    world.Lift(finger);

    Show(100);
    finger = Drag(3);
    // Two frames without movement before the release take away the speed, so the list stays where
    // the finger left it.
    world.Step();
    world.Step();
    world.Lift(finger);
    world.Skip(1);
    EXPECT_EQ(Seen().front(), std::pair(0, -30.0f)) << "the finger had come to rest";

    // Two rows take 80 of the 100 units, so there is nothing to scroll.
    Show(2);
    world.Lift(Drag(5));
    EXPECT_EQ(Seen().front().second, 0) << "everything fits";

    Show(100);
    scroll.SetEnableDragging(false);
    world.Lift(Drag(5));
    EXPECT_EQ(Seen().front().second, 0);
}

TEST_F(WonderScrollTest, RestsWithAnItemInTheMiddle) {
    Show(100);
    scroll.autoAlign = true;
    // A drag of 130 units ends wherever it may, but at rest the second visible row has to begin at
    // 30, which is the middle for a row of 40.
    world.Lift(Drag(13));
    world.Skip(5);
    scroll.Repaint();
    EXPECT_FLOAT_EQ(Seen()[1].second, 30);
}

TEST_F(WonderScrollTest, TheWheelMovesByItsWayOrByItemsThatRestInTheMiddle) {
    Show(100);
    // A second passes after each turn, so the movement has ended when the list is read.
    const auto turn = [this](float notches) {
        world.Service<Engine::PointerSource>().TurnWheel({50, 150}, {0, notches});
        world.Skip(1);
    };
    turn(-1);
    EXPECT_EQ(Seen().front(), std::pair(2, 80 - Engine::WheelHandler::NotchWay));
    scroll.autoAlign = true;
    // Item 5 begins at 200 and is centred when the list has scrolled by 170. Without aligning,
    // nine notches back go past the start and stop at 0.
    turn(-2);
    EXPECT_EQ(Seen()[1], std::pair(5, 30.0f));
    scroll.autoAlign = false;
    turn(9);
    EXPECT_EQ(Seen().front(), std::pair(0, 0.0f));
}

TEST_F(WonderScrollTest, AHighlightedItemIsApproachedSmoothly) {
    Show(100);
    // After one frame the list is still before item 20; a second later item 50 rests in the
    // middle.
    scroll.HighLight(50, true);
    world.Step();
    EXPECT_LT(Seen().front().first, 20);
    world.Skip(1);
    EXPECT_EQ(Seen()[1], std::pair(50, 30.0f));
}

TEST_F(WonderScrollTest, RemovedItemsShrinkBeforeTheyGo) {
    Show(10);
    // This is a copy, so its indexes stay valid while the list shrinks. Removing the same source
    // twice counts once, and a new Ship with id 0 removes nothing because it is another object.
    const auto sources = scroll.DataSources();
    scroll.Remove(sources[1]);
    scroll.Remove(sources[1]);
    scroll.Remove(sources[0]);
    scroll.Remove(std::make_shared<Ship>(0));
    // Halfway the items still count but have shrunk, so the second row begins above 30 instead of
    // at 40. Only after the full time does the count fall to 8.
    world.Skip(0.15, 0.02);
    EXPECT_EQ(scroll.Count(), 10);
    EXPECT_LT(Seen()[1].second, 30);
    world.Skip(0.5, 0.02);
    EXPECT_EQ(scroll.Count(), 8);
    EXPECT_THAT(Seen(), ElementsAre(Pair(2, 0), Pair(3, 40), Pair(4, 80)));

    scroll.GetObject().SetActive(false);
    scroll.RemoveAt(0);
    EXPECT_EQ(scroll.Count(), 7) << "at once while nobody sees it";
}

TEST_F(WonderScrollTest, AnItemInTheMiddleGoesAndItsNeighboursStay) {
    Show(10);
    // Once item 1 has shrunk away, item 2 closes up to 40 directly below item 0.
    scroll.RemoveAt(1);
    world.Skip(0.65, 0.02);
    EXPECT_THAT(Seen(), ElementsAre(Pair(0, 0), Pair(2, 40), Pair(3, 80)));
}

TEST_F(WonderScrollTest, AListThatWasNeverSeenCanBeAsked) {
    auto& window = Engine::SceneObject::Create("window", &world.canvas);
    // The parent is off before the list is added, so the list is never active. It answers -1 for
    // no item, and resizing or repainting it must not fail.
    window.SetActive(false);
    auto& hidden = Engine::SceneObject::Create("hidden", &window).Add<WonderScroll>();
    EXPECT_EQ(hidden.GetDataId(0.5f), -1);
    hidden.ResizeViewport();
    hidden.Repaint();
    EXPECT_EQ(hidden.Count(), 0);
}

}  // namespace

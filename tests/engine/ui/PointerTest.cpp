/*
 * Tests which objects a pointer hits and which notices they hear from it. The finger of UiWorld is
 * delivered through PointerSource, one frame for each touch, and UiEvents turns its states into
 * notices. Relays set up by Journal::Watch write these down as "object notice", and Take() hands
 * them over and empties the journal, so one test can check several gestures in turn. Objects
 * outside the interface take part through findSceneHits, which the tests replace with a function
 * of their own.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/PointerRelay.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/UiWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Writes down what a relay on an object hears.
struct Journal : Tracked {
    std::vector<std::string> lines;

    void Watch(SceneObject& object, std::initializer_list<PointerNotice> notices) {
        // Indexed by the value of the notice, so the order must match that of PointerNotice. A
        // value added there needs its name here at the same position.
        static constexpr const char* Names[] = {"down", "up",    "click", "possible", "begin",  "drag",
                                                "end",  "enter", "exit",  "wheel",    "select", "deselect"};
        auto& relay = object.GetOrAdd<PointerRelay>();
        for (const PointerNotice notice : notices)
            relay.Add(notice, this, [this, &object, notice](PointerEvent&) {
                lines.push_back(object.Name() + " " + Names[int(notice)]);
            });
    }
    std::vector<std::string> Take() { return std::exchange(lines, {}); }
};

class PointerTest : public testing::Test {
protected:
    using Notice = PointerNotice;

    std::vector<std::string> NamesAt(Vector2 point) {
        std::vector<std::string> names;
        for (const PointerHit& hit : world.Service<UiEvents>().HitsAt(point)) names.push_back(hit.object->Name());
        return names;
    }

    UiWorld world;
    Journal journal;
};

TEST_F(PointerTest, HitsAreInOrderFromFrontToBack) {
    Image& panel = world.Make<Image>("panel", {{0, 0}, {200, 200}});
    world.Make<Image>("inner", {{0, 0}, {100, 100}}, &panel.GetObject());
    world.Make<Image>("later", {{0, 0}, {200, 200}});
    world.Make<Image>("untouchable", {{0, 0}, {200, 200}}).raycastTarget = false;
    SceneObject& front = SceneObject::Create("front canvas");
    front.Add<GraphicRaycaster>();
    front.Get<Canvas>()->sortingOrder = 5;
    world.Make<Image>("front", {{0, 0}, {50, 50}}, &front);
    SceneObject& ship = SceneObject::Create("ship");
    world.Service<PointerSource>().findSceneHits = [&](Vector2, std::vector<SceneHit>& hits) {
        hits.push_back({&ship, 7, {}});
    };
    // The canvas with order 5 comes first, then later siblings before earlier ones and children
    // before their parents, and the scene last. "untouchable" covers the whole area but is no
    // raycast target. At (150, 150) the smaller "front" and "inner" are out of reach.
    EXPECT_THAT(NamesAt({10, 10}), ElementsAre("front", "later", "inner", "panel", "ship"));
    EXPECT_THAT(NamesAt({150, 150}), ElementsAre("later", "panel", "ship"));

    world.canvas.Get<Canvas>()->sortingLayerName = "Windows";
    world.Service<SortingLayers>().names = {"Default", "Windows"};
    // "Windows" stands after "Default" in the list and so lies in front of it, which outweighs the
    // order of 5 on the other canvas.
    EXPECT_EQ(NamesAt({10, 10}).front(), "later") << "layers come before orders";
    front.Get<GraphicRaycaster>()->SetEnabled(false);
    EXPECT_THAT(NamesAt({10, 10}), ElementsAre("later", "inner", "panel", "ship"));
    EXPECT_TRUE(world.Service<PointerSource>().IsOverInterface({10, 10}));
    EXPECT_FALSE(world.Service<PointerSource>().IsOverInterface({300, 300})) << "a collider is no interface";
}

TEST_F(PointerTest, GroupsAndMasksKeepPointersAway) {
    Image& view = world.Make<Image>("view", {{0, 0}, {100, 100}});
    view.GetObject().Add<Mask>();
    world.Make<Image>("content", {{0, 0}, {100, 300}}, &view.GetObject());
    EXPECT_THAT(NamesAt({50, 50}), ElementsAre("content", "view"));
    // The point lies on the content, which is 300 high, but outside the mask of 100.
    EXPECT_THAT(NamesAt({50, 200}), IsEmpty());
    auto& group = view.GetObject().Add<CanvasGroup>();
    // The group sits on the view, yet it takes the content out of the hits as well.
    group.blocksRaycasts = false;
    EXPECT_THAT(NamesAt({50, 50}), IsEmpty());
}

TEST_F(PointerTest, APressThatEndsWhereItBeganClicks) {
    Image& button = world.Make<Image>("button", {{0, 0}, {100, 100}});
    world.Make<Image>("label", {{0, 0}, {50, 50}}, &button.GetObject());
    journal.Watch(button.GetObject(), {Notice::Down, Notice::Up, Notice::Click, Notice::Enter, Notice::Exit});
    // The point lies on the label, which has no relay, so the notices go up to the button. Enter
    // comes before down, and exit follows the click because the finger is gone after the lift.
    world.Tap({20, 20});
    EXPECT_THAT(journal.Take(), ElementsAre("button enter", "button down", "button up", "button click", "button exit"));
    world.Press({20, 20});
    world.Lift({200, 200});
    // The finger leaves the button before it is lifted, so exit precedes up and no click follows.
    // A cancelled touch also gives up without a click.
    EXPECT_THAT(journal.Take(), ElementsAre("button enter", "button down", "button exit", "button up"));
    world.Press({20, 20});
    world.Touch({20, 20}, PointerState::Phase::Cancelled);
    EXPECT_THAT(journal.Take(), ElementsAre("button enter", "button down", "button up", "button exit"));
}

TEST_F(PointerTest, ADragBeginsBeyondTheThresholdAndTakesTheClickAway) {
    Image& list = world.Make<Image>("list", {{0, 0}, {400, 400}});
    Image& row = world.Make<Image>("row", {{0, 0}, {400, 100}}, &list.GetObject());
    journal.Watch(list.GetObject(), {Notice::BeginDrag, Notice::Drag, Notice::EndDrag});
    journal.Watch(row.GetObject(), {Notice::Down, Notice::Up, Notice::Click});
    world.Press({50, 50});
    world.Move({50, 55});
    world.Lift({50, 55});
    EXPECT_THAT(journal.Take(), ElementsAre("row down", "row up", "row click"));
    world.Press({50, 50});
    world.Move({50, 70});
    world.Move({50, 70});
    world.Move({50, 90});
    world.Lift({50, 90});
    // Moving by 5 stayed a click, moving by 20 begins a drag. The row hears the press but watches
    // no drag, so the list above it gets that part. The row's up comes right after the begin,
    // before the first drag notice, and its click is dropped.
    EXPECT_THAT(journal.Take(), ElementsAre("row down", "list begin", "row up", "list drag", "list drag", "list end"));
    world.Service<UiEvents>().dragThreshold = 50;
    world.Press({50, 50});
    // These 40 pixels stay below the new threshold, and (50, 90) is still on the row, which is 100
    // high, so the press counts as a click.
    world.Move({50, 90});
    world.Lift({50, 90});
    EXPECT_THAT(journal.Take(), ElementsAre("row down", "row up", "row click"));
}

TEST_F(PointerTest, CollidersGetClicksWhereNoWidgetIsInFront) {
    SceneObject& ship = SceneObject::Create("ship");
    SceneObject& hull = SceneObject::Create("hull", &ship);
    journal.Watch(ship, {Notice::Click});
    world.Service<PointerSource>().findSceneHits = [&](Vector2, std::vector<SceneHit>& hits) {
        // The hit names the hull, but the relay is on its parent, so the click has to climb. The
        // panel in front swallows the tap although nothing listens there.
        hits.push_back({&hull, 7, {}});
    };
    Image& panel = world.Make<Image>("panel", {{0, 0}, {100, 100}});
    world.Tap({50, 50});
    EXPECT_THAT(journal.Take(), IsEmpty());
    panel.GetObject().SetActive(false);
    world.Tap({50, 50});
    EXPECT_THAT(journal.Take(), ElementsAre("ship click"));
}

TEST_F(PointerTest, PressingElsewhereEndsTheSelection) {
    Button& first = world.Make<Button>("first", {{0, 0}, {100, 100}});
    first.GetObject().Add<Image>();
    Button& second = world.Make<Button>("second", {{200, 0}, {100, 100}});
    second.GetObject().Add<Image>();
    const UiEvents& events = world.Service<UiEvents>();
    journal.Watch(first.GetObject(), {Notice::Select, Notice::Deselect});
    journal.Watch(second.GetObject(), {Notice::Select, Notice::Deselect});
    world.Tap({50, 50});
    EXPECT_EQ(events.Selected(), &first.GetObject());
    world.Tap({250, 50});
    world.Tap({400, 400});
    EXPECT_EQ(events.Selected(), nullptr);
    EXPECT_THAT(journal.Take(), ElementsAre("first select", "first deselect", "second select", "second deselect"));
}

TEST_F(PointerTest, HandlersMayEndWhatTheyStandOn) {
    Image& button = world.Make<Image>("button", {{0, 0}, {100, 100}});
    auto& relay = button.GetObject().Add<PointerRelay>();
    // The button goes away inside its own handler, in the middle of the press. The lift that
    // follows must cope with the missing object, without a click and without a complaint.
    relay.Add(Notice::Down, &button, [&](PointerEvent&) { button.GetObject().DestroyNow(); });
    relay.Add(Notice::Click, &journal, [&](PointerEvent&) { journal.lines.push_back("click"); });
    world.Tap({50, 50});
    EXPECT_THAT(journal.Take(), IsEmpty());
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
}  // namespace Engine

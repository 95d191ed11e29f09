/*
 * Checks how touches and the left mouse button become fingers with notices. Calls on Input only
 * announce what happened, and the next step of the world turns it into down, held, up, tap, swipe
 * and gesture notices. The fixture writes these as text into a journal that its Step empties
 * first, so an expected list is that of a single frame, in order. Other tests read the fingers
 * themselves through All, for their positions, their way in the world and the pinch and twist of
 * two of them.
 */
#include "engine/input/Fingers.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/input/FingerLayer.h"
#include "engine/input/Input.h"
#include "engine/template/Operations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Image.h"
#include "engine/view/Cameras.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Stands for an object that a template wires to the layer.
struct TapCounter : Component {
    void OnFingerTap(const FingerPtr& finger) { index = finger->Index(); }
    // Indices start at 0, so -1 means that no tap was heard.
    int index = -1;
};
ENGINE_COMPONENT(TapCounter);
// Lets the wiring in the data find the method by its name.
ENGINE_OPERATION(TapCounter, OnFingerTap);

class FingersTest : public testing::Test {
protected:
    FingersTest() {
        // Each callback keeps its own copy of the name, as the loop's variables are gone when it
        // is called.
        for (const auto& [notices, name] : {std::pair{&fingers.onDown, "down"},
                                            {&fingers.onHeld, "held"},
                                            {&fingers.onUp, "up"},
                                            {&fingers.onTap, "tap"},
                                            {&fingers.onSwipe, "swipe"}})
            notices->Add(
                Callback<void(const FingerPtr&)>::Unowned([this, name = std::string(name)](const FingerPtr& finger) {
                    journal.push_back(name + " " + std::to_string(finger->Index()));
                }));
        fingers.onGesture.Add(Callback<void(const FingerList&)>::Unowned(
            [this](const FingerList& all) { journal.push_back("gesture of " + std::to_string(all.size())); }));
    }

    std::vector<std::string> Step(double seconds = 0.1) {
        journal.clear();
        world.Step(seconds);
        return journal;
    }

    TestWorld world;
    Input& input = world.Service<Input>();
    Fingers& fingers = world.Service<Fingers>();
    std::vector<std::string> journal;
};

TEST_F(FingersTest, AFingerRemembersTheWidgetThatItStartedOn) {
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.Add<Canvas>();
    canvas.Add<GraphicRaycaster>();
    SceneObject& object = SceneObject::Create("close", &canvas);
    object.Add<Image>();
    Button& button = object.Add<Button>();
    // The button covers x and y from 0 to 100, so touches at 90 and 110 lie on either side of its
    // edge.
    button.GetRect().SetEdge(Edge::Left, 0, 100);
    button.GetRect().SetEdge(Edge::Bottom, 0, 100);
    button.onClick.Add(&canvas, [&] { object.DestroyNow(); });
    bool tappedInterface = false;
    fingers.onTap.Add(Callback<void(const FingerPtr&)>::Unowned(
        [&](const FingerPtr& finger) { tappedInterface = finger->StartedOverInterface(); }));

    input.TouchDown(0, {90, 50});
    input.TouchDown(1, {110, 50});
    world.Step(0.1);
    EXPECT_TRUE(fingers.All()[0]->StartedOverInterface());
    EXPECT_FALSE(fingers.All()[1]->StartedOverInterface());
    // The two fingers change places: where they started stays as it was, and only where they are
    // now follows the movement.
    input.TouchMove(0, {110, 50});
    input.TouchMove(1, {90, 50});
    world.Step(0.1);
    EXPECT_TRUE(fingers.All()[0]->StartedOverInterface());
    EXPECT_FALSE(fingers.All()[0]->IsOverInterface());
    EXPECT_TRUE(fingers.All()[1]->IsOverInterface());
    // Cancelled rather than lifted, so that no click takes the button away before the next part.
    input.TouchCancel(0);
    input.TouchCancel(1);
    world.Step(0.1);

    // Turns false when the object is destroyed, which shows that the click happened.
    const Ref<SceneObject> closing(object);
    input.TouchDown(0, {50, 50});
    input.TouchUp(0, {50, 50});
    // A touch that goes down and up at once is spread over two frames, so the tap needs the second
    // step.
    world.Step(0.1);
    world.Step(0.1);
    EXPECT_FALSE(closing);
    EXPECT_TRUE(tappedInterface) << "the click took the button away, but the tap was meant for it";
}

TEST_F(FingersTest, ATapGoesDownIsHeldAndLifted) {
    // The device's number 7 becomes index 0: fingers are counted on their own.
    input.TouchDown(7, {50, 50});
    EXPECT_THAT(Step(), ElementsAre("down 0", "held 0", "gesture of 1"));
    EXPECT_THAT(Step(), ElementsAre("held 0", "gesture of 1"));
    // A shift of 5 is small enough to remain a tap.
    input.TouchUp(7, {55, 50});
    EXPECT_THAT(Step(), ElementsAre("up 0", "tap 0", "gesture of 1"));
    EXPECT_EQ(fingers.All().size(), 1u) << "a lifted finger stays in the list for that frame";
    EXPECT_THAT(Step(), IsEmpty());
}

TEST_F(FingersTest, ATapCountsHoweverSlowTheFramesAre) {
    input.TouchDown(0, {50, 50});
    input.TouchUp(0, {50, 50});
    // The 2 seconds of a frame are far more than the 0.6 that make a touch too long in the next
    // test. A slow frame must not cost the player the tap.
    Step(2);
    EXPECT_THAT(Step(2), ElementsAre("up 0", "tap 0", "gesture of 1"));
}

TEST_F(FingersTest, TapsAndSwipesAreToldApart) {
    struct Case {
        const char* name;
        std::vector<float> path;  ///< x in each frame of 0.1 s
        std::vector<std::string> end;
    };
    // A finger that comes back to its start is no tap, since it moved 30 on the way. A swipe
    // depends on the latest movement: 60 within 0.2 seconds is one, 72 spread over 0.8 is not, and
    // 80 in the last frame is one even after a long rest.
    for (const auto& [name, path, end] :
         {Case{"too long", {0, 0, 0, 0, 0, 0, 0}, {}}, Case{"there and back", {0, 30, 0}, {}},
          Case{"quick and far", {0, 30, 60}, {"swipe 0"}}, Case{"slow and far", {0, 9, 18, 27, 36, 45, 54, 63, 72}, {}},
          Case{"rest and fling", {0, 0, 0, 0, 0, 0, 0, 80}, {"swipe 0"}}}) {
        input.TouchDown(0, {path[0], 0});
        Step();
        // Stops before the last position, which belongs to the lifting.
        for (std::size_t i = 1; i + 1 < path.size(); ++i) {
            input.TouchMove(0, {path[i], 0});
            Step();
        }
        input.TouchUp(0, {path.back(), 0});
        std::vector<std::string> expected{"up 0"};
        expected.insert(expected.end(), end.begin(), end.end());
        expected.push_back("gesture of 1");
        EXPECT_EQ(Step(), expected) << name;
    }
    input.TouchDown(0, {0, 0});
    Step();
    // Short and unmoved, this would have been a tap if it had been lifted.
    input.TouchCancel(0);
    EXPECT_THAT(Step(), ElementsAre("up 0", "gesture of 1")) << "the device took it away";
}

TEST_F(FingersTest, AFingerKnowsWhereItWas) {
    input.TouchDown(0, {10, 10});
    Step();
    const FingerPtr finger = fingers.All()[0];
    input.TouchMove(0, {20, 10});
    Step();
    Step();
    input.TouchMove(0, {40, 15});
    Step();
    // Three steps of 0.1 seconds have passed since the one in which it went down.
    EXPECT_NEAR(finger->Age(), 0.3f, 1e-5f);
    EXPECT_EQ(finger->StartPosition(), Vector2(10, 10));
    // The position of the frame before, not of the start: the movement is (40, 15) - (20, 10) =
    // (20, 5).
    EXPECT_EQ(finger->LastPosition(), Vector2(20, 10));
    EXPECT_EQ(finger->Movement(), Vector2(20, 5));
    EXPECT_EQ(finger->MovementSinceStart(), Vector2(30, 5));
    ASSERT_EQ(finger->Snapshots().size(), 3u) << "only frames in which it moved";
    EXPECT_NEAR(finger->Snapshots()[1].age, 0.1f, 1e-5f);
    EXPECT_EQ(finger->Snapshots()[2].position, Vector2(40, 15));

    // A long drag must not let the snapshots grow without end. Old ones are dropped, but the start
    // position is kept apart from them.
    for (int i = 0; i < 1000; ++i) {
        input.TouchMove(0, {float(i), 0});
        Step();
    }
    EXPECT_LT(finger->Snapshots().size(), 500u);
    EXPECT_EQ(finger->Snapshots().back().position, Vector2(999, 0));
    EXPECT_EQ(finger->StartPosition(), Vector2(10, 10));
}

TEST_F(FingersTest, TheWorldFollowsAFingerAtADepth) {
    // A square screen makes the angle of view the same across as upwards.
    world.Service<Device>().screen.Resize(200, 200);
    input.TouchDown(0, {100, 100});
    Step();
    const FingerPtr finger = fingers.All()[0];
    EXPECT_EQ(finger->WorldMovement(10), Vector3()) << "without a camera";
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
    camera.GetObject().tag = Camera::MainTag;
    camera.fieldOfView = 90;
    // 50 of 200 pixels are a quarter of the width, so a quarter of 20 gives the 5 expected below.
    input.TouchMove(0, {150, 100});
    Step();
    // At a depth of 10 the view is 20 wide.
    EXPECT_LT(Distance(finger->WorldMovement(10), Vector3(5, 0, 0)), 1e-3f);
    // At twice the depth the view is 40 wide, and the same 50 pixels from the middle are 10.
    EXPECT_LT(Distance(finger->Snapshots().back().WorldPosition(20), Vector3(10, 0, 20)), 1e-3f);
    EXPECT_LT(Distance(finger->GetRay().direction, Normalized(Vector3(0.5f, 0, 1))), 1e-4f);
}

TEST_F(FingersTest, TwoFingersPinchAndTwist) {
    // Without two fingers there is nothing to compare, and 1 means no change.
    EXPECT_EQ(PinchRatio(fingers.All()), 1);
    input.TouchDown(0, {0, 0});
    input.TouchDown(1, {100, 0});
    Step();
    EXPECT_EQ(PinchRatio(fingers.All()), 1);
    // The distance shrinks from 100 to 50, and the ratio is old to new: 100 / 50 = 2.
    input.TouchMove(1, {50, 0});
    Step();
    EXPECT_FLOAT_EQ(PinchRatio(fingers.All()), 2) << "above 1 while they move together";
    EXPECT_FLOAT_EQ(Twist(fingers.All()), 0);
    // The distance stays 50 while the line between the fingers turns from the right to straight
    // up.
    input.TouchMove(1, {0, 50});
    Step();
    EXPECT_FLOAT_EQ(PinchRatio(fingers.All()), 1);
    EXPECT_FLOAT_EQ(Twist(fingers.All()), 90) << "counter-clockwise";
    // The new distance is 0, by which the ratio cannot be divided, so it stays at 1.
    input.TouchMove(0, {0, 50});
    Step();
    EXPECT_FLOAT_EQ(PinchRatio(fingers.All()), 1) << "both on one spot";
}

TEST_F(FingersTest, AClearedFingerStaysSilentUntilItGoesDownAgain) {
    input.TouchDown(0, {0, 0});
    Step();
    // The touch is still down on the device, but the finger is forgotten: not even its lifting is
    // told.
    fingers.Clear();
    EXPECT_THAT(Step(), IsEmpty());
    input.TouchUp(0, {0, 0});
    EXPECT_THAT(Step(), IsEmpty());
    input.TouchDown(0, {0, 0});
    // The fixture's listener was added first and still notes the down. The held and gesture
    // notices of the same frame must not follow.
    fingers.onDown.Add(Callback<void(const FingerPtr&)>::Unowned([&](const FingerPtr&) { fingers.Clear(); }));
    EXPECT_THAT(Step(), ElementsAre("down 0")) << "also from inside a notice";
}

TEST_F(FingersTest, TheLayerCanBeSwitchedAndWiredByData) {
    SceneObject& object = SceneObject::Create("layer");
    TapCounter& counter = object.Add<TapCounter>();
    FingerLayer& layer = object.Add<FingerLayer>();
    // Writes the same kind of value that a template holds: a list of targets, each with the name
    // of an operation.
    layer.onTap.Write(Value(Value::List{
        Value(Value::Map{{"target", Value(Ref<Object>(counter))}, {"operation", Value(std::string("OnFingerTap"))}})}));
    // The first step brings the down, the second the up and the tap, whose journal is given back.
    const auto tap = [&] {
        input.TouchDown(0, {0, 0});
        input.TouchUp(0, {0, 0});
        Step();
        return Step();
    };
    tap();
    EXPECT_EQ(counter.index, 0);

    input.TouchDown(1, {0, 0});
    Step();
    // Switching the layer off drops the finger that is down and keeps new ones from starting.
    object.SetActive(false);
    EXPECT_TRUE(fingers.All().empty());
    EXPECT_THAT(tap(), IsEmpty());
    object.SetActive(true);
    EXPECT_THAT(Step(), IsEmpty()) << "a finger that was held meanwhile starts nothing";
    // Touch 1 is still held but silent, so the new finger gets index 0.
    EXPECT_THAT(tap(), testing::Contains("tap 0"));
}

TEST_F(FingersTest, TheLeftMouseButtonIsAFinger) {
    input.MouseMove({5, 5});
    EXPECT_THAT(Step(), IsEmpty());
    input.MouseDown(PointerButton::Left);
    // Pressed and released within one frame, the button is still seen as down first and lifted in
    // the next.
    input.MouseUp(PointerButton::Left);
    EXPECT_THAT(Step(), ElementsAre("down 0", "held 0", "gesture of 1"));
    EXPECT_THAT(Step(), ElementsAre("up 0", "tap 0", "gesture of 1"));
    input.MouseDown(PointerButton::Right);
    EXPECT_THAT(Step(), IsEmpty());
}

}  // namespace
}  // namespace Engine

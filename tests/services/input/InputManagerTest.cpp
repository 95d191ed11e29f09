/*
 * Checks how touches become taps on objects in the scene and on the interface, and how pauses hold
 * them back. Gestures and the interface are two roads into the same list of taps: a tap on the
 * buoy brings a finger along, one on the button brings none and is marked with "!". Input is set
 * first and takes effect when the world steps, so press and release get a frame each. Further
 * tests cover the drag threshold, the search for a target, touch reports and signs that turn to
 * the camera.
 */
#include "services/input/InputManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/Hand.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/UiWorld.h"
#include "engine/view/Camera.h"
#include "engine/view/Collider.h"
#include "events/bus/EventSystem.h"
#include "services/input/CollisionManager.h"
#include "services/input/FingerTapOn3DObject.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/input/LookAtMainCamera.h"

namespace Utility::Input {
namespace {

using testing::ElementsAre;
using Control = InputManager::Control;

/// A buoy in the middle of the screen, before the main camera, and a button at its left edge.
class InputManagerTest : public testing::Test {
protected:
    InputManagerTest() {
        auto& eye = Engine::SceneObject::Create("eye");
        eye.tag = Engine::Camera::MainTag;
        eye.Add<Engine::Camera>();
        buoy.GetTransform().SetPosition({0, 0, 10});
        Listen(buoy, "buoy");
        // The button covers x from 0 to 100, so taps at x = 50 meet it and taps at x = 500 meet
        // the buoy.
        Listen(world.Make<Engine::Image>("button", {{0, 0}, {100, 500}}).GetObject(), "button");
        world.Step();
    }
    void Listen(Engine::SceneObject& object, const char* name) {
        object.Add<TapableObejct>().onTap.Add(Engine::Callback<void(const Engine::FingerPtr&)>::Unowned(
            [this, name](const Engine::FingerPtr& finger) { taps.push_back(name + std::string(finger ? "" : "!")); }));
    }
    std::vector<std::string> Tap(Engine::Vector2 point) {
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, point);
        world.Step();
        input.TouchUp(0, point);
        world.Step();
        return std::exchange(taps, {});
    }
    std::vector<std::string> TapBoth() {
        auto all = Tap({500, 250});
        for (const std::string& tap : Tap({50, 250})) all.push_back(tap);
        return all;
    }

    Engine::UiWorld world;
    std::vector<std::string> taps;
    Engine::SceneObject& buoy = Engine::SceneObject::Create("buoy");
    Engine::SceneObject& hull = Engine::SceneObject::Create("hull", &buoy);
    // The collider sits on hull and the tap target on its parent buoy, so a hit has to find its
    // target upwards.
    Engine::BoxCollider& collider = hull.Add<Engine::BoxCollider>();
    InputManager& manager = *InputManager::Instance();
};

TEST_F(InputManagerTest, PausesAreCountedForEachRoad) {
    EXPECT_THAT(TapBoth(), ElementsAre("buoy", "button!"));
    manager.Pause(Control::All, true);
    EXPECT_THAT(TapBoth(), ElementsAre());
    manager.Resume(Control::Gesture, true);
    manager.Pause(Control::EventSystem, true);
    manager.Resume(Control::EventSystem, true);
    // Gestures are resumed and the interface has 1 + 1 - 1 = 1 pause left. That one keeps the buoy
    // silent too, so a paused interface also holds gestures back.
    EXPECT_THAT(TapBoth(), ElementsAre()) << "one pause of the interface is left";
    manager.Resume(Control::EventSystem, true);
    EXPECT_THAT(TapBoth(), ElementsAre("buoy", "button!"));

    manager.Pause(Control::Gesture, true);
    EXPECT_THAT(TapBoth(), ElementsAre("button!"));
    manager.Pause(Control::Gesture, true);
    // With false this adds no third pause: the two resumes below are enough to free the road.
    manager.Pause(Control::Gesture, false);
    manager.Resume(Control::Gesture, true);
    manager.Resume(Control::Gesture, true);
    EXPECT_THAT(TapBoth(), ElementsAre("buoy", "button!"));
    for (int i = 0; i < 3; ++i) manager.Pause(Control::All, true);
    // With false one call lifts all three pauses.
    manager.Resume(Control::All, false);
    EXPECT_THAT(TapBoth(), ElementsAre("buoy", "button!"));
    EXPECT_TRUE(world.complaints.empty());
}

TEST_F(InputManagerTest, AFingerHeldDuringThePauseStartsNoGesture) {
    manager.Pause(Control::EventSystem, true);
    world.Service<Engine::Input>().TouchDown(0, {500, 250});
    world.Step();
    // The pause ends while the finger is down. Its press fell into the pause, so lifting it makes
    // no tap.
    manager.Resume(Control::EventSystem, true);
    world.Service<Engine::Input>().TouchUp(0, {500, 250});
    world.Step();
    EXPECT_THAT(taps, ElementsAre());
}

TEST_F(InputManagerTest, DevelopersSetTheDragThreshold) {
    // A reference, so each check reads the present value. No frame passes before the checks, as
    // the command acts at once.
    const int& threshold = world.Service<Engine::UiEvents>().dragThreshold;
    const auto command = [](std::vector<std::string> parameters) {
        auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
        bus.SendEvent(LocalPmCmdEvent::Allocate("setdragthreshold", std::move(parameters)), true);
    };
    command({"25"});
    EXPECT_EQ(threshold, 25);
    command({});
    EXPECT_EQ(threshold, 25);
    EXPECT_EQ(world.complaints.size(), 1u);
    // A word that is no number sets 0, unlike a missing parameter, which leaves 25 and complains.
    command({"far"});
    EXPECT_EQ(threshold, 0);
}

TEST_F(InputManagerTest, ATapFindsItsTargetAroundTheCollider) {
    using SearchType = FingerTapOn3DObject::SearchType;
    auto& tap = *manager.GetObject().GetInChildren<FingerTapOn3DObject>();
    // Looks on hull alone, which has the collider but no target.
    tap.search = SearchType::GetComponent;
    EXPECT_THAT(Tap({500, 250}), ElementsAre());
    EXPECT_FALSE(tap.lastTapableObejct);
    Listen(Engine::SceneObject::Create("flag", &hull), "flag");
    tap.search = SearchType::GetComponentInChildren;
    EXPECT_THAT(Tap({500, 250}), ElementsAre("flag"));
    tap.layerMask = 0;
    EXPECT_THAT(Tap({500, 250}), ElementsAre());
}

TEST_F(InputManagerTest, FingerAndMouseAreReportedWithWhatTheyTouch) {
    auto& collisions = Engine::SceneObject::Create("collisions").Add<CollisionManager>();
    std::vector<std::string> heard;
    const auto listen = [&](CollisionManager::TouchEventHandler& handler) {
        handler.Add(CollisionManager::TouchEventHandler::Function::Unowned(
            [&](const CollisionManager::TouchInformation& touch, bool injectGUI, Engine::SceneObject* object) {
                heard.push_back(std::to_string(int(touch._Type)) + " " + std::to_string(int(touch._TouchDelta.x)) +
                                (injectGUI ? " interface" : "") + (object ? " " + object->Name() : ""));
            }));
    };
    listen(collisions.pressEventHandler);
    listen(collisions.moveEventHandler);
    listen(collisions.releaseEventHandler);
    auto& input = world.Service<Engine::Input>();
    input.TouchDown(4, {500, 250});
    world.Step();
    // Finger 4 was down first and is the one followed; finger 5 on the button brings no report of
    // its own.
    input.TouchDown(5, {50, 250});
    world.Step();
    input.TouchMove(4, {50, 250});
    world.Step();
    input.TouchUp(4, {50, 250});
    world.Step();
    // A line holds the type, the x of the delta and what was touched. The delta is old minus new,
    // 500 - 50 = 450, and the object is hull, which has the collider, not buoy.
    EXPECT_THAT(heard, ElementsAre("0 0 hull", "2 450 interface", "1 0 interface"));

    input.TouchUp(5, {50, 250});
    world.Step();
    world.Step();
    heard.clear();
    Engine::Hand mouse;
    mouse.Press({500, 250});
    world.Step();
    mouse.Move({50, 250});
    world.Step();
    mouse.Lift({50, 250});
    world.Step();
    EXPECT_THAT(heard, ElementsAre("0 0 hull", "2 450 interface", "1 0 interface"));
}

TEST_F(InputManagerTest, ASignTurnsItsFrontToTheCamera) {
    buoy.Add<LookAtMainCamera>();
    buoy.GetTransform().SetPosition({5, -3, 0});
    world.Step();
    // Seen from the camera at the origin the sign lies towards (5, -3, 0). Its z axis points the
    // same way, away from the camera, with the height left out, which gives (1, 0, 0).
    const Engine::Vector3 forward = buoy.GetTransform().Rotation() * Engine::Vector3{0, 0, 1};
    EXPECT_NEAR(forward.x, 1, 1e-5);
    EXPECT_NEAR(forward.y, 0, 1e-5);
}

}  // namespace
}  // namespace Utility::Input

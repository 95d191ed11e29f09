/*
 * Drives a camera controller with simulated touches, keys and direct calls, and checks where its
 * rig comes to stand. Each test builds a fresh RigWorld, gives it input or an order, and then
 * steps the time, because drags, glides and smooth moves advance within a step of the world.
 * Motion runs in fixed steps of 0.016 seconds whatever the length of a frame, and many expected
 * numbers follow from that. Notices are counted through an overridden hook.
 */
#include "render/camera/CameraControllerBase.h"

#include "engine/view/Cameras.h"
#include "render/camera/CameraWorld.h"
#include "render/devtools/DemoSwitches.h"
#include "render/environment/DistanceLODSwitcher.h"

namespace {

using Engine::Vector2;
using Engine::Vector3;

struct CountingCamera : CameraControllerBase {
    void OnOverNotifyThreshold() override { ++notices; }
    int notices = 0;
};
ENGINE_COMPONENT(CountingCamera);

/// The camera hangs 40 above the origin and looks down at (0, 0, 40).
struct RigWorld : CameraWorld {
    RigWorld() {
        eye.SetParent(&rig);
        eye.SetLocalEulerAngles({45, 0, 0});
        rig.SetPosition({0, 40, 0});
        controller.mainCamera = camera;
        controller.cameraTranslateTransform = rig;
        controller.cameraRotationTransform = eye;
        // Centre and size: the rig may go from -100 to 100 in x and z, and from 10 to 60 in
        // height.
        controller.translateBound = Engine::Bounds{{0, 35, 0}, {200, 50, 200}};
        controller.scaleMultipler = 0.1f;
        controller.scaleThreshold = 0.02f;
        controller.turningBackY = 20;
        controller.turningBackSpeed = 0.75f;
        controller.smoothMoveCurve = controller.speedDownCurve = Engine::Curve::Straight({0, 1}, {1, 0.5f});
        controller.speedDwonMaxStartSpeed = 100;
        controller.speedDownMultiplier = 0.03f;
        controller.speedDownDuration = 1;
        controller.swipThreshold = 0.1f;
        controller.notifyOverDistanceThreshold = 5;
        // A frame of no length runs once the fields are set, so a test begins with a world that
        // has used them and with no motion due.
        Step(0);
    }

    /// To the right at 600 pixels a second, for a sixth of one. Answers where the rig is when the finger is lifted.
    Vector3 Swipe(int frameRate, double pause = 0) {
        Vector2 finger{500, 360};
        input.TouchDown(0, finger);
        Step(1.0 / frameRate);
        // At 30, 60 and 144 frames a second this makes 5, 10 and 24 moves of 20, 10 and about 4.17
        // pixels, so the finger covers 100 pixels each time. A rate that 6 does not divide would
        // fall short.
        for (int frame = 0; frame < frameRate / 6; ++frame) {
            input.TouchMove(0, finger += {600.0f / float(frameRate), 0});
            Step(1.0 / frameRate);
        }
        // One long frame with a resting finger leaves no speed for a fling.
        if (pause > 0) Step(pause);
        const Vector3 released = rig.Position();
        input.TouchUp(0, finger);
        Skip(3, 1.0 / frameRate);
        return released;
    }
    void Spread(float pixels) {
        input.TouchMove(0, {640 - pixels, 360});
        input.TouchMove(1, {640 + pixels, 360});
        Step(0.016);
    }

    // The rig is taken from the controller, so the controller has to be declared first.
    CountingCamera& controller = Engine::SceneObject::Create("Rig").Add<CountingCamera>();
    Engine::Transform& rig = controller.GetTransform();
};

TEST(CameraControllerBase, AFlingEndsAtTheSamePointAtEveryFrameRate) {
    std::vector<Vector3> glides, rests;
    for (const int frameRate : {30, 60, 144}) {
        RigWorld world;
        const Vector3 released = world.Swipe(frameRate);
        glides.push_back(world.rig.Position() - released);
        rests.push_back(world.rig.Position());
    }
    // The rig goes left when the finger goes right. The glide alone must agree within 0.01, while
    // the resting place also contains the drag before it and is allowed 0.1.
    EXPECT_LT(glides[0].x, -5);
    EXPECT_THAT(glides, testing::Each(IsAt(glides[0])));
    for (const Vector3 rest : rests) EXPECT_LT(Distance(rest, rests[0]), 0.1f);
}

TEST(CameraControllerBase, TheWorldFollowsTheFingerAndStaysWhenItRests) {
    RigWorld world;
    world.Swipe(60, 0.2);
    // The point starts in the middle of the view, at 640, and goes the finger's 100 pixels.
    EXPECT_NEAR(world.camera.WorldToScreenPoint({0, 0, 40}).x, 740, 2);
    EXPECT_EQ(world.rig.Position().y, 40);

    world.controller.ignoreUseInput = true;
    const Vector3 before = world.rig.Position();
    world.Swipe(60);
    EXPECT_EQ(world.rig.Position(), before);
}

TEST(CameraControllerBase, StepsAreWholeAndKeepWhatIsLeftOfAFrame) {
    RigWorld world;
    world.controller.speedDownMultiplier = 0;
    // The rig moves against the given speed: 60 a second in x and -80 in z.
    world.controller.DoSpeedDown({-300, 0, 400});  // cut to 100, which is 1.6 a step
    // Of 0.05 seconds, 3 steps use 0.048 and 0.002 is left. With 0.013 more there is 0.015, too
    // little for a step, and the last 0.002 makes 0.017, enough for the fourth.
    for (const auto& [seconds, steps] : {std::pair{0.05, 3}, {0.013, 3}, {0.002, 4}}) {
        world.Step(seconds);
        EXPECT_THAT(world.rig.Position(), IsAt(Vector3(0, 40, 0) + Vector3(0.6f, 0, -0.8f) * 1.6f * float(steps)));
    }
    // Each axis stops at the box by itself: z is at -100 after 1.25 seconds, and x still goes on
    // to 100.
    world.Skip(5);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(100, 40, -100)));
}

TEST(CameraControllerBase, APinchRunsAlongTheViewAndSpringsBackFromBelow) {
    RigWorld world;
    world.controller.DoSpeedDown({50, 0, 0});
    world.input.TouchDown(0, {540, 360});
    world.input.TouchDown(1, {740, 360});
    world.Step(0.016);
    world.Spread(200);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(0, 40, 0))) << "young fingers only stop the glide";

    world.Step(0.1);
    // The fingers go from 400 to 404 pixels apart, a change of 0.01 against a threshold of 0.02.
    world.Spread(202);
    EXPECT_EQ(world.rig.Position().y, 40) << "within the threshold";
    // The ratio is 404 / 202, so it counts from the frame before, even though that one moved
    // nothing. At a pitch of 45 degrees, 10 up is also 10 back.
    world.Spread(101);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(0, 50, -10))) << "50 x 2 x 0.1 higher";
    // Spreading lowers the rig until the box ends at height 10. It stays on the line of view, so z
    // stops at 30.
    for (float pixels = 110; pixels < 500; pixels *= 1.1f) world.Spread(pixels);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(0, 10, 30)));

    world.input.TouchUp(0, {200, 360});
    world.input.TouchUp(1, {1080, 360});
    world.Step(0.016);
    // turningBackSpeed is the way of one step, not of a second.
    EXPECT_FLOAT_EQ(world.rig.Position().y, 10.75f);
    world.Skip(1);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(0, 20, 20)));
}

TEST(CameraControllerBase, OnlyCentringKeepsToTheBox) {
    RigWorld world;
    world.controller.smoothMoveSpeed = 100;
    // From height 40 a ground point at z 50 is centred with the rig at z 10. Its x of 300 is held
    // at 100.
    world.controller.MoveTargetPositionToScreenCenterSmoothly({300, 0, 50});
    world.Step(0.017);
    EXPECT_NEAR(Distance(world.rig.Position(), Vector3(0, 40, 0)), 1.6f, 0.01f);
    world.Skip(3);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(100, 40, 10)));

    world.controller.MoveToTargetPositionSmoothy({150, 5, 0});
    world.Skip(3);
    EXPECT_EQ(world.rig.Position(), Vector3(150, 5, 0));

    world.controller.MoveToTargetPositionSmoothy({150.3f, 5, 0});
    // Without speed, only the jump can cover the last 0.3.
    world.controller.smoothMoveSpeed = 0;
    world.Step(0.017);
    EXPECT_EQ(world.rig.Position(), Vector3(150.3f, 5, 0)) << "so close, it jumps";
}

TEST(CameraControllerBase, FollowsUntilItIsStoppedOrTheTargetIsGone) {
    RigWorld world;
    Engine::SceneObject& ship = Engine::SceneObject::Create("Ship");
    world.controller.SetFollowTarget(&ship.GetTransform());
    ship.GetTransform().SetPosition({7, 0, 50});
    world.Step();
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(7, 40, 10)));

    // A push ends the pull towards the target, or the next step would bring the rig back to x 7.
    // The target is still reported.
    world.controller.MoveDelta({1, 0, 0});
    world.Step();
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(8, 40, 10)));
    EXPECT_EQ(world.controller.FollowingTarget(), &ship.GetTransform());

    world.controller.SetFollowTarget(&ship.GetTransform());
    ship.DestroyNow();
    world.Steps(2);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3(8, 40, 10)));
}

TEST(CameraControllerBase, TellsOfJumpsAndOfLongWaysOnly) {
    RigWorld world;
    for (int jump = 0; jump < 2; ++jump) world.controller.MoveToTargetPosition({0, 40, 0});
    EXPECT_EQ(world.controller.notices, 2);
    // The third push passes the threshold of 5 with 6, and the last two add only 4.
    for (int push = 0; push < 5; ++push) world.controller.MoveDelta({2, 0, 0});
    EXPECT_EQ(world.controller.notices, 3);

    EXPECT_TRUE(DistanceLODSwitcher::isUpdateImmediately());
    world.Step();
    EXPECT_FALSE(DistanceLODSwitcher::isUpdateImmediately());

    world.controller.SetEnabled(false);
    EXPECT_EQ(world.Service<Engine::Cameras>().Main(), nullptr);
}

TEST(CameraControllerBase, TheFreeCameraTurnsByKeysAndTiltsWithTheHeight) {
    RigWorld world;
    world.input.KeyDown(Engine::Key::E);
    world.Skip(1);
    EXPECT_THAT(world.eye.EulerAngles(), IsAt(Vector3(45, 0, 0)));
    world.Service<DemoSwitches>() = {.DemoMode = true, .FreeCam = true};
    world.Skip(1);
    EXPECT_NEAR(world.eye.EulerAngles().y, 45, 1);
    world.input.KeyUp(Engine::Key::E);
    world.input.KeyDown(Engine::Key::Q);
    // The yaw is back at 0 after two short frames, while the earlier rate of 45 degrees a second
    // gives just 0.9 in one.
    world.Step(0.02);
    world.input.KeyUp(Engine::Key::Q);
    world.Step(0.02);
    EXPECT_THAT(world.eye.EulerAngles(), IsAt(Vector3(45, 0, 0)));

    for (const float height : {20.0f, 60.0f}) {
        auto& pose = *world.controller.camTransRange.Add();
        pose.position = Vector3(0, height, 0);
        pose.rotation = Vector3(height, 0, 0);
    }
    world.input.TouchDown(0, {540, 360});
    world.input.TouchDown(1, {740, 360});
    world.Step();
    // Height 30 lies between the two poses and gets a pitch of 30. Height 70 is above both and
    // leaves the pitch as it was.
    for (const float height : {30.0f, 70.0f}) {
        world.controller.MoveToTargetPosition({0, height, 0});
        EXPECT_THAT(world.eye.EulerAngles(), IsAt(Vector3(30, 0, 0)));
    }
}

}  // namespace

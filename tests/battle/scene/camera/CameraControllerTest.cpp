/*
 * Drives the battle camera with fingers and events and reads where its rig ends up. Moving shows
 * in the root's position and zooming in the height of the tilt below it. The rig is wired and
 * stepped twice before a test begins, and from then on input takes effect with the frames that are
 * stepped.
 */
#include "battle/scene/camera/CameraController.h"

#include "battle/scene/camera/CameraModeController.h"
#include "engine/view/Cameras.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/camera/CameraWorld.h"

namespace {

using Engine::Vector3;

/// The rig looks down on the sea from its root, and may move within 100 units.
struct BattleCameraWorld : CameraWorld {
    BattleCameraWorld() {
        EventSystemEntry::Instance();
        tilt.SetParent(&root);
        eye.SetParent(&tilt);
        eye.SetLocalEulerAngles({90, 0, 0});
        controller.moveRoot = root;
        controller.cameraTransisition = tilt;
        controller.cameraMove = camera;
        controller.distance = 20;
        // A centre and a full size, so x and z run from -100 to 100, and the height of zero keeps
        // y at 10.
        controller.positionBound = Engine::Bounds{{0, 10, 0}, {200, 0, 200}};
        for (const float height : {0, 19}) {
            auto& end = controller.camTransRange.Add();
            end->position = Vector3{0, height, 0};
        }
        root.SetPosition({0, 10, 0});
        Steps(2);
    }

    // Tests look at the controller right after this call, without a step, so the event has to be
    // handled when it returns.
    void Send(auto event) { CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event), true); }
    /// One frame in which the finger moves.
    void Drag(float pixels) {
        // Down and move need a frame each, as the way is measured from one frame to the next. The
        // finger stays down, and lifting it is left to the caller.
        input.TouchDown(0, {600, 360});
        Steps(1);
        input.TouchMove(0, {600 + pixels, 360});
        Steps(1);
    }

    Engine::Transform& root = Engine::SceneObject::Create("Root").GetTransform();
    Engine::Transform& tilt = Engine::SceneObject::Create("Tilt").GetTransform();
    CameraController& controller = Engine::SceneObject::Create("Controller").Add<CameraController>();
};

TEST(CameraController, CoastsAfterTheFingerAndStopsAtTheEdge) {
    BattleCameraWorld world;
    world.Drag(100);
    const float first = world.root.Position().x;
    EXPECT_LT(first, -1);
    world.input.TouchUp(0, {700, 360});
    // The coasting adds 0.8 + 0.64 + ... = 4 ways to the two already made, so a first position of
    // -4 comes to rest near -12. After 60 frames the rest of that sum is negligible.
    world.Steps(60);
    // In its frame the way counts twice, and then four fifths of it in each: 5 ways in all after the first.
    EXPECT_NEAR(world.root.Position().x, first / 2 * 6, 0.2f);

    // Only 0.1 is left to the edge, less than one drag moves.
    world.root.SetPosition({-99.9f, 10, 0});
    world.Drag(100);
    world.Steps(60);
    EXPECT_THAT(world.root.Position(), IsAt(Vector3{-100, 10, 0}));
}

TEST(CameraController, GlidesToAPointAndTakesFingersAgain) {
    BattleCameraWorld world;
    world.Send(CameraFocusEvent::Allocate({10, 10, 0}, true));
    EXPECT_TRUE(world.controller.HasFocusTarget());
    // The glide takes 21 frames: after 20 the fingers are still ignored, and the next one frees
    // them and drops the target.
    world.Steps(20);
    EXPECT_TRUE(world.controller.IgnoreInput);
    world.Steps(1);
    EXPECT_FALSE(world.controller.HasFocusTarget());
    EXPECT_FALSE(world.controller.IgnoreInput);
    EXPECT_NEAR(world.root.Position().x, 10, 0.1f);
}

TEST(CameraController, TwoFingersZoomBetweenBothEnds) {
    BattleCameraWorld world;
    const auto spread = [&](float from, float to) {
        // The first pass puts both fingers down and the second moves them, which is told by the
        // value, so the two spreads must differ.
        for (const float pixels : {from, to}) {
            for (const int finger : {0, 1}) {
                const Engine::Vector2 place{640 + (finger == 0 ? -pixels : pixels), 360};
                pixels == from ? world.input.TouchDown(finger, place) : world.input.TouchMove(finger, place);
            }
            world.Steps(1);
        }
        for (const int finger : {0, 1}) world.input.TouchUp(finger, {640, 360});
        world.Steps(2);
        return world.tilt.LocalPosition().y;
    };
    EXPECT_NEAR(spread(200, 100), 1, 0.01f);  // from 1 to 2 on a scale that ends at 20
    // Each gesture goes on from the last one. Here the scale of 2 grows sixtyfold and is held at
    // 20, then the next gesture divides it by 120 and is held at 1.
    EXPECT_EQ(spread(600, 10), 19);
    EXPECT_EQ(spread(5, 600), 0);
    // Zooms away from the lower end first, so that the reset has something to undo.
    spread(200, 100);
    world.Send(ResetCamTransRatioEvent::Allocate());
    EXPECT_EQ(world.tilt.LocalPosition().y, 0);
}

}  // namespace

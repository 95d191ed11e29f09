#include "world/scene/entry/WorldMapCameraController.h"

#include "render/camera/CameraWorld.h"
#include "world/WorldTypes.h"

namespace {

using Engine::Vector3;

/// The camera hangs 20 above the map and looks down at 45 degrees along +z, to a sea at the height 2.
struct MapCameraWorld : CameraWorld {
    MapCameraWorld() {
        eye.SetParent(&rig);
        eye.SetLocalEulerAngles({45, 0, 0});
        rig.SetPosition({50, 20, 50});
        controller.mainCamera = camera;
        controller.cameraTranslateTransform = rig;
        controller.translateBound = Engine::Bounds{{100, 20, 100}, {200, 20, 200}};
        controller.smoothMoveCurve = Engine::Curve::Straight({0, 1}, {1, 1});
        controller.smoothMoveSpeed = 500;
        controller.oceanPlaneY = 2;
        Step(0);
    }

    WorldMapCameraController& controller = Engine::SceneObject::Create("Rig").Add<WorldMapCameraController>();
    Engine::Transform& rig = controller.GetTransform();
};

TEST(WorldMapCameraController, FindsTheSeaUnderTheScreen) {
    MapCameraWorld world;
    EXPECT_THAT(world.controller.CameraForwardHitSeaLevelPosition(), IsAt(Vector3{50, 2, 68}));
    EXPECT_THAT(world.controller.GetPositionOnOceanFromScreenPosition({640, 360}), IsAt(Vector3{50, 2, 68}));
}

TEST(WorldMapCameraController, OnlySmoothMovesLeaveTheBox) {
    MapCameraWorld world;
    const WorldMapPosition corner(1, 0, 0);
    world.controller.MoveWorldPositionToCenter(corner, 2);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3{1, 20, 0})) << "the middle of 2 x 2 tiles, but not beyond the box";
    world.controller.MoveWorldPositionToCenterSmoothly(corner, 2);
    world.Steps(120);
    EXPECT_LT(world.rig.Position().z, -15);
}

TEST(WorldMapCameraController, ShowsATileBesideAWindow) {
    MapCameraWorld world;
    world.controller.MoveWorldPositionToLeft({1, 100, 100}, 2);
    const Vector3 seen = world.camera.WorldToViewportPoint({101, 0, 101});
    EXPECT_NEAR(seen.x, 0.25, 0.001);
    EXPECT_NEAR(seen.y, 0.5, 0.001);
}

}  // namespace

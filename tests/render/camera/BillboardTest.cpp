/*
 * Checks the components that turn objects towards the camera or a target. CameraWorld supplies the
 * scene and its camera and advances the frames, and each test moves something, steps on and
 * compares directions. The number of steps is part of what is tested, since a change made after
 * the manager has run in a frame shows only in the next one.
 */
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/Tween.h"
#include "render/camera/CameraWorld.h"
#include "render/camera/FaceCamera.h"
#include "render/camera/FaceCameraManager.h"
#include "render/camera/FaceTargetAPI.h"
#include "render/camera/ForwardMainCamera.h"

namespace {

using Engine::Quaternion;
using Engine::SceneObject;
using Engine::Vector3;

// Leaves the manager to the caller, so that it can be added before or after the billboards.
FaceCamera& AddBillboard(Vector3 position) {
    SceneObject& object = SceneObject::Create("Billboard");
    object.GetTransform().SetPosition(position);
    object.Add<Engine::ParticleRenderer>();
    return object.Add<FaceCamera>();
}

TEST(FaceCamera, FollowsTheCameraAndItsOwnMovesAndThenRests) {
    CameraWorld world;
    world.camera.GetObject().Add<FaceCameraManager>();
    Engine::Transform& board = AddBillboard({0, 0, 10}).GetTransform();
    world.Steps(3);
    EXPECT_THAT(board.Forward(), IsAt(Vector3(0, 0, -1)));

    Engine::RotateTo(world.eye, Quaternion::Euler({10, 15, 0}), 0.1f);  // after the manager's step
    world.Steps(10);
    // The billboard looks back at the viewer, so its forward direction is the reverse of the
    // camera's.
    EXPECT_THAT(board.Forward(), IsAt(-world.eye.Forward()));
    EXPECT_THAT(board.Up(), IsAt(world.eye.Up()));

    board.SetRotation({});
    world.Step();
    EXPECT_THAT(board.Forward(), IsAt(Vector3(0, 0, 1))) << "only in the next frame";
    world.Step();
    EXPECT_THAT(board.Forward(), IsAt(-world.eye.Forward()));

    board.SetRotation({});
    // Clearing the mark hides the billboard's own move, and the camera rests, so there is no
    // reason to turn it.
    board.ClearChanged();
    world.Steps(3);
    EXPECT_THAT(board.Forward(), IsAt(Vector3(0, 0, 1))) << "nobody turns what has not moved";
}

TEST(FaceCamera, FindsALateManagerAlsoWhileItIsUnseen) {
    CameraWorld world;
    FaceCamera& board = AddBillboard({0, 0, 10});
    FaceCamera& doomed = AddBillboard({0, 0, 12});
    world.Steps(2);
    world.eye.SetEulerAngles({0, 180, 0});
    world.Steps(2);
    ASSERT_FALSE(board.IsEnabled());

    world.camera.GetObject().Add<FaceCameraManager>().reverseFace = true;
    world.Steps(2);
    // Still unturned, because the billboard is out of view. With reverseFace it would otherwise
    // look along the camera, towards -z.
    EXPECT_EQ(board.GetTransform().Rotation(), Quaternion());
    // Destroyed while disabled, so the manager must cope with its absence once the camera turns
    // back.
    doomed.GetObject().Destroy();
    world.eye.SetEulerAngles({0, 10, 0});
    world.Steps(2);
    EXPECT_THAT(board.GetTransform().Forward(), IsAt(world.eye.Forward()));
}

TEST(ForwardMainCamera, TurnsAtItsIntervalButAtOnceForAnotherCamera) {
    CameraWorld world;
    auto& board = SceneObject::Create("Label").Add<ForwardMainCamera>();
    board.useX = board.useZ = true;
    board.sampeInterval = 1;
    world.Step();
    world.eye.SetEulerAngles({40, 90, 0});
    // 0.8 seconds lie within the interval of 1, and the further 0.3 make 1.1 and pass it. The
    // camera's pitch of 40 degrees drops out, leaving a level direction.
    world.Skip(0.8);
    EXPECT_THAT(board.GetTransform().Forward(), IsAt(Vector3(0, 0, -1)));
    world.Skip(0.3);
    EXPECT_THAT(board.GetTransform().Forward(), IsAt(Vector3(-1, 0, 0)));

    world.camera.SetEnabled(false);
    SceneObject::Create("Other").Add<Engine::Camera>().GetObject().tag = Engine::Camera::MainTag;
    // A single step suffices here, as another main camera does not wait for the interval.
    world.Step();
    EXPECT_THAT(board.GetTransform().Forward(), IsAt(Vector3(0, 0, -1)));
}

TEST(FaceTargetAPI, AimsOnTheLevelAndGivesThePartBackToItsAnimator) {
    CameraWorld world;
    auto& animator = SceneObject::Create("Ship").Add<Engine::Animator>();
    auto& aim = SceneObject::Create("Turret", &animator.GetObject()).Add<FaceTargetAPI>();
    Engine::Transform& turret = aim.GetTransform();
    aim.sourcePoint = turret;
    aim.rotateInvoker.Add(&turret, [&turret](Quaternion rotation) { turret.SetRotation(rotation); });

    aim.SmoothFaceTarget(Vector3(10, 30, 0));
    // The target's height of 30 is ignored, which leaves a turn of 90 degrees, and one smooth call
    // covers half of it.
    EXPECT_THAT(turret.EulerAngles(), IsAt(Vector3(0, 45, 0)));
    EXPECT_FALSE(animator.IsEnabled());
    // From 350 to 10 degrees is 20 the short way, and half of that ends at 0. The mean of the two
    // numbers would be 180, facing backwards.
    turret.SetEulerAngles({0, 350, 0});
    aim.SmoothFaceTarget(Quaternion::Euler({0, 10, 0}) * Vector3::Forward());
    EXPECT_THAT(turret.Forward(), IsAt(Vector3(0, 0, 1))) << "the shorter way round";
    aim.FaceTarget(Vector3(10, 30, 0));
    EXPECT_THAT(turret.Forward(), IsAt(Vector3(1, 0, 0)));

    // The turret is back in its rest direction while the animator is still off, and only a few
    // steps after the last call does the animator take over again.
    for (int frame = 0; frame < 58; ++frame) {
        aim.SmoothStopFaceTarget();
        world.Step();
    }
    EXPECT_THAT(turret.Forward(), IsAt(Vector3(0, 0, 1)));
    EXPECT_FALSE(animator.IsEnabled());
    world.Steps(4);
    EXPECT_TRUE(animator.IsEnabled());
}

}  // namespace

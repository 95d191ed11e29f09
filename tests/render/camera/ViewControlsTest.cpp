/*
 * Checks four view controls by feeding a CameraWorld with input and reading transforms after some
 * frames: a first person camera, its glide after a drag, an image that is panned and pinched, and
 * a spawner that fills the view with copies. Input takes effect in the next step, so each change
 * is followed by at least one. Expected places are given in world, canvas or viewport units,
 * depending on the control.
 */
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "render/camera/CameraWorld.h"
#include "render/camera/FirstPersonCameraControler.h"
#include "render/camera/LineRenderPerformanceObserver.h"
#include "render/camera/LinerRenderControler.h"
#include "render/camera/ScreenMove.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;

TEST(FirstPersonCameraControler, LooksWithTheMouseAndTakesOneKeyAFrame) {
    CameraWorld world;
    world.camera.GetObject().Add<FirstPersonCameraControler>();
    world.input.KeyDown(Engine::Key::D);
    world.input.KeyDown(Engine::Key::W);
    world.Steps(2);
    world.input.KeyUp(Engine::Key::W);
    world.Steps(2);
    // W alone counts while both keys are down, and x is still 0 after two more frames with just D
    // held.
    EXPECT_THAT(world.eye.Position(), IsAt(Vector3(0, 0, 20)));

    world.input.MouseMove({100, 100});
    world.input.MouseDown(Engine::PointerButton::Right);
    world.Step();
    world.input.MouseMove({150, 75});
    world.Step();
    // The mouse went 50 right and 25 down, which asks for a yaw of 40 and a pitch of 20. The first
    // frame covers a quarter of that, and the rest follows while the mouse stands still.
    EXPECT_LT(Angle(world.eye.Rotation(), Engine::Quaternion::Euler({5, 10, 0})), 0.1f);
    world.Skip(2);
    EXPECT_LT(Angle(world.eye.Rotation(), Engine::Quaternion::Euler({20, 40, 0})), 0.1f);
}

TEST(FirstPersonCameraControler, OnlyAQuickDragGlidesOn) {
    // The drag of 100 pixels moves the eye 10 either way, and the quick one adds a glide of 50.
    // The pitch of 30 degrees does not bend the way downwards.
    for (const auto& [seconds, way] : {std::pair{0.1, 10 + 50.0f}, {0.3, 10.0f}}) {
        CameraWorld world;
        world.eye.SetEulerAngles({30, 0, 0});
        world.camera.GetObject().Add<CollisionManager>();
        world.camera.GetObject().Add<FirstPersonCameraControler>();
        world.Step();
        world.input.TouchDown(0, {100, 100});
        world.Step(seconds);
        world.input.TouchMove(0, {100, 200});
        world.Step(seconds);
        world.input.TouchUp(0, {100, 200});
        world.Skip(3);
        EXPECT_LT(Distance(world.eye.Position(), Vector3(0, 0, way)), 0.11f) << seconds;
    }
}

TEST(ScreenMove, PansAsFarAsItHasGrownAndFadesWhenLarge) {
    CameraWorld world;
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.Add<Engine::Canvas>();
    canvas.Add<Engine::GraphicRaycaster>();
    auto& image = SceneObject::Create("Map", &canvas).Add<Engine::Image>();
    image.GetRect().SetSize({400, 300});
    auto& move = image.GetObject().Add<ScreenMove>();
    move.scaleTarget = image.GetObject();
    const auto drag = [&] {
        world.input.TouchDown(0, {640, 360});
        for (const float x : {640.0f, 670.0f, 1200.0f}) {
            world.input.TouchMove(0, {x, 1000 - x});
            world.Steps(2);
        }
        world.input.TouchUp(0, {1200, -200});
        world.Steps(2);
    };
    // The fingers start 100 * ratio pixels apart and end 100 apart, and this enlarges the image.
    const auto pinchBy = [&](float ratio) {
        world.input.TouchDown(0, {100, 700});
        world.input.TouchDown(1, {100 + 100 * ratio, 700});
        world.Steps(2);
        world.input.TouchMove(1, {200, 700});
        world.Step();
        world.input.TouchUp(0, {100, 700});
        world.input.TouchUp(1, {200, 700});
        world.Steps(2);
    };

    drag();
    // At its first size the image has no room to move, however long the drag.
    EXPECT_THAT(image.GetRect().LocalPosition(), IsAt(Vector3()));
    pinchBy(2);
    drag();
    // The drag asks for 560 each way, but half of the growth is the limit: 400 / 2 = 200 across
    // and 300 / 2 = 150 down.
    EXPECT_THAT(image.GetRect().LocalPosition(), IsAt(Vector3(200, -150, 0)));
    EXPECT_EQ(image.GetColor().a, 1);
    pinchBy(3);
    // Growth ends at 4, although 2 * 3 would be 6. Only x and y grow.
    EXPECT_THAT(image.GetRect().LocalScale(), IsAt(Vector3(4, 4, 1)));
    EXPECT_EQ(image.GetColor().a, 0);
}

TEST(SceneObjectFitCameraSpawner, FillsTheViewAtTheDepthThatIsSet) {
    CameraWorld world;
    world.eye.SetPosition({3, 4, 5});
    world.eye.SetEulerAngles({20, 70, 0});
    auto& spawner = SceneObject::Create("Probe").Add<LineRenderPerformanceObserver>();
    spawner._targetTemplate = world.Service<Engine::Templates>().Read(R"({"name": "Line"})", "test");
    spawner._offestDepthRatio = 0.1f;
    std::size_t balls = 0;
    // Drawings are those of the current frame, so they are counted inside it.
    world.AddStep(Engine::Stage::Late, [&] { balls = world.Service<Engine::Graphics>().DrawnInFrame().size(); });
    world.Step();
    const auto seen = [&](Vector3 place) { return world.camera.WorldToViewportPoint(place); };
    // Ratio 0 means a depth of 0.3 and ratio 0.1 means 100.27. The target stands half way: (0.3 +
    // 100.27) / 2 = 50.285.
    EXPECT_THAT(seen(world.Service<LinerRenderControler::Target>()._targetPosition),
                IsAt(Vector3(0.5f, 0.5f, 50.285f)));
    EXPECT_EQ(balls, 1u);

    spawner.RebuildAllSceneObjects();
    world.Step();
    const auto copies = spawner._rootSceneObject->GetTransform().Children();
    ASSERT_EQ(copies.size(), 100u);
    // The copies form rows of ten, so number 92 is in row 9 and column 2, at 0.9 up and 0.2
    // across.
    EXPECT_THAT(seen(copies[0]->Position()), IsAt(Vector3(0, 0, 100.27f)));
    EXPECT_THAT(seen(copies[92]->Position()), IsAt(Vector3(0.2f, 0.9f, 100.27f)));

    copies[0]->SetPosition({});
    // Setting the same value again moves nothing, so the displaced copy stays. A new value puts
    // the existing copies in their places.
    SetField(spawner, "_offestDepthRatio", Engine::ToValue(0.1f));
    EXPECT_EQ(copies[0]->Position(), Vector3());
    SetField(spawner, "_offestDepthRatio", Engine::ToValue(0.0f));
    EXPECT_THAT(seen(copies[0]->Position()), IsAt(Vector3(0, 0, 0.3f)));
}

}  // namespace

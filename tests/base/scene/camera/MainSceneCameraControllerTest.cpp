/*
 * Moves the camera rig of the port by events and by direct calls, and checks what is in the middle
 * of the view and how high the rig stands. The rig is instantiated from the world's content, and
 * its height before the first step serves as the measure for later ones. Smooth moves need skipped
 * time to arrive; the others are complete when the call returns.
 */
#include "base/scene/camera/MainSceneCameraController.h"

#include "base/camera/CameraMoveEvents.h"
#include "base/scene/ambience/AmbienceWorld.h"
#include "render/camera/CameraWorld.h"

namespace {

using Engine::Vector3;

class MainSceneCameraControllerTest : public testing::Test {
protected:
    MainSceneCameraControllerTest() {
        // Counts only the move events that name this camera as their sender.
        CommonUtility::EventSystem::EventSystem::Instance().RegisterListenerWithObject<MainSceneCameraMoveEvent>(
            [this](const MainSceneCameraMoveEvent& event) { told += event.CameraController == &camera; }, &camera);
        world.Step();
    }

    float Height() const { return camera.cameraTranslateTransform->Position().y; }
    bool LooksAt(Vector3 place) const {
        // The middle of the viewport is (0.5, 0.5); the conversion to two dimensions drops the
        // depth.
        return Distance(Engine::Vector2(camera.mainCamera->WorldToViewportPoint(place)), {0.5f, 0.5f}) < 0.001f;
    }

    AmbienceWorld world;
    MainSceneCameraController& camera = *world.Content("CameraRig")->Instantiate().Get<MainSceneCameraController>();
    const float usualHeight = Height();
    int told = 0;
};

TEST_F(MainSceneCameraControllerTest, ReachesTheCornersOfThePortInTwoSeconds) {
    // Sixteen moves in a row with one camera. Neighbouring places differ, so a smooth move cannot
    // already look at its goal when it begins. The moves without focus come first, while the
    // height is still the usual one.
    for (const bool focus : {false, true})
        for (const bool smoothly : {false, true})
            for (const Vector3 space : {Vector3(-40, 1, -2), {29, 1, 17.8f}, {-28, 1, -20.5f}, {0, 1, -25}}) {
                told = 0;
                world.Deliver(MoveMainSceneCameraToEvent::Allocate(space, smoothly, focus));
                EXPECT_EQ(LooksAt(space), !smoothly);
                world.Skip(2);
                EXPECT_TRUE(LooksAt(space)) << focus << smoothly << " " << space.x;
                EXPECT_EQ(Height(), focus ? camera.zoomInY.Get() : usualHeight);
                EXPECT_GT(told, 0);
            }
}

TEST_F(MainSceneCameraControllerTest, GoesBackToTheHeightBeforeTheFirstCloseUp) {
    const Vector3 quay{5, 1, -2}, farOut{500, 0, 0};
    camera.MoveToTargetPositionAtZoomInYSmoothly(quay);
    // No time passes between the two calls, so the zoom is stopped before it has changed the
    // height.
    camera.MoveToRecordY(quay);
    world.Skip(1);
    EXPECT_EQ(Height(), usualHeight) << "without a record it only stops";

    camera.turningBackY = 0;
    // The second record is made at close-up height and must not replace the first, or the way back
    // would end there.
    for (const Vector3 place : {quay, farOut}) {
        camera.RecordY();
        camera.MoveToTargetPositionAtZoomInY(place);
    }
    EXPECT_TRUE(LooksAt(farOut));
    camera.MoveToRecordY(farOut);
    EXPECT_EQ(Height(), usualHeight);
    // Close up, the view could centre a place at x = 500; at the usual height the rig stops at the
    // edge of its bounds.
    EXPECT_EQ(camera.cameraTranslateTransform->Position().x, camera.translateBound->Max().x);

    // No new record is made, so the earlier one must have outlived its first use.
    camera.MoveToTargetPositionAtZoomInY(quay);
    camera.MoveToRecordYSmoothly(quay);
    world.Skip(2);
    EXPECT_TRUE(LooksAt(quay));
    EXPECT_EQ(Height(), usualHeight);
}

TEST_F(MainSceneCameraControllerTest, ANotchOfTheWheelZoomsALittle) {
    auto& input = world.Service<Engine::Input>();
    input.MouseMove({640, 360});
    input.TurnWheel({0, 1});
    world.Skip(1, 1.0 / 60);
    EXPECT_THAT(usualHeight - Height(), testing::AllOf(testing::Gt(2), testing::Lt(6)));
}

}  // namespace

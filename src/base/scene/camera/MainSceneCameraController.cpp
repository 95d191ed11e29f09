/*
 * Turns requests to look at a point into rig positions at a chosen height, either at once or
 * gliding. Close-ups use a fixed height, while the way back uses one that was recorded earlier, so
 * RecordY has to run before the MoveToRecordY calls. An event reaches the same moves.
 */
#include "base/scene/camera/MainSceneCameraController.h"

#include "base/camera/CameraMoveEvents.h"

using Engine::Vector3;

ENGINE_COMPONENT(MainSceneCameraController);

void MainSceneCameraController::OnStart() {
    CameraControllerBase::OnStart();
    RegisterListener(&MainSceneCameraController::OnMoveCameraTo);
}

void MainSceneCameraController::MoveToTargetPositionAtZoomInY(Vector3 position) {
    StopMoving();
    SetCameraPositionAndNotify(GetCameraForwordAtY(position, zoomInY), true);
}

void MainSceneCameraController::MoveToTargetPositionAtZoomInYSmoothly(Vector3 position) {
    MoveToTargetPositionSmoothy(GetCameraForwordAtY(position, zoomInY));
}

void MainSceneCameraController::RecordY() {
    const float height = RigPosition().y;
    // With zoomInY 10, recording at 25 and again at 10 keeps 25, provided both lower limits allow
    // it; a second close-up thus does not lose the way back.
    if (height >= minCameraBoundY && height >= turningBackY && std::abs(height - zoomInY) > 0.00001f) _recordY = height;
}

void MainSceneCameraController::MoveToRecordY(Vector3 position) {
    StopMoving();
    // Unlike a close-up, this view is held inside the bounds.
    if (_recordY >= 0) SetCameraPositionAndNotify(InsideBound(GetCameraForwordAtY(position, _recordY)), true);
}

void MainSceneCameraController::MoveToRecordYSmoothly(Vector3 position) {
    StopMoving();
    if (_recordY >= 0) DoMoveToSmoothly(InsideBound(GetCameraForwordAtY(position, _recordY)));
}

void MainSceneCameraController::OnMoveCameraTo(const MoveMainSceneCameraToEvent& event) {
    // Focus picks the close-up height, Smoothly picks gliding over jumping.
    if (event.Focus && event.Smoothly)
        MoveToTargetPositionAtZoomInYSmoothly(event.TargetPos);
    else if (event.Focus)
        MoveToTargetPositionAtZoomInY(event.TargetPos);
    else if (event.Smoothly)
        MoveTargetPositionToScreenCenterSmoothly(event.TargetPos);
    else
        MoveTargetPositionToScreenCenter(event.TargetPos);
}

void MainSceneCameraController::OnOverNotifyThreshold() {
    SendEvent(MainSceneCameraMoveEvent::Allocate(this, std::nullopt));
}

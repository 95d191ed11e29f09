#pragma once

#include "render/camera/CameraControllerBase.h"

class MoveMainSceneCameraToEvent;

/// The camera of the home port. It comes close to buildings, goes back to the height from which it came, obeys
/// MoveMainSceneCameraToEvent and tells of its moves with MainSceneCameraMoveEvent.
class MainSceneCameraController : public CameraControllerBase {
public:
    Engine::Field<float> zoomInY{this, "zoomInY"};  ///< the height of a close-up

    // A close-up of a point; it may leave the box.
    void MoveToTargetPositionAtZoomInY(Engine::Vector3 position);
    void MoveToTargetPositionAtZoomInYSmoothly(Engine::Vector3 position);

    /// Remembers the height, unless it is that of a close-up or one at which the camera may not rest.
    void RecordY();
    void ClearRecordY() { _recordY = NoRecord; }
    // Looks at the point from the remembered height. Without one the camera only stops.
    void MoveToRecordY(Engine::Vector3 position);
    void MoveToRecordYSmoothly(Engine::Vector3 position);

    void OnStart() override;

protected:
    void OnOverNotifyThreshold() override;

private:
    static constexpr float NoRecord = -1;

    void OnMoveCameraTo(const MoveMainSceneCameraToEvent& event);

    float _recordY = NoRecord;
};

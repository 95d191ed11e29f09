#pragma once

#include <optional>

#include "battle/scene/camera/CameraMode.h"
#include "engine/input/Finger.h"
#include "engine/object/Transform.h"
#include "events/component/BaseComponent.h"

class CameraFocusEvent;
class SetCameraBoundsEvent;
class SetCameraPositionEvent;
class ShakeCameraEvent;
namespace Engine {
class Camera;
}

/// The rig of the battle's camera, which the player moves over the sea. One finger drags it and lets it coast, two
/// fingers zoom and turn. Others lead it with events: see "Orders to the battle camera" in BattleSceneEvents.h.
///
/// The root moves and turns, below it a node rises and tilts with the zoom, and that carries the camera.
class CameraController : public BaseComponent {
public:
    Engine::Field<bool> ignoreGuiFingers{this, "ignoreGuiFingers", true};  ///< rest while a finger is on the interface
    /// The main camera when it is not set.
    Engine::Field<Engine::Camera> cameraMove{this, "cameraMove", Engine::Unset::StaysEmpty};
    /// What is moved; the camera itself when it is not set.
    Engine::Field<Engine::Transform> moveRoot{this, "moveRoot", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> cameraTransisition{this, "cameraTransisition"};  ///< rises and tilts
    Engine::Field<float> distance{this, "distance", 150};    ///< from the camera, of what a finger holds
    Engine::Field<float> multiplier{this, "multiplier", 1};  ///< of the dragging
    Engine::Field<Engine::Bounds> positionBound{this, "positionBound"};
    Engine::FieldList<CameraConfigData> camTransRange{this, "camTransRange"};  ///< both ends of the zoom
    Engine::Field<float> camTransRatio{this, "camTransRatio", 1};              ///< the zoom, from 1 to the next
    Engine::Field<float> camTransRatioMax{this, "camTransRatioMax", 20};
    Engine::Field<bool> restirctCamFreeRotation{this, "restirctCamFreeRotation"};  ///< fingers do not turn it
    Engine::Field<float> lossyRate{this, "lossyRate", 0.8f};  ///< what a frame leaves of the speed that it coasts with

    bool IgnoreInput = false;  ///< one finger moves nothing

    void OnStart() override;
    void OnFrame() override;

    /// Looks from the other side of the battlefield, with the bounds that it has there.
    void TurnAround();
    /// The rig goes into the new box when it next moves.
    void SwitchCameraMode(const CameraMode& mode);
    /// Whether it is on its way to a point.
    bool HasFocusTarget() const { return _focusTarget.has_value(); }

private:
    void SetCameraRootPosition(const SetCameraPositionEvent& event);
    void SetCameraBounds(const SetCameraBoundsEvent& event);
    void ResetCamTransRatio();
    void CameraFocus(const CameraFocusEvent& event);
    void ShakeCamera(const ShakeCameraEvent& event);

    /// False without a camera.
    bool FindRig();
    void TurnByKeys();
    void FollowFingers();
    void Pan(const Engine::Finger& finger);
    void PinchAndTwist(const Engine::FingerList& fingers);
    void Glide();
    void Coast();
    void ApplyCamTransRatio();
    Engine::Vector3 InsideBound(Engine::Vector3 position) const;

    float _defaultRatio = 1;
    std::optional<Engine::Vector3> _focusTarget;
    std::optional<Engine::Vector3> _force;  ///< the way of the last frame, while it coasts
};

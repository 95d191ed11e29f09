#pragma once

#include <optional>

#include "core/state/FiniteState.h"
#include "engine/input/Finger.h"
#include "engine/maths/Quaternion.h"
#include "engine/motion/Curve.h"
#include "events/component/BaseComponent.h"

/// Moves a camera over a flat world that it looks down on. One finger drags the world and flings it, two change the
/// height along the line of view.
///
/// Whatever goes on by itself moves in steps of `simulateInterval`, so it is the same at any frame rate, and begins
/// with the next step. While the controller is enabled its camera is the main one.
class CameraControllerBase : public BaseComponent {
public:
    enum class MovingState { Idle = 0, SpeedDown = 1, MoveToSmoothly = 2, TurningBack = 3, FollowTarget = 4 };

    struct CameraTransData : Engine::Record {
        Engine::Field<Engine::Vector3> position{this, "position"};
        Engine::Field<Engine::Vector3> rotation{this, "rotation"};  ///< in degrees
    };

    Engine::Field<Engine::Camera> mainCamera{this, "mainCamera"};
    Engine::Field<Engine::Camera> uiCamera{this, "uiCamera", Engine::Unset::StaysEmpty};
    /// The rig: what is moved.
    Engine::Field<Engine::Transform> cameraTranslateTransform{this, "cameraTranslateTransform"};
    /// Carries the tilt; only the developers' free camera turns it.
    Engine::Field<Engine::Transform> cameraRotationTransform{this, "cameraRotationTransform",
                                                             Engine::Unset::StaysEmpty};
    /// Where the rig may be. Its bottom and top limit the pinch.
    Engine::Field<Engine::Bounds> translateBound{this, "translateBound"};
    /// About this part of the box's height is one frame of pinching.
    Engine::Field<float> scaleMultipler{this, "scaleMultipler"};
    Engine::Field<float> scaleThreshold{this, "scaleThreshold"};  ///< pinch ratios this close to 1 count for nothing
    Engine::Field<float> turningBackY{this, "turningBackY"};      ///< let go below this height, the rig rises to it
    Engine::Field<float> turningBackSpeed{this, "turningBackSpeed"};  ///< per step
    Engine::Field<float> slideMultiplier{this, "slideMultiplier", 1};
    Engine::Field<float> smoothMoveSpeed{this, "smoothMoveSpeed", 15};  ///< per second
    /// Factor of that speed by the progress, from 0 to 1 in squared distances. It must not begin at 0.
    Engine::Field<Engine::Curve> smoothMoveCurve{this, "smoothMoveCurve"};
    Engine::Field<float> speedDwonMaxStartSpeed{this, "speedDwonMaxStartSpeed"};  ///< the fastest fling, per second
    /// The part of its first speed that a fling loses in each step, times the curve.
    Engine::Field<float> speedDownMultiplier{this, "speedDownMultiplier"};
    Engine::Field<float> speedDownDuration{this, "speedDownDuration"};  ///< seconds over which the curve runs
    Engine::Field<Engine::Curve> speedDownCurve{this, "speedDownCurve"};
    Engine::Field<float> notifyOverDistanceThreshold{this, "notifyOverDistanceThreshold"};
    Engine::Field<bool> ignoreUseInput{this, "ignoreUseInput"};  ///< fingers do nothing; other moves go on
    /// A finger that rests for so many seconds before it is lifted flings nothing; 0 for no limit.
    Engine::Field<float> swipThreshold{this, "swipThreshold"};
    /// Poses of the free camera, in rising height.
    Engine::FieldList<CameraTransData> camTransRange{this, "camTransRange"};
    Engine::Field<float> simulateInterval{this, "simulateInterval", 0.016f};

    Engine::Transform& MainCameraTransform() const;
    /// Stays until CancelFollowTarget, also when another move has ended the following.
    Engine::Transform* FollowingTarget() const { return followTargetCached; }

    /// The place at this height from which the camera looks at the position, or at what it looks at now.
    Engine::Vector3 GetCameraForwordAtY(Engine::Vector3 targetPosition, float y) const;
    Engine::Vector3 GetCameraForwordAtY(float y) const;
    /// False, and nothing is written, unless the height lies between two poses.
    bool GetCameraTransDataAtY(float y, CameraTransData& data) const;

    // These keep the height and stay in the box.
    void MoveTargetPositionToScreenCenter(Engine::Vector3 targetPos);
    void MoveTargetPositionToScreenCenterSmoothly(Engine::Vector3 targetPos);
    /// Until another move begins or the target is gone.
    void SetFollowTarget(Engine::Transform* target);
    virtual void CancelFollowTarget();
    /// Stays in the box.
    void MoveDelta(Engine::Vector3 delta);

    // These take the rig itself to the position, wherever that is.
    /// A move under way goes on from there.
    void MoveToTargetPosition(Engine::Vector3 targetPos);
    void MoveToTargetPositionSmoothy(Engine::Vector3 targetPos);
    virtual void DoMoveToSmoothly(Engine::Vector3 targetPos);
    /// Calls OnOverNotifyThreshold when forced to, or when the rig is far enough from where that was last called.
    virtual void SetCameraPositionAndNotify(Engine::Vector3 newPos, bool forceSendEvt);

    /// Flings the world with this speed; the rig glides the other way.
    virtual void DoSpeedDown(Engine::Vector3 startSpeed);
    virtual void StopMoving();

    /// Has the scene drawn through the full-screen passes for this camera.
    void ConnectToPostRenderManager();

    // Overrides call the base.
    void OnStart() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;

protected:
    void OnDisableFromBase() override;

    virtual void OnFingerUp(const Engine::FingerPtr& finger);
    virtual void OnFingerSet(const Engine::FingerPtr& finger);
    virtual void OnGesture(const Engine::FingerList& fingers);
    virtual void OnOverNotifyThreshold() {}

    Engine::Vector3 RigPosition() const;
    /// The closest point of the box.
    Engine::Vector3 InsideBound(Engine::Vector3 position) const;

    float maxCameraBoundY = 0, minCameraBoundY = 0;
    Engine::Ref<Engine::Transform> followTargetCached;
    Utility::FiniteState<MovingState> movingState{MovingState::Idle};

private:
    Engine::Vector3 Centering(Engine::Vector3 targetPos) const;
    bool IsMeantForScene(const Engine::Finger& finger) const;
    std::optional<Engine::Vector3> FlingOf(const Engine::Finger& finger) const;

    /// False when no more steps are to run in this frame.
    bool Simulate();
    void StepSpeedDown();
    void StepSmoothMove();
    void StepTurningBack();

    bool IsFreeCamera() const;
    void TurnByKeys();

    Engine::Vector3 lastNofityPostion;
    CameraTransData cameraTransData;
    Engine::Quaternion cameraRotation;  ///< the tilt at the start
    float _deltaTime = 0;               ///< since the fling
    float _simulateDeltaTime = 0;       ///< what the steps have left of the frames' time
    Engine::Vector3 _startSpeedWhenSpeedDown, _curSpeedWhenSpeedDown;
    Engine::Vector3 _moveToTargetPos, _moveToStartPos;
};

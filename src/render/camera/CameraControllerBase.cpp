/*
 * Moves a camera rig by fingers, by direct calls and by a small state machine. One finger drags
 * the ground, its release may fling the rig or send it back up, and two fingers change the height.
 * Moves that take time only set movingState; OnFrame then cuts the elapsed time into steps of
 * simulateInterval and lets Simulate carry them out. Whatever shifts the rig ends in
 * SetCameraPositionAndNotify, which also decides when OnOverNotifyThreshold is called. OnStart has
 * to run before the first pinch, because it reads the height limits.
 */
#include "render/camera/CameraControllerBase.h"

#include "core/types/ToInteger.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "render/devtools/DemoSwitches.h"
#include "render/environment/DistanceLODSwitcher.h"
#include "render/post/PostRenderManager.h"

using Engine::Quaternion;
using Engine::Vector3;

ENGINE_COMPONENT(CameraControllerBase);

namespace {

constexpr float YoungestPinchingFinger = 0.1f;  ///< in seconds
// A squared distance, so a smooth move counts as arrived within about 0.32 units.
constexpr float ArrivedWithinSquared = 0.1f;
constexpr float FreeTurnDegreesPerSecond = 45;

/// The direction turns evenly while the length changes evenly.
Vector3 SphericalMix(Vector3 from, Vector3 to, float t) {
    const Vector3 direction = Normalized(from);
    // A zero vector has no direction to turn from or to, so the plain mix takes over. Otherwise
    // lengths 2 and 4 at t = 0.5 give length 3 at half the angle.
    if (direction == Vector3() || Normalized(to) == Vector3()) return Mix(from, to, t);
    return Slerp(Quaternion(), Quaternion::FromTo(from, to), t) * direction * Engine::Mix(Length(from), Length(to), t);
}

}  // namespace

void CameraControllerBase::OnStart() {
    HOTFIX(OnStart);
    // Pinching uses these copies, while InsideBound reads translateBound anew on every call. A
    // bound changed after the start reaches the clamping but not the pinch limits.
    maxCameraBoundY = translateBound->Max().y;
    minCameraBoundY = translateBound->Min().y;
    if (cameraRotationTransform) cameraRotation = cameraRotationTransform->LocalRotation();
}

void CameraControllerBase::OnEnabled() {
    HOTFIX(OnEnabled);
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onUp.Add(this, &CameraControllerBase::OnFingerUp);
    fingers.onHeld.Add(this, &CameraControllerBase::OnFingerSet);
    fingers.onGesture.Add(this, &CameraControllerBase::OnGesture);
    if (mainCamera) mainCamera->GetObject().tag = Engine::Camera::MainTag;
}

// Undoes OnEnabled: the three finger subscriptions go by owner, and the camera gives up the main
// tag. A subscription added there needs its counterpart here.
void CameraControllerBase::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onUp.RemoveOwnedBy(this);
    fingers.onHeld.RemoveOwnedBy(this);
    fingers.onGesture.RemoveOwnedBy(this);
    if (mainCamera) mainCamera->GetObject().tag = "Untagged";
}

void CameraControllerBase::ConnectToPostRenderManager() {
    HOTFIX(ConnectToPostRenderManager);
    if (auto* const manager = PostRenderManager::Instance()) manager->ResetTargetcamera(mainCamera);
}

// Places.

Engine::Transform& CameraControllerBase::MainCameraTransform() const {
    HOTFIX(MainCameraTransform);
    return mainCamera->GetTransform();
}

Vector3 CameraControllerBase::RigPosition() const {
    HOTFIX(RigPosition);
    return cameraTranslateTransform->Position();
}

Vector3 CameraControllerBase::InsideBound(Vector3 position) const {
    HOTFIX(InsideBound, position);
    const Vector3 low = translateBound->Min(), high = translateBound->Max();
    return {std::max(low.x, std::min(position.x, high.x)), std::max(low.y, std::min(position.y, high.y)),
            std::max(low.z, std::min(position.z, high.z))};
}

// Follows the view direction from the given point, forwards or backwards, until it meets height y.
// From height 10 with forward.y = -0.5, reaching y = 0 takes (0 - 10) / -0.5 = 20 lengths of
// forward. A level view never meets another height, so x and z then stay as they are and only y is
// replaced.
Vector3 CameraControllerBase::GetCameraForwordAtY(Vector3 targetPosition, float y) const {
    HOTFIX(GetCameraForwordAtY, targetPosition, y);
    const Vector3 forward = MainCameraTransform().Forward();
    const float way = forward.y == 0 ? 0 : (y - targetPosition.y) / forward.y;
    return {targetPosition.x + forward.x * way, y, targetPosition.z + forward.z * way};
}

Vector3 CameraControllerBase::GetCameraForwordAtY(float y) const {
    HOTFIX(GetCameraForwordAtY, y);
    return GetCameraForwordAtY(RigPosition(), y);
}

// Goes back along the view from the target up to the rig's present height, so that a rig placed
// there looks at the target. The bound is applied last and can therefore push a target near the
// edge out of the centre.
Vector3 CameraControllerBase::Centering(Vector3 targetPos) const {
    HOTFIX(Centering, targetPos);
    return InsideBound(GetCameraForwordAtY(targetPos, RigPosition().y));
}

// Finds the neighbouring pair of entries that encloses y and mixes them. The entries must be in
// order of rising height; with 10 and 20, y = 15 gives part = 0.5. On a height shared by two pairs
// the lower pair wins. With fewer than two entries, or y outside them all, it returns false and
// leaves data untouched.
bool CameraControllerBase::GetCameraTransDataAtY(float y, CameraTransData& data) const {
    HOTFIX(GetCameraTransDataAtY, y, data);
    for (std::size_t i = 1; i < camTransRange.Size(); ++i) {
        const CameraTransData &lower = *camTransRange[i - 1], &upper = *camTransRange[i];
        const float bottom = lower.position->y, top = upper.position->y;
        if (y < bottom || y > top) continue;
        // Two entries of equal height would divide by zero, so the lower one is taken.
        const float part = top > bottom ? (y - bottom) / (top - bottom) : 0;
        data.position = Engine::Mix<Vector3>(lower.position, upper.position, part);
        data.rotation = SphericalMix(lower.rotation, upper.rotation, part);
        return true;
    }
    return false;
}

// Moves.

void CameraControllerBase::MoveTargetPositionToScreenCenter(Vector3 targetPos) {
    HOTFIX(MoveTargetPositionToScreenCenter, targetPos);
    StopMoving();
    SetCameraPositionAndNotify(Centering(targetPos), true);
}

void CameraControllerBase::MoveTargetPositionToScreenCenterSmoothly(Vector3 targetPos) {
    HOTFIX(MoveTargetPositionToScreenCenterSmoothly, targetPos);
    MoveToTargetPositionSmoothy(Centering(targetPos));
}

// Unlike its neighbours, this neither centres the point nor stops a move in progress, and it does
// not apply the bound.
void CameraControllerBase::MoveToTargetPosition(Vector3 targetPos) {
    HOTFIX(MoveToTargetPosition, targetPos);
    SetCameraPositionAndNotify(targetPos, true);
}

void CameraControllerBase::MoveToTargetPositionSmoothy(Vector3 targetPos) {
    HOTFIX(MoveToTargetPositionSmoothy, targetPos);
    StopMoving();
    DoMoveToSmoothly(targetPos);
}

void CameraControllerBase::SetFollowTarget(Engine::Transform* target) {
    HOTFIX(SetFollowTarget, target);
    StopMoving();
    followTargetCached = target;
    movingState.Transit(MovingState::FollowTarget);
}

// Goes to Idle whatever the present state is, so it also ends a fling or a smooth move.
void CameraControllerBase::CancelFollowTarget() {
    HOTFIX(CancelFollowTarget);
    followTargetCached = nullptr;
    movingState.Transit(MovingState::Idle);
}

void CameraControllerBase::MoveDelta(Vector3 delta) {
    HOTFIX(MoveDelta, delta);
    StopMoving();
    SetCameraPositionAndNotify(InsideBound(RigPosition() + delta), false);
}

void CameraControllerBase::DoMoveToSmoothly(Vector3 targetPos) {
    HOTFIX(DoMoveToSmoothly, targetPos);
    _moveToTargetPos = targetPos;
    _moveToStartPos = RigPosition();
    movingState.Transit(MovingState::MoveToSmoothly);
}

void CameraControllerBase::DoSpeedDown(Vector3 startSpeed) {
    HOTFIX(DoSpeedDown, startSpeed);
    // Shortens the speed but keeps its direction: with a maximum of 10, a speed of 25 is scaled by
    // 0.4.
    if (const float speed = Length(startSpeed); speed > 0.0001f && speed > speedDwonMaxStartSpeed)
        startSpeed *= speedDwonMaxStartSpeed / speed;
    _startSpeedWhenSpeedDown = _curSpeedWhenSpeedDown = startSpeed;
    movingState.Transit(MovingState::SpeedDown);
}

void CameraControllerBase::StopMoving() {
    HOTFIX(StopMoving);
    movingState.Transit(MovingState::Idle);
}

// Places the rig and reports it when forced or when it is far enough from the last reported place.
// Measuring from that place, not from the previous position, lets small moves add up: with a
// threshold of 1, steps of 0.4 are reported at the third.
void CameraControllerBase::SetCameraPositionAndNotify(Vector3 newPos, bool forceSendEvt) {
    HOTFIX(SetCameraPositionAndNotify, newPos, forceSendEvt);
    cameraTranslateTransform->SetPosition(newPos);
    // The order matters: cameraTransData is overwritten only when a free camera is being moved
    // with two fingers down.
    if (IsFreeCamera() && Engine::Service<Engine::Fingers>().All().size() == 2 &&
        GetCameraTransDataAtY(newPos.y, cameraTransData))
        cameraRotationTransform->SetLocalEulerAngles(cameraTransData.rotation);
    // Stays set until OnLateFrame clears it.
    DistanceLODSwitcher::isUpdateImmediately() = true;

    const Vector3 position = RigPosition();
    if (!forceSendEvt && Distance(position, lastNofityPostion) <= notifyOverDistanceThreshold) return;
    lastNofityPostion = position;
    OnOverNotifyThreshold();
}

// Fingers.

bool CameraControllerBase::IsMeantForScene(const Engine::Finger& finger) const {
    HOTFIX(IsMeantForScene, finger);
    return !ignoreUseInput && !finger.StartedOverInterface() && !finger.IsOverInterface();
}

void CameraControllerBase::OnFingerSet(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerSet, finger);
    // With a second finger down the movement belongs to OnGesture.
    if (!IsMeantForScene(*finger) || Engine::Service<Engine::Fingers>().All().size() != 1) return;
    StopMoving();
    const Vector3 position = RigPosition();
    const float descent = finger->GetRay().direction.y;
    if (descent == 0) return;  // on the horizon there is no ground to hold
    // The depth is the distance along the finger's ray to the plane y = 0: height 10 and descent
    // -0.5 give 20.
    const Vector3 movement = finger->WorldMovement(std::abs(position.y / descent));
    // Subtracted, so the rig moves against the finger and the ground seems to stick to it.
    SetCameraPositionAndNotify(InsideBound(position - Vector3(movement.x, 0, movement.z) * slideMultiplier), false);
}

void CameraControllerBase::OnFingerUp(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerUp, finger);
    if (!IsMeantForScene(*finger)) return;
    if (Engine::Service<Engine::Fingers>().All().size() == 1) {
        StopMoving();
        if (const auto speed = FlingOf(*finger)) DoSpeedDown(*speed);
    }
    // Comes after the fling, so below turningBackY the climb replaces a fling that was just begun.
    if (RigPosition().y < turningBackY) {
        StopMoving();
        movingState.Transit(MovingState::TurningBack);
    }
}

// Takes the speed over the ground from the last two snapshots: 0.5 units in 0.02 seconds make 25
// units per second. The result is empty when the finger rested too long before it was lifted, did
// not move, or left fewer than two snapshots. A swipThreshold of about 0 turns the resting check
// off.
std::optional<Vector3> CameraControllerBase::FlingOf(const Engine::Finger& finger) const {
    HOTFIX(FlingOf, finger);
    const auto snapshots = finger.Snapshots();
    if (snapshots.size() < 2) return {};
    const Engine::FingerSnapshot &last = snapshots.back(), &before = snapshots[snapshots.size() - 2];
    if (std::abs(swipThreshold) >= 0.00001f && finger.Age() - last.age >= swipThreshold) return {};
    const float depth = RigPosition().y, seconds = last.age - before.age;
    Vector3 way = last.WorldPosition(depth) - before.WorldPosition(depth);
    way.y = 0;
    if (seconds == 0 || way == Vector3()) return {};
    return way / seconds;
}

void CameraControllerBase::OnGesture(const Engine::FingerList& fingers) {
    HOTFIX(OnGesture, fingers);
    if (ignoreUseInput || fingers.size() != 2 || fingers[0]->IsUp() || fingers[1]->IsUp()) return;
    // Runs before the age check, so even a pinch too young to zoom halts the rig.
    StopMoving();
    for (const Engine::FingerPtr& finger : fingers)
        if (finger->StartedOverInterface() || finger->Age() <= YoungestPinchingFinger) return;
    const float ratio = Engine::PinchRatio(fingers);
    if (ratio == 1 || std::abs(ratio - 1) < scaleThreshold) return;

    // The step is a share of the whole height range. With limits 10 and 60, multiplier 0.02 and
    // ratio 1.1 it is 50 * 0.022 = 1.1 upwards; ratio 0.9 gives 0.9 downwards.
    const float step = (maxCameraBoundY - minCameraBoundY) * (ratio * scaleMultipler), height = RigPosition().y;
    const float newHeight = std::max(minCameraBoundY, std::min(height + (ratio > 1 ? step : -step), maxCameraBoundY));
    // Moving along the view line keeps the same spot in the centre of the picture while the height
    // changes.
    if (std::abs(height - newHeight) > 0.000001f) SetCameraPositionAndNotify(GetCameraForwordAtY(newHeight), false);
}

// Steps.

void CameraControllerBase::OnFrame() {
    HOTFIX(OnFrame);
    _simulateDeltaTime += GetRuntime().Time().delta;
    if (simulateInterval <= 0 || _simulateDeltaTime < simulateInterval) return;
    // Whole steps are taken and the rest is carried over: 0.05 seconds at an interval of 0.02 give
    // 2 steps and leave 0.01.
    const int steps = Core::RoundDown(_simulateDeltaTime / simulateInterval);
    _simulateDeltaTime -= float(steps) * simulateInterval;
    for (int step = 0; step < steps && Simulate(); ++step)
        if (IsFreeCamera()) TurnByKeys();
}

void CameraControllerBase::OnLateFrame() {
    HOTFIX(OnLateFrame);
    DistanceLODSwitcher::isUpdateImmediately() = false;
}

bool CameraControllerBase::Simulate() {
    HOTFIX(Simulate);
    switch (movingState.Tick()) {
        case MovingState::Idle:
            break;
        case MovingState::SpeedDown:
            StepSpeedDown();
            break;
        case MovingState::MoveToSmoothly:
            StepSmoothMove();
            break;
        case MovingState::TurningBack:
            StepTurningBack();
            break;
        case MovingState::FollowTarget:
            // The target may vanish while it is followed. False then drops the remaining steps of
            // this frame, together with their turning by keys.
            if (!followTargetCached) {
                movingState.Transit(MovingState::Idle);
                return false;
            }
            SetCameraPositionAndNotify(Centering(followTargetCached->Position()), false);
            break;
    }
    return true;
}

void CameraControllerBase::StepSpeedDown() {
    HOTFIX(StepSpeedDown);
    // The clock belongs to one fling and must start at 0 for each, since the curve is read by it.
    if (movingState.Entering()) _deltaTime = 0;
    Vector3& speed = _curSpeedWhenSpeedDown;
    if (Length(speed) <= 0.001f) return movingState.Transit(MovingState::Idle);
    _deltaTime += simulateInterval;
    // Each step takes off a share of the starting speed, not of the present one: start 10,
    // multiplier 0.1 and a curve value of 0.5 remove 0.5.
    const Vector3 slower =
        speed - _startSpeedWhenSpeedDown * speedDownMultiplier * speedDownCurve->At(_deltaTime / speedDownDuration);
    // A speed that would reverse becomes zero instead, and the next step then goes to Idle.
    speed = Dot(slower, speed) > 0 ? slower : Vector3();
    SetCameraPositionAndNotify(InsideBound(RigPosition() - speed * simulateInterval), false);
}

// Progress is measured by squared distances, not by time: halfway along 10 units it is (100 - 25)
// / 100 = 0.75. The curve must be above 0 at 0, or the rig would never leave its start. A way that
// is very short from the outset is covered in one jump.
void CameraControllerBase::StepSmoothMove() {
    HOTFIX(StepSmoothMove);
    const Vector3 position = RigPosition(), way = _moveToTargetPos - _moveToStartPos,
                  rest = _moveToTargetPos - position;
    const float total = Dot(way, way), remaining = Dot(rest, rest);
    if (total > ArrivedWithinSquared && remaining > ArrivedWithinSquared) {
        const Vector3 direction = Normalized(way);
        const Vector3 next = position + direction * simulateInterval * smoothMoveSpeed *
                                            smoothMoveCurve->At((total - remaining) / total);
        // A step that would reach or pass the target fails this test, and the rig is put exactly
        // on the target below.
        if (Dot(_moveToTargetPos - next, direction) > 0) return SetCameraPositionAndNotify(next, false);
    }
    SetCameraPositionAndNotify(_moveToTargetPos, false);
    movingState.Transit(MovingState::Idle);
}

void CameraControllerBase::StepTurningBack() {
    HOTFIX(StepTurningBack);
    const float height = RigPosition().y;
    if (height >= turningBackY) return movingState.Transit(MovingState::Idle);
    // turningBackSpeed is added once per step and is not scaled by the interval. Capping at
    // turningBackY makes the next step find the height reached and stop.
    SetCameraPositionAndNotify(GetCameraForwordAtY(std::min<float>(height + turningBackSpeed, turningBackY)), false);
}

// For developers.

bool CameraControllerBase::IsFreeCamera() const {
    HOTFIX(IsFreeCamera);
    const auto& switches = Engine::Service<DemoSwitches>();
    return cameraRotationTransform && switches.DemoMode && switches.FreeCam;
}

void CameraControllerBase::TurnByKeys() {
    HOTFIX(TurnByKeys);
    using Engine::Key;
    const auto& input = Engine::Service<Engine::Input>();
    // Holding both keys cancels out to 0. One key turns by 45 * 0.02 = 0.9 degrees per step at an
    // interval of 0.02.
    if (const int way = int(input.IsHeld(Key::E)) - int(input.IsHeld(Key::W))) {
        const auto turn =
            Quaternion::AngleAxis(float(way) * FreeTurnDegreesPerSecond * simulateInterval, Vector3::Up());
        cameraRotationTransform->SetRotation(turn * cameraRotationTransform->Rotation());
    }
    // Returns to the rotation that OnStart saved.
    if (input.WasReleased(Key::Q)) cameraRotationTransform->SetLocalRotation(cameraRotation);
}

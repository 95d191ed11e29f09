/*
 * Moves the rig of the battle's camera from two sources: events give it places, bounds and shakes,
 * and OnFrame reads the fingers. A drag leaves its last move in _force, which Coast repeats and
 * weakens, while a focus target makes Glide take over until the rig arrives. The zoom is one
 * number, camTransRatio, from which ApplyCamTransRatio derives height and tilt.
 */
#include "battle/scene/camera/CameraController.h"

#include <algorithm>

#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/Tween.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/devtools/DemoSwitches.h"
#include "render/effects/EffectManager.h"
#include "render/post/RenderSystem.h"

ENGINE_COMPONENT(CameraController);

using Engine::Quaternion;
using Engine::Vector3;

namespace {

// A glide covers a fifth of the remaining way in a frame: from 10 units away it goes to 8, then
// 6.4, and is within 0.1 after 21 frames.
constexpr float GlidePerFrame = 0.2f, ArrivedWithin = 0.1f;
// Compared with the squared length, so coasting ends below about 0.032 units a frame. With a
// lossyRate of 0.8, a move of 1 unit fades out after 16 frames.
constexpr float SmallestForceSquared = 0.001f;
constexpr float SecondsIntoBounds = 0.5f;
constexpr int SwingsOfShake = 5;
constexpr float TurnPerSecond = 45;  ///< of the developers' keys, in degrees

}  // namespace

void CameraController::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&CameraController::SetCameraRootPosition);
    RegisterListener(&CameraController::SetCameraBounds);
    RegisterListener<ResetCamTransRatioEvent>(&CameraController::ResetCamTransRatio);
    RegisterListener(&CameraController::CameraFocus);
    RegisterListener(&CameraController::ShakeCamera);
    _defaultRatio = camTransRatio;
    RenderSystem::ChangeMainCamera(cameraMove.Get());
}

// Orders.

void CameraController::SwitchCameraMode(const CameraMode& mode) {
    HOTFIX(SwitchCameraMode, mode);
    camTransRatio = _defaultRatio = mode.cameraRatio;
    positionBound = mode.positionBound.Get();
    camTransRange = mode.camTransRange;
    // Must come last, since it works from the ratio and the range set above.
    ApplyCamTransRatio();
}

void CameraController::TurnAround() {
    HOTFIX(TurnAround);
    if (!FindRig()) return;
    moveRoot->SetRotation(Quaternion::AngleAxis(180, Vector3::Up()) * moveRoot->Rotation());
    const auto [center, size] = positionBound.Get();
    // Half a turn about the origin maps the box onto one of the same size with x and z of its
    // centre negated: {5, 0, -12} becomes {-5, 0, 12}.
    positionBound = Engine::Bounds{{-center.x, center.y, -center.z}, size};
}

void CameraController::SetCameraRootPosition(const SetCameraPositionEvent& event) {
    HOTFIX(SetCameraRootPosition, event);
    // The place is taken as it is, even outside the bounds. The next drag or coasting step brings
    // the rig back inside.
    if (FindRig()) moveRoot->SetPosition(event.position);
}

void CameraController::SetCameraBounds(const SetCameraBoundsEvent& event) {
    HOTFIX(SetCameraBounds, event);
    positionBound = event.bounds;
    if (!FindRig()) return;
    const Vector3 inside = InsideBound(moveRoot->Position());
    if (inside != moveRoot->Position()) Engine::MoveTo(*moveRoot, inside, SecondsIntoBounds);
}

void CameraController::ResetCamTransRatio() {
    HOTFIX(ResetCamTransRatio);
    camTransRatio = _defaultRatio;
    ApplyCamTransRatio();
}

void CameraController::CameraFocus(const CameraFocusEvent& event) {
    HOTFIX(CameraFocus, event);
    _focusTarget = event.target;
    IgnoreInput = event.ignoreInput;
}

void CameraController::ShakeCamera(const ShakeCameraEvent& event) {
    HOTFIX(ShakeCamera, event);
    Engine::Shake(GetTransform(), event.duration, event.strength, SwingsOfShake);
}

// Frames.

void CameraController::OnFrame() {
    HOTFIX(OnFrame);
    // This rests the whole frame, gliding and coasting too. Their state is kept, so they go on
    // once the interface is free.
    if (ignoreGuiFingers && Engine::Service<Engine::Fingers>().IsInterfaceInUse()) return;
    if (!FindRig()) return;
    TurnByKeys();
    FollowFingers();
    if (auto* const effects = Utility::Effect::EffectManager::Instance()) effects->UpdateCameraPlanes(cameraMove.Get());
    // Glide stands between the fingers and Coast because it drops the force that a drag has just
    // set; otherwise the rig would coast away from its target.
    Glide();
    Coast();
}

bool CameraController::FindRig() {
    HOTFIX(FindRig);
    // Tried again on each call, so a camera that appears late is still found. The root falls back
    // to the camera's own transform and therefore has to come second.
    if (!cameraMove) cameraMove = RenderSystem::GetTargetCamera();
    if (!moveRoot && cameraMove) moveRoot = &cameraMove->GetTransform();
    return cameraMove && moveRoot;
}

void CameraController::TurnByKeys() {
    HOTFIX(TurnByKeys);
    const auto& switches = Engine::Service<DemoSwitches>();
    if (!switches.DemoMode || !switches.FreeCam) return;
    const auto& input = Engine::Service<Engine::Input>();
    // E counts 1 and W counts -1, so both together cancel out. At 60 frames a second a held key
    // turns the rig by 0.75 degrees a frame.
    if (const int way = int(input.IsHeld(Engine::Key::E)) - int(input.IsHeld(Engine::Key::W))) {
        const float angle = float(way) * TurnPerSecond * GetRuntime().Time().delta;
        moveRoot->SetRotation(Quaternion::AngleAxis(angle, Vector3::Up()) * moveRoot->Rotation());
    }
    if (input.WasReleased(Engine::Key::Q)) moveRoot->SetLocalRotation({});
}

void CameraController::FollowFingers() {
    HOTFIX(FollowFingers);
    const auto& fingers = Engine::Service<Engine::Fingers>().All();
    // IgnoreInput holds back one finger, while two can still zoom and turn during a glide.
    if (fingers.size() == 1 && !IgnoreInput)
        Pan(*fingers.front());
    else if (fingers.size() == 2 && camTransRange.Size() == 2)
        PinchAndTwist(fingers);
}

/// The same way counts once more when the rig coasts in this frame.
void CameraController::Pan(const Engine::Finger& finger) {
    HOTFIX(Pan, finger);
    const Vector3 way = finger.WorldMovement(distance, cameraMove.Get());
    // Turns the upward part of the drag into a way ahead. For a level camera looking along z, a
    // drag of {0, 1, 0} becomes {0, 1, 1}, and without its height moves the rig by 1 along z.
    const Vector3 alongSea = way + cameraMove->GetTransform().Forward() * way.y;
    const Vector3 move = Vector3(alongSea.x, 0, alongSea.z) * multiplier;
    // A finger that rests gives no move. The last one stays and fades in Coast.
    if (move != Vector3()) _force = move;
    // Subtracted, so that the sea follows the finger and the rig goes the other way.
    moveRoot->SetPosition(InsideBound(moveRoot->Position() - move));
}

void CameraController::PinchAndTwist(const Engine::FingerList& fingers) {
    HOTFIX(PinchAndTwist, fingers);
    camTransRatio = std::clamp<float>(camTransRatio * Engine::PinchRatio(fingers), 1, camTransRatioMax);
    ApplyCamTransRatio();
    if (!restirctCamFreeRotation)
        moveRoot->SetRotation(moveRoot->Rotation() * Quaternion::AngleAxis(Engine::Twist(fingers), Vector3::Up()));
    // Ends the coasting of an earlier drag, which would shift the view under the pinch.
    _force.reset();
}

void CameraController::ApplyCamTransRatio() {
    HOTFIX(ApplyCamTransRatio);
    if (camTransRange.Size() != 2) return;
    // Maps 1 to the near end and the maximum to the far one, so the maximum must be above 1. A
    // ratio of 4 of 20 gives 3/19, about 0.16; between heights of -2.5 and 4 that is about -1.5.
    const float part = (camTransRatio - 1) / (camTransRatioMax - 1);
    const CameraConfigData &near = *camTransRange[0], &far = *camTransRange[1];
    cameraTransisition->SetLocalPosition(Engine::Mix<Vector3>(near.position, far.position, part));
    cameraTransisition->SetLocalEulerAngles(Engine::Mix<Vector3>(near.rotation, far.rotation, part));
}

void CameraController::Glide() {
    HOTFIX(Glide);
    if (!_focusTarget) return;
    _force.reset();
    // Not held inside the bounds, so a focus may lead beyond them.
    moveRoot->SetPosition(Engine::Mix(moveRoot->Position(), *_focusTarget, GlidePerFrame));
    if (Distance(moveRoot->Position(), *_focusTarget) >= ArrivedWithin) return;
    // Arrival gives the single finger back, which CameraFocus may have taken away.
    IgnoreInput = false;
    _focusTarget.reset();
}

void CameraController::Coast() {
    HOTFIX(Coast);
    if (!_force) return;
    moveRoot->SetPosition(InsideBound(moveRoot->Position() - *_force));
    *_force *= lossyRate;
    if (Dot(*_force, *_force) < SmallestForceSquared) _force.reset();
}

Vector3 CameraController::InsideBound(Vector3 position) const {
    HOTFIX(InsideBound, position);
    // The box must not have a negative size, as std::clamp demands a low end that is not above the
    // high one.
    const Vector3 low = positionBound->Min(), high = positionBound->Max();
    return {std::clamp(position.x, low.x, high.x), std::clamp(position.y, low.y, high.y),
            std::clamp(position.z, low.z, high.z)};
}

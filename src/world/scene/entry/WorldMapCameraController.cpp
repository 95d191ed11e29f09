/*
 * Turns tiles and screen points into places for the camera, and ties its movement to the main HUD.
 * Requests for a place arrive as events, end any following, and then use the moves of the base
 * class. The views' geometry rests on AtHeight, which slides along a ray to a wanted height. For
 * the HUD, OnFingerSet and OnFrame share oriPos and the rest timers: going far enough from oriPos
 * fades it out, and a rest measured in two stages brings it back.
 */
#include "world/scene/entry/WorldMapCameraController.h"

#include "base/model/MainUIEvents.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/Tween.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "events/catalogue/WorldMapEvents.h"
#include "render/effects/EffectManager.h"
#include "services/settings/GameConfig.h"
#include "world/WorldSceneUtility.h"
#include "world/marches/MarchEvents.h"
#include "world/sync/WorldMapSystemEvents.h"

using Engine::Vector3;

ENGINE_COMPONENT(WorldMapCameraController);

namespace {

/// Where the ray, or its extension, is at this height.
Vector3 AtHeight(Vector3 origin, Vector3 direction, float y) {
    // From height 10 with direction.y = -0.5, height 0 is 20 directions away. A negative way lies
    // behind the origin. A level ray never gets there, so the origin's own x and z are kept.
    const float way = direction.y == 0 ? 0 : (y - origin.y) / direction.y;
    return {origin.x + direction.x * way, y, origin.z + direction.z * way};
}

Vector3 MiddleOf(const WorldMapPosition& position, int areaSize) {
    return WorldSceneUtility::WorldMapIndexToVector3(position.x, position.y, areaSize, 0);
}

}  // namespace

void WorldMapCameraController::OnStart() {
    HOTFIX(OnStart);
    CameraControllerBase::OnStart();
    RegisterListener(&WorldMapCameraController::OnMoveCameraTo);
    // CancelFollowTarget takes no event, so the type must be named here.
    RegisterListener<WorldMapCameraCancelFollowEvent>(&WorldMapCameraController::CancelFollowTarget);
    RegisterListener(&WorldMapCameraController::OnMoveCameraToLeft);
    RegisterListener(&WorldMapCameraController::OnShakeCamera);
}

void WorldMapCameraController::OnFrame() {
    HOTFIX(OnFrame);
    CameraControllerBase::OnFrame();
    if (auto* const effects = Utility::Effect::EffectManager::Instance()) effects->UpdateCameraPlanes(mainCamera);
    if (!GameConfig::IsAutoHideProgress()) return;
    // Slowing down still counts as movement: it restarts the rest and can carry the camera far
    // enough to fade the HUD. In other states the rest goes on counting; OnFingerSet sets it back
    // during a drag.
    if (movingState.Current() != MovingState::SpeedDown) return FadeInAfterRest();
    _cameraTimeStamp = 0;
    FadeOutFarFromStart();
}

// Places.

Vector3 WorldMapCameraController::CameraForwardHitSeaLevelPosition() const {
    HOTFIX(CameraForwardHitSeaLevelPosition);
    return GetCameraForwordAtY(MainCameraTransform().Position(), oceanPlaneY);
}

Vector3 WorldMapCameraController::GetPositionOnOceanFromScreenPosition(Engine::Vector2 screenPosition) const {
    HOTFIX(GetPositionOnOceanFromScreenPosition, screenPosition);
    const Engine::Ray ray = mainCamera->ScreenPointToRay(screenPosition);
    return AtHeight(ray.origin, ray.direction, oceanPlaneY);
}

Vector3 WorldMapCameraController::GetCameraByViewPortPoint(Vector3 target, Engine::Vector2 viewPortPoint,
                                                           float y) const {
    HOTFIX(GetCameraByViewPortPoint, target, viewPortPoint, y);
    // Follows the view ray backwards from the target. With the target at height 0, the camera at
    // 30 and direction.y = -0.6, the way is -50, so the camera stands 50 directions back along the
    // line on which it sees the target.
    return AtHeight(target, mainCamera->ViewportPointToRay(viewPortPoint).direction, y);
}

void WorldMapCameraController::MoveWorldPositionToCenter(const WorldMapPosition& position, int areaSize) {
    HOTFIX(MoveWorldPositionToCenter, position, areaSize);
    MoveTargetPositionToScreenCenter(MiddleOf(position, areaSize));
}

void WorldMapCameraController::MoveWorldPositionToCenterSmoothly(const WorldMapPosition& position, int areaSize) {
    HOTFIX(MoveWorldPositionToCenterSmoothly, position, areaSize);
    MoveToTargetPositionSmoothy(GetCameraForwordAtY(MiddleOf(position, areaSize), RigPosition().y));
}

void WorldMapCameraController::MoveWorldPositionToLeft(const WorldMapPosition& position, int areaSize) {
    HOTFIX(MoveWorldPositionToLeft, position, areaSize);
    constexpr Engine::Vector2 LeftQuarter{0.25f, 0.5f};
    // Kept inside the box, so near the edge of the map the tile may end up elsewhere than at the
    // quarter.
    SetCameraPositionAndNotify(
        InsideBound(GetCameraByViewPortPoint(MiddleOf(position, areaSize), LeftQuarter, RigPosition().y)), true);
}

// Moves that others ask for.

void WorldMapCameraController::OnMoveCameraTo(const MoveWorldCameraToEvent& event) {
    HOTFIX(OnMoveCameraTo, event);
    CancelFollowTarget();
    if (event.Smoothly)
        MoveWorldPositionToCenterSmoothly(event.TargetPos, event.AreaSize);
    else
        MoveWorldPositionToCenter(event.TargetPos, event.AreaSize);
}

void WorldMapCameraController::OnMoveCameraToLeft(const MoveWorldCameraToPositionLeft& event) {
    HOTFIX(OnMoveCameraToLeft, event);
    CancelFollowTarget();
    MoveWorldPositionToLeft(event.TargetPos, event.AreaSize);
}

void WorldMapCameraController::CancelFollowTarget() {
    HOTFIX(CancelFollowTarget);
    // Without a target there is no panel to close, so the event goes out once for each march
    // followed.
    if (!followTargetCached) return;
    // Another move may have taken over long ago. That one goes on.
    followTargetCached = nullptr;
    SendEvent(CloseTroopFocusUIEvent::Allocate());
}

void WorldMapCameraController::OnShakeCamera(const WorldMapCameraShakeEvent& event) {
    HOTFIX(OnShakeCamera, event);
    ShakeCamera(event.Duration, event.Strength, event.Vibrato);
}

void WorldMapCameraController::ShakeCamera(std::optional<float> duration, std::optional<float> strength,
                                           std::optional<int> vibrato) {
    HOTFIX(ShakeCamera, duration, strength, vibrato);
    // Each value falls back on its own default, so an event may give just one of them.
    Engine::Shake(MainCameraTransform(), duration.value_or(defaultShakeDuration),
                  strength.value_or(defaultShakeStrength), vibrato.value_or(defaultShakeVibrato));
}

void WorldMapCameraController::OnOverNotifyThreshold() {
    HOTFIX(OnOverNotifyThreshold);
    // Listeners read the new place from the controller passed along; the fixed scenery picks its
    // cells this way.
    SendEvent(WorldMapCameraMoveEvent::Allocate(this, std::nullopt));
    SendEvent(WorldMapBattleUpdateEvent::Allocate());
}

// The main HUD.

void WorldMapCameraController::OnFingerSet(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerSet, finger);
    if (!GameConfig::IsAutoHideProgress()) return CameraControllerBase::OnFingerSet(finger);
    // Noted before the base class handles the finger, so that the drag's first step counts towards
    // the distance.
    if (!oriPos) oriPos = RigPosition();
    CameraControllerBase::OnFingerSet(finger);
    _cameraTimeStamp = 0;
    FadeOutFarFromStart();
}

void WorldMapCameraController::FadeOutFarFromStart() {
    HOTFIX(FadeOutFarFromStart);
    // The start stays until the HUD fades out or comes back, so short drags in quick succession
    // add up from the first one.
    if (!oriPos || Distance(RigPosition(), *oriPos) <= fingerStartDistance) return;
    oriPos.reset();
    SendEvent(MainUIFadeEvent::Allocate(0, fingerFadeOutSeconds));
}

// The first timer fills up to fingerStopSeconds, then the second runs until it crosses
// fingerDelayFadeInSeconds. With 0.2 and 0.3 and frames of 0.125 seconds, two frames fill the
// first; the third after them goes from 0.25 to 0.375, passes 0.3 and brings the HUD back.
void WorldMapCameraController::FadeInAfterRest() {
    HOTFIX(FadeInAfterRest);
    const float seconds = GetRuntime().Time().delta;
    if (_cameraTimeStamp < fingerStopSeconds) {
        _cameraTimeStamp += seconds;
        // Setting both back arms the crossing for this rest. Otherwise the second timer would
        // still be past the delay from the rest before, and the HUD would stay away.
        if (_cameraTimeStamp >= fingerStopSeconds) _preStopTimeStamp = _stopTimeStamp = 0;
        return;
    }
    _stopTimeStamp += seconds;
    // Once after each rest.
    if (_preStopTimeStamp <= fingerDelayFadeInSeconds && fingerDelayFadeInSeconds < _stopTimeStamp) {
        // The next drag measures its distance from its own start.
        oriPos.reset();
        SendEvent(MainUIFadeEvent::Allocate(1, fingerFadeInSeconds));
    }
    // Without this step the crossing would be found again in each later frame.
    _preStopTimeStamp = _stopTimeStamp;
}

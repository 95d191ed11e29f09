/*
 * Keeps the minimap's camera over the sea and inside a box. While enabled it listens to the
 * fingers: a drag shifts cameraTranslateTransform, and a tap casts a ray whose hit on the sea
 * plane is passed on to WorldSceneMiniMapSceneObj. Both forms of MovePositionToCenter turn map
 * coordinates into a world point for MoveTo. Dragging and centring both end in Clamp, so a place
 * near the edge may stay off the middle of the view.
 */
#include "world/screens/minimap/WorldSceneMiniMapCameraController.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "engine/view/Colliders.h"
#include "world/WorldSceneUtility.h"
#include "world/screens/minimap/WorldSceneMiniMapSceneObj.h"

using Engine::Vector3;

ENGINE_COMPONENT(WorldSceneMiniMapCameraController);

void WorldSceneMiniMapCameraController::OnEnabled() {
    HOTFIX(OnEnabled);
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onHeld.Add(this, &WorldSceneMiniMapCameraController::OnFingerSet);
    fingers.onTap.Add(this, &WorldSceneMiniMapCameraController::OnFingerTap);
    // The camera may stand outside the box before anything has moved it.
    Clamp();
}

void WorldSceneMiniMapCameraController::OnDisabled() {
    HOTFIX(OnDisabled);
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onHeld.RemoveOwnedBy(this);
    fingers.onTap.RemoveOwnedBy(this);
}

Engine::Transform& WorldSceneMiniMapCameraController::MainCameraTransform() const {
    HOTFIX(MainCameraTransform);
    return mainCamera->GetTransform();
}

Engine::SceneObject* WorldSceneMiniMapCameraController::Plane() const {
    HOTFIX(Plane);
    // The field may stay unset, so callers get null after the message and must cope with it.
    if (!plane) Debug::LogError("WorldScene MiniMap Plane Is Null");
    return plane;
}

// Moves.

void WorldSceneMiniMapCameraController::Clamp() {
    HOTFIX(Clamp);
    const Vector3 place = MainCameraTransform().Position(), low = translateBound->Min(), high = translateBound->Max();
    cameraTranslateTransform->SetPosition(
        {std::clamp(place.x, low.x, high.x), std::clamp(place.y, low.y, high.y), std::clamp(place.z, low.z, high.z)});
}

void WorldSceneMiniMapCameraController::MoveTo(Vector3 target, float rootOffset) {
    HOTFIX(MoveTo, target, rootOffset);
    const Vector3 forward = MainCameraTransform().Forward();
    const float height = cameraTranslateTransform->Position().y;
    // Steps back from the target along the view until the camera's height is reached; the height
    // itself never changes here. With height 10, rootOffset 0 and forward (0, -0.8, 0.6), way is
    // -12.5, so the camera stands 7.5 before the target in z. A level view never meets the ground,
    // so way is 0 and the camera goes right above the target.
    const float way = forward.y == 0 ? 0 : (height - rootOffset) / forward.y;
    cameraTranslateTransform->SetPosition({target.x + forward.x * way, height, target.z + forward.z * way});
    Clamp();
}

void WorldSceneMiniMapCameraController::MovePositionToCenter(float posX, float posY, float offset) {
    HOTFIX(MovePositionToCenter, posX, posY, offset);
    MoveTo(WorldSceneUtility::WorldMapPositionToVector3(posX, posY, 0), offset);
}

void WorldSceneMiniMapCameraController::MovePositionToCenter(const WorldMapPosition& position, int areaSize,
                                                             float offset) {
    HOTFIX(MovePositionToCenter, position, areaSize, offset);
    MoveTo(WorldSceneUtility::WorldMapIndexToVector3(position.x, position.y, areaSize, 0), offset);
}

// Places.

Vector3 WorldSceneMiniMapCameraController::AtSeaLevel(const Engine::Ray& ray) const {
    const Engine::SceneObject* const sea = Plane();
    // Without a sea, or with a level ray that would divide by zero, the answer is the point
    // straight below the origin.
    if (!sea || ray.direction.y == 0) return {ray.origin.x, 0, ray.origin.z};
    // From height 30 with direction.y -0.6 and the sea at 0, the ray is followed for 50 units.
    const Vector3 point = ray.At((sea->GetTransform().Position().y - ray.origin.y) / ray.direction.y);
    return {point.x, 0, point.z};
}

Vector3 WorldSceneMiniMapCameraController::CameraForwardHitSeaLevelPosition() const {
    HOTFIX(CameraForwardHitSeaLevelPosition);
    return AtSeaLevel({MainCameraTransform().Position(), MainCameraTransform().Forward()});
}

Vector3 WorldSceneMiniMapCameraController::ScreenPositionToSeaLevelPosition(Engine::Vector2 screenPosition) const {
    HOTFIX(ScreenPositionToSeaLevelPosition, screenPosition);
    return AtSeaLevel(mainCamera->ScreenPointToRay(screenPosition));
}

// Fingers.

void WorldSceneMiniMapCameraController::OnFingerSet(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerSet, finger);
    const auto& fingers = Engine::Service<Engine::Fingers>();
    if (fingers.IsInterfaceInUse() || !mainCamera || fingers.All().size() != 1) return;
    const Vector3 way = finger->WorldMovement(cameraTranslateTransform->Position().y, mainCamera);
    // The upward part of the movement is turned into a shift along the view, since the camera
    // keeps its height. With way (1, 0.5, 0.5) and forward (0, -0.8, 0.6), flat.z is 0.5 + 0.3 =
    // 0.8. The shift is subtracted below, so the camera moves against the finger.
    const Vector3 flat = way + MainCameraTransform().Forward() * way.y;
    cameraTranslateTransform->SetPosition(cameraTranslateTransform->Position() -
                                          Vector3(flat.x, 0, flat.z) * multiplier);
    Clamp();
}

void WorldSceneMiniMapCameraController::OnFingerTap(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerTap, finger);
    if (finger->IsOverInterface() || finger->StartedOverInterface() || !mainCamera) return;
    const auto hit = Engine::Service<Engine::Colliders>().RayCast(mainCamera->ScreenPointToRay(finger->Position()),
                                                                  rayCastMaxDistance);
    if (!hit) return;
    const Vector3 centre = CameraForwardHitSeaLevelPosition();
    Debug::LogFormat("hit pos: {0}, {1}", hit->point.x, hit->point.z);
    Debug::LogFormat("center now: {0}, {1}", centre.x, centre.z);
    // The ray reports what it hits first, so a tap on another collider leads nowhere here. The
    // centre above serves only the log.
    if (&hit->collider->GetObject() == Plane()) WorldSceneMiniMapSceneObj::OnPlaneClick(hit->point);
}

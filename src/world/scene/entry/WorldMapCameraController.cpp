#include "world/scene/entry/WorldMapCameraController.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "world/WorldSceneUtility.h"

using Engine::Vector3;

ENGINE_COMPONENT(WorldMapCameraController);

namespace {

/// Where the ray, or its extension, is at this height.
Vector3 AtHeight(Vector3 origin, Vector3 direction, float y) {
    const float way = direction.y == 0 ? 0 : (y - origin.y) / direction.y;
    return {origin.x + direction.x * way, y, origin.z + direction.z * way};
}

Vector3 MiddleOf(const WorldMapPosition& position, int areaSize) {
    return WorldSceneUtility::WorldMapIndexToVector3(position.x, position.y, areaSize, 0);
}

}  // namespace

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
    SetCameraPositionAndNotify(
        InsideBound(GetCameraByViewPortPoint(MiddleOf(position, areaSize), LeftQuarter, RigPosition().y)), true);
}

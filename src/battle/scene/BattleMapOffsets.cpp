/*
 * Turns a camera offset to the heading of the current target camera.
 */
#include "battle/scene/BattleMapOffsets.h"

#include "engine/object/Transform.h"
#include "engine/view/Camera.h"
#include "render/post/RenderSystem.h"

Engine::Vector3 BattleMapOffsets::Turned(const Engine::Vector3& offset) {
    const Engine::Camera* const camera = RenderSystem::GetTargetCamera();
    if (!camera) return offset;
    const Engine::Vector3 right = camera->GetTransform().Right(), up = Engine::Vector3::Up();
    // Uses the world's up, so the camera's tilt has no effect on the height. With right = (1,0,0)
    // the cross product is (0,0,1) and the offset stays as it is.
    return right * offset.x + up * offset.y + Cross(right, up) * offset.z;
}

/*
 * Resets its object's local position, rotation and scale in each frame, undoing accidental moves.
 */
#include "battle/navigation/authoring/ObstacleSettingRoot.h"

#include "engine/object/Transform.h"

ENGINE_COMPONENT(ObstacleSettingRoot);

void ObstacleSettingRoot::OnFrame() {
    GetTransform().SetLocalPosition({});
    GetTransform().SetLocalRotation({});
    GetTransform().SetLocalScale(Engine::Vector3::One());
}

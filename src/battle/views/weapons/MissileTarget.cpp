/*
 * Gives the local position of targetRoot, or of the component's own transform while targetRoot is
 * unset.
 */
#include "battle/views/weapons/MissileTarget.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(MissileTarget);

Engine::Vector3 MissileTarget::GetRandomAttackTargetInArea(int index) {
    HOTFIX(GetRandomAttackTargetInArea, index);
    return (targetRoot ? *targetRoot : GetTransform()).LocalPosition();
}

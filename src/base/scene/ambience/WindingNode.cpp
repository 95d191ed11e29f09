/*
 * Gives a path node its position, read from the object's transform at each call.
 */
#include "base/scene/ambience/WindingNode.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WindingNode);

Engine::Vector3 WindingNode::GetPosition() const {
    HOTFIX(GetPosition);
    return GetTransform().Position();
}

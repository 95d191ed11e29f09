#pragma once

#include <stdexcept>
#include <string>

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

namespace Engine {

/// The first object of this name in the tree, active or not. Throws std::runtime_error when there is none.
inline SceneObject& ObjectNamed(const SceneObject& tree, std::string_view name) {
    for (const Transform* const place : tree.GetAllInChildren<Transform>(Inactive::Include))
        if (place->GetObject().Name() == name) return place->GetObject();
    throw std::runtime_error(tree.Name() + " has no object \"" + std::string(name) + "\"");
}

}  // namespace Engine

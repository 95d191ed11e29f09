#pragma once

#include <string>

#include "engine/object/SceneObject.h"

struct SceneObjectExtensionMethods {
    /// Also takes an object that is missing.
    static void SetActiveSafe(Engine::SceneObject* sceneObject, bool active);
    /// A copy beside the original, exactly where that stands.
    static Engine::SceneObject& Instantiate(const Engine::SceneObject& original);
    /// The names from the root down: "/Root/Middle/Leaf".
    static std::string FullPath(const Engine::SceneObject& sceneObject);
};

/*
 * Small helpers for scene objects: a guarded switch, a copy and a path.
 */
#include "ui/switches/SceneObjectExtensionMethods.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"

void SceneObjectExtensionMethods::SetActiveSafe(Engine::SceneObject* sceneObject, bool active) {
    HOTFIX_STATIC(SceneObjectExtensionMethods, SetActiveSafe, sceneObject, active);
    // A call that would change nothing is left out, so callers can run it over whole lists again
    // and again.
    if (sceneObject && sceneObject->IsActiveSelf() != active) sceneObject->SetActive(active);
}

Engine::SceneObject& SceneObjectExtensionMethods::Instantiate(const Engine::SceneObject& original) {
    HOTFIX_STATIC(SceneObjectExtensionMethods, Instantiate, original);
    // The copy goes under the original's own parent.
    return original.Clone(original.Parent());
}

std::string SceneObjectExtensionMethods::FullPath(const Engine::SceneObject& sceneObject) {
    HOTFIX_STATIC(SceneObjectExtensionMethods, FullPath, sceneObject);
    return "/" + ORVUtility::PathOfSceneObject(sceneObject);
}

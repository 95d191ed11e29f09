/*
 * Hooks a filter into the load manager, which must exist when Initialize is called, and hides the
 * parts of chosen instances.
 */
#include "resources/loading/FilterManager.h"

#include "engine/object/Transform.h"

ENGINE_COMPONENT(FilterManager);

void FilterManager::Initialize() {
    if (auto* const loadManager = Utility::Resource::LoadManager::Instance())
        loadManager->FilterInterface = Engine::Ref<IFiterInterface>::Lasting(this);
}

void FilterManager::OnAfterObject(const std::string& path, Engine::SceneObject& sceneObject) {
    if (!_disableNameContaier.contains(path)) return;
    // Only the children change; the object itself stays as it is.
    for (Engine::Transform* const child : sceneObject.GetTransform().Children()) child->GetObject().SetActive(false);
}

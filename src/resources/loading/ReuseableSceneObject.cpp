#include "resources/loading/ReuseableSceneObject.h"

#include "resources/loading/LoadManager.h"

using Utility::Resource::DefaultReuseableSceneObject;
ENGINE_COMPONENT(DefaultReuseableSceneObject);

namespace Utility::Resource {

void ReuseableSceneObject::OnDestroyed() {
    if (_index >= 0)
        if (auto* const loadManager = LoadManager::Instance()) loadManager->RemoveReuseableSceneObject(this);
    OnDestroyReuseableSceneObject();
}

}  // namespace Utility::Resource

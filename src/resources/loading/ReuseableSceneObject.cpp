/*
 * Has the load manager drop an object with an index when it is destroyed, then lets the subclass
 * do its own clean-up.
 */
#include "resources/loading/ReuseableSceneObject.h"

#include "resources/loading/LoadManager.h"

namespace Utility::Resource {

ENGINE_COMPONENT(ReuseableSceneObject);
ENGINE_COMPONENT(DefaultReuseableSceneObject);

void ReuseableSceneObject::OnDestroyed() {
    if (_index >= 0)
        if (auto* const loadManager = LoadManager::Instance()) loadManager->RemoveReuseableSceneObject(this);
    OnDestroyReuseableSceneObject();
}

}  // namespace Utility::Resource

#include "resources/bundles/BackGroundLoadBundleManager.h"

#include "resources/bundles/AssetBundleRequest.h"

namespace Utility::Resource {

ENGINE_COMPONENT(BackGroundLoadBundleManager);

void BackGroundLoadBundleManager::Initialize() {}

bool BackGroundLoadBundleManager::IsWorking() const {
    return _request && _request->KeepWaiting();
}

}  // namespace Utility::Resource

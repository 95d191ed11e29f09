#include "resources/bundles/PreLoadBundleAllAssetManager.h"

namespace Utility::Resource {

ENGINE_COMPONENT(PreLoadBundleAllAssetManager);

void PreLoadBundleAllAssetManager::Initialize() {}

std::vector<std::string> PreLoadBundleAllAssetManager::GetAllNeedPreloadAssetBundleNames(Scene::SceneType) const {
    return {};
}

}  // namespace Utility::Resource

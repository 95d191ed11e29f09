/*
 * Makes a setting for another bundle out of a present one and builds a bundle's file name from its
 * name and the manager's extension.
 */
#include "resources/bundles/AssetBundleSettings.h"

#include "engine/template/AssetFields.h"
#include "resources/bundles/AssetBundleManager.h"

namespace Utility::Resource {

ENGINE_ASSET(AssetBundleSettings);

AssetBundleSetting::AssetBundleSetting(std::string name, std::string nodeName, const AssetBundleSetting& source)
    : AssetBundleSetting(source) {
    // The parameters hide the fields, so `this->` is needed to reach them.
    this->name = std::move(name);
    this->nodeName = std::move(nodeName);
}

std::string AssetBundleSetting::BundleName() const {
    return name.Get() + std::string(AssetBundleManager::AssetBundleExtension);
}

}  // namespace Utility::Resource

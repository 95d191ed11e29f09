#include "resources/bundles/AssetBundleSettings.h"

#include "engine/template/AssetFields.h"

namespace Utility::Resource {

ENGINE_ASSET(AssetBundleSettings);

AssetBundleSetting::AssetBundleSetting(std::string name, std::string nodeName, const AssetBundleSetting& source)
    : AssetBundleSetting(source) {
    this->name = std::move(name);
    this->nodeName = std::move(nodeName);
}

}  // namespace Utility::Resource

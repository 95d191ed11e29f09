#include "resources/bundles/AssetBundleInfo.h"

#include "engine/assets/Bundle.h"

namespace Utility::Resource {

void AssetBundleInfo::SetUseCount(int count) {
    _useCount = AssetBundle ? std::max(count, 0) : count;
}

bool AssetBundleInfo::NowActive() const {
    return Variant == VarientType::None;
}

void AssetBundleInfo::Unload() {
    if (AssetBundle) AssetBundle->Unload();
    AssetBundle = nullptr;
}

}  // namespace Utility::Resource

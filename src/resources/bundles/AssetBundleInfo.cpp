/*
 * Keeps the use count and the loaded bundle of a catalogue entry, and asks the quality settings
 * which variant applies.
 */
#include "resources/bundles/AssetBundleInfo.h"

#include <algorithm>

#include "engine/assets/Bundle.h"
#include "services/settings/QualitySettingDB.h"

namespace Utility::Resource {

void AssetBundleInfo::SetUseCount(int count) {
    _useCount = AssetBundle ? std::max(count, 0) : count;
}

VarientType AssetBundleInfo::DeviceVariant() {
    const auto* const quality = QualitySettingDB::Instance();
    return quality ? quality->GetQualityBundleVariant() : VarientType::None;
}

void AssetBundleInfo::Unload() {
    // A second call does nothing, because the pointer is cleared after the first.
    if (AssetBundle) AssetBundle->Unload();
    AssetBundle = nullptr;
}

}  // namespace Utility::Resource

#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Resource {

struct AssetPathToAssetBundlePair : Engine::Record {
    Engine::Field<std::string> assetBundleName{this, "assetBundleName"};  ///< of the file
    Engine::Field<std::string> assetPath{this, "assetPath"};
};

/// Which bundle holds an asset; comes with the first bundle.
class AssetPathToAssetBundleData : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/PublicAssets/Config/FirstBundle/";
    static constexpr std::string_view FileName = "AssetPathToAssetBundleData";
    static constexpr std::string_view FileNameWithExtension = "AssetPathToAssetBundleData.asset";

    /// Each path stands here once.
    Engine::FieldList<AssetPathToAssetBundlePair> assetBundlePairs{this, "assetBundlePairs"};
};

}  // namespace Utility::Resource

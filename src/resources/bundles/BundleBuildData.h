#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

// What the content build keeps in the content project. The game itself does not read it.

namespace Utility::Resource {

struct BundleGroup : Engine::Record {
    Engine::Field<std::string> groupName{this, "groupName"};
    Engine::Field<std::vector<std::string>> assetBundleNames{this, "assetBundleNames"};
};

/// Which bundles lie together in a folder of the content server.
class BundleGroupData : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/PublicAssets/Config/";
    static constexpr std::string_view FileName = "BundleGroupData";
    static constexpr std::string_view FileNameWithExtension = "BundleGroupData.asset";

    Engine::FieldList<BundleGroup> bundleGroups{this, "bundleGroups"};
};

}  // namespace Utility::Resource

/// The shaders, by name, that have a bundle of their own.
class AssetBundleShaderData : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/PublicAssets/Config/";
    static constexpr std::string_view FileName = "AssetBundleShaderData";
    static constexpr std::string_view FileNameWithExtension = "AssetBundleShaderData.asset";

    void Clear() { _ShaderList->clear(); }
    void SetShaderList(std::vector<std::string> shaders) { _ShaderList = std::move(shaders); }
    /// Those that the given list lacks.
    std::vector<std::string> GetExclusiveShaderList(const std::vector<std::string>& shaders) const;

private:
    Engine::Field<std::vector<std::string>> _ShaderList{this, "_ShaderList"};
};

/// Marks a folder whose sprite atlases are dependencies of others.
class AssetBundleDepSpriteAtlasData : public Engine::Asset, public Engine::FieldOwner {};

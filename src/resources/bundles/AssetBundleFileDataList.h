#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Resource {

/// A bundle on the content server.
struct AssetBundleFileData : Engine::Record {
    Engine::Field<std::string> name{this, "name"};             ///< of the file: "ui/main.assetbundle"
    Engine::Field<std::int64_t> totalSize{this, "totalSize"};  ///< in bytes
    Engine::Field<std::uint32_t> crc{this, "crc"};             ///< 0 leaves the download unchecked
    Engine::Field<std::string> group{this, "group"};           ///< the folder of the bundle and its manifest
};

/// All bundles of a content build; comes with the first bundle.
class AssetBundleFileDataList : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/PublicAssets/Config/FirstBundle/";
    static constexpr std::string_view FileName = "AssetBundleFileDataList";
    static constexpr std::string_view FileNameWithExtension = "AssetBundleFileDataList.asset";

    /// A new list is stamped with the present time.
    AssetBundleFileDataList();

    const std::string& BuildDate() const { return _buildDate; }
    std::int32_t VersionID() const { return _versionID; }

    /// Logs what has changed since the older list.
    void PrintBundleDiffInfo(const AssetBundleFileDataList& older) const;

private:
    Engine::Field<std::string> _buildDate{this, "_buildDate"};
    Engine::Field<std::int32_t> _versionID{this, "_versionID"};

public:
    Engine::FieldList<AssetBundleFileData> datas{this, "datas"};
    Engine::Field<std::vector<std::string>> groups{this, "groups"};
};

}  // namespace Utility::Resource

#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Resource {

/// When the content on the server was built. Travels in a small bundle of its own, so that the game can look for new
/// content: the date then differs from that of the bundle list.
class AssetBundleBuildTimeData : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/PublicAssets/Config/";
    static constexpr std::string_view FileName = "AssetBundleBuildTimeData";
    static constexpr std::string_view FileNameWithExtension = "AssetBundleBuildTimeData.asset";

    /// Stamped with the present time.
    AssetBundleBuildTimeData();

    const std::string& BuildDate() const { return _buildDate; }

private:
    Engine::Field<std::string> _buildDate{this, "_buildDate"};
};

}  // namespace Utility::Resource

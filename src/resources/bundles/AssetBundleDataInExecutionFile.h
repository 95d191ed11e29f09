#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

/// The bundles that are shipped with the application.
class AssetBundleDataInExecutionFile : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view FileName = "AssetBundleData";
    static constexpr std::string_view ResourcePath = "Config/AssetBundleData";

    struct AssetBundleData : Engine::Record {
        Engine::Field<std::string> name{this, "name"};  ///< of the file
        Engine::Field<std::uint32_t> crc{this, "crc"};
        Engine::Field<std::string> hash{this, "hash"};  ///< 32 hexadecimal digits
    };
    Engine::FieldList<AssetBundleData> datas{this, "datas"};

    /// The first of this name, or null.
    const AssetBundleData* GetData(std::string_view name) const;
};

#include "engine/template/AssetFields.h"

#include <nlohmann/json.hpp>

#include "engine/assets/Assets.h"
#include "engine/assets/Bundles.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Field.h"
#include "engine/template/JsonValue.h"

namespace Engine {

void ReadFields(FieldOwner& asset, std::string_view json) {
    const auto plainText = [](const std::string& text, const std::string&) { return Value(text); };
    WriteRecord(asset, ValueFrom(Json::parse(json), "", plainText));
}

std::shared_ptr<Asset> AssetAt(const std::string& path, const std::type_info& type,
                               bool (*accepts)(const Asset* asset)) {
    const AssetKind kind{type, accepts};
    try {
        if (auto asset = Service<Bundles>().FindAsset(path, kind)) return asset;
        if (auto asset = Service<Assets>().Find(path, kind)) return asset;
    } catch (const BrokenAsset& error) {
        throw WrongValue(error.what());
    }
    throw WrongValue("there is no " + ClassName(type) + " \"" + path + "\"");
}

}  // namespace Engine

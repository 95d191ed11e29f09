#include "engine/template/AssetFields.h"

#include <nlohmann/json.hpp>

#include "engine/assets/Assets.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Field.h"
#include "engine/template/JsonValue.h"

namespace Engine {

namespace {

void ReadFieldsWithOrigins(FieldOwner& asset, std::string_view text, std::vector<std::string> origins) {
    Json json = Json::parse(text);
    if (json.contains("from") && json["from"].is_string()) {
        const auto origin = json["from"].get<std::string>();
        if (std::ranges::count(origins, origin)) throw WrongValue("\"" + origin + "\" comes from itself");
        origins.push_back(origin);
        ReadFieldsWithOrigins(asset, AssetAt<TextAsset>(origin)->bytes, std::move(origins));
        json.erase("from");
    }
    const auto plainText = [](const std::string& plain, const std::string&) { return Value(plain); };
    WriteRecord(asset, ValueFrom(json, "", plainText));
}

}  // namespace

void ReadFields(FieldOwner& asset, std::string_view json) {
    ReadFieldsWithOrigins(asset, json, {});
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

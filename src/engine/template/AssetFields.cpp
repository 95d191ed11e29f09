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

/// Fills in what the groups of fields take from other files.
void TakeOrigins(Json& json, std::vector<std::string> origins = {}) {
    if (!json.is_structured()) return;
    for (Json& part : json) TakeOrigins(part, origins);
    if (!json.contains("from") || !json["from"].is_string()) return;
    const auto origin = json["from"].get<std::string>();
    if (!origin.ends_with(".asset")) return;  // a field of that name
    if (std::ranges::count(origins, origin)) throw WrongValue("\"" + origin + "\" comes from itself");
    origins.push_back(origin);
    Json whole = Json::parse(AssetAt<TextAsset>(origin)->bytes);
    TakeOrigins(whole, std::move(origins));
    json.erase("from");
    whole.update(json, true);
    json = std::move(whole);
}

}  // namespace

void ReadFields(FieldOwner& asset, std::string_view json) {
    Json fields = Json::parse(json);
    TakeOrigins(fields);
    const auto plainText = [](const std::string& text, const std::string&) { return Value(text); };
    WriteRecord(asset, ValueFrom(fields, "", plainText));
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

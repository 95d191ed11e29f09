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

Json JsonFrom(const Value& value) {
    if (value.IsNothing()) return nullptr;
    if (const auto* const truth = value.As<bool>()) return *truth;
    if (const auto* const integer = value.As<std::int64_t>()) return *integer;
    if (const auto* const number = value.As<double>()) return *number;
    if (const auto* const text = value.As<std::string>()) return *text;
    if (const auto* const list = value.As<Value::List>()) {
        Json entries = Json::array();
        for (const Value& entry : *list) entries.push_back(JsonFrom(entry));
        return entries;
    }
    const auto* const group = value.As<Value::Map>();
    if (!group) throw WrongValue(value, "something that a file can hold");
    Json fields = Json::object();
    for (const auto& [name, field] : *group) fields[name] = JsonFrom(field);
    return fields;
}

}  // namespace

std::string WriteFields(const FieldOwner& asset) {
    return JsonFrom(ReadRecord(asset)).dump(1) + "\n";
}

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

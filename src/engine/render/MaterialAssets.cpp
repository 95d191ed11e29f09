/*
 * Reads .mat files, which hold JSON, into materials. ReadMaterial has BeginMaterial make the
 * starting point, either from a named shader or as a copy of another material, and then lays the
 * file's values, textures, keywords and queue over it. Unknown entries and assets that can't be
 * found end the reading with an exception. A static initialiser registers the reader.
 */
#include <nlohmann/json.hpp>

#include "engine/assets/AssetReaders.h"
#include "engine/maths/ColorText.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace Engine {

namespace {

// Turns an empty result into an exception that names the path, so that no null pointer ends up in
// a material.
template <class T>
std::shared_ptr<T> AssetOfMaterial(const AssetFile& file, const std::string& path) {
    auto asset = file.Load<T>(path);
    if (!asset) throw std::runtime_error("there is no \"" + path + "\"");
    return asset;
}

Material BeginMaterial(const AssetFile& file, const nlohmann::json& json) {
    if (!json.contains("from")) return Material(json.at("shader").get<std::string>());
    Material material = *AssetOfMaterial<Material>(file, json["from"]);
    // Only the shader is exchanged: the values, keywords and queue stay those of the copied
    // material. The temporary material serves to look the shader up by name.
    if (json.contains("shader")) material.SetShader(Material(json["shader"].get<std::string>()).GetShader());
    return material;
}

void SetMaterialValue(Material& material, const std::string& name, const nlohmann::json& value) {
    // The JSON type decides what is set: 0.2 becomes a float, [0, 0, 0, 1] a Vector4 and "#2f7fd0"
    // a colour. An array of fewer than four numbers throws in `at`.
    if (value.is_number())
        material.Set(name, value.get<float>());
    else if (!value.is_string())
        material.Set(name, Vector4{value.at(0), value.at(1), value.at(2), value.at(3)});
    else if (const auto color = ParseColor(value.get<std::string>()))
        material.Set(name, *color);
    else
        throw std::runtime_error(name + ": " + value.dump() + " is no colour");
}

/// {"shader": "Text", "values": {"_Softness": 0.2, "_OutlineColor": [0, 0, 0, 1], "_Color": "#2f7fd0"},
///  "textures": {"_MainTex": "Pictures/Foam"}, "queue": 3000, "keywords": ["GREY"]}
///
/// With "from" it begins as a copy of another material. It bears the name of its file.
std::shared_ptr<Asset> ReadMaterial(const AssetFile& file) {
    const auto json = nlohmann::json::parse(file.content);
    auto material = std::make_shared<Material>(BeginMaterial(file, json));
    // Until here it bears the name of its shader or of the material it was copied from.
    material->name.clear();
    for (const auto& [key, content] : json.items())
        if (key == "values")
            for (const auto& [name, value] : content.items()) SetMaterialValue(*material, name, value);
        else if (key == "textures")
            for (const auto& [name, path] : content.items()) material->Set(name, AssetOfMaterial<Texture>(file, path));
        else if (key == "keywords")
            for (const std::string keyword : content) material->SetKeyword(keyword, true);
        else if (key == "queue")
            material->queue = content;
        else if (key != "shader" && key != "from")
            throw std::runtime_error("unknown entry \"" + key + "\"");
    return material;
}

[[maybe_unused]] const bool readsMaterials = AssetReaders::Add<Material>({".mat"}, &ReadMaterial);

}  // namespace

}  // namespace Engine

#include <nlohmann/json.hpp>

#include "engine/assets/AssetReaders.h"
#include "engine/render/Material.h"

namespace Engine {

namespace {

/// {"shader": "Text", "values": {"_Softness": 0.2, "_OutlineColor": [0, 0, 0, 1]}}
std::shared_ptr<Asset> ReadMaterial(const AssetFile& file) {
    const auto json = nlohmann::json::parse(file.content);
    auto material = std::make_shared<Material>(json.at("shader").get<std::string>());
    const auto values = json.value("values", nlohmann::json::object());
    for (const auto& [name, value] : values.items())
        if (value.is_number())
            material->Set(name, value.get<float>());
        else
            material->Set(name, Vector4{value.at(0), value.at(1), value.at(2), value.at(3)});
    return material;
}

[[maybe_unused]] const bool readsMaterials = AssetReaders::Add<Material>({".mat"}, &ReadMaterial);

}  // namespace

}  // namespace Engine

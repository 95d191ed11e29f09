#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/render/Material.h"
#include "engine/template/Field.h"

enum class ItemQualityLevel : int;

/// The colours of rare items, from Common to Legendary; a settings asset.
class AvatarQualityColorColorConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::size_t QualityCount = 5;

    Engine::Field<std::vector<Engine::Color>> QualityColors{this, "QualityColors"};
};

/// The materials of ship models that show how rare an item is: five coloured copies of each base material.
class QualityMaterialManager {
public:
    /// Makes those copies that are missing. Throws std::out_of_range when the colours are too few.
    static void CreateQualityMaterialsOnBase(const Engine::Material& baseMaterial,
                                             const AvatarQualityColorColorConfig& colorConfig);
    /// Null for an item without a quality, or when there is no copy.
    static std::shared_ptr<Engine::Material> GetQulityMaterial(const Engine::Material& baseMaterial,
                                                               ItemQualityLevel quality);
};

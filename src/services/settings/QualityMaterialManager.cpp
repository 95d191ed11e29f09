/*
 * Makes a coloured copy of a base material for each quality tier and hands the copies out again by
 * quality. They live in one shared map under names built from the base material's name, so
 * creation has to come before lookup, and base materials with equal names share their copies.
 */
#include "services/settings/QualityMaterialManager.h"

#include <array>
#include <map>
#include <string>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "tables/ships/ShipTypes.h"

ENGINE_ASSET(AvatarQualityColorColorConfig);

namespace {

constexpr std::array qualityString{"Q1", "Q2", "Q3", "Q4", "Q5"};
// The tier indexes both these suffixes and the configured colours, so their counts must agree.
static_assert(qualityString.size() == AvatarQualityColorColorConfig::QualityCount);

struct QualityMaterials {
    std::map<std::string, std::shared_ptr<Engine::Material>> byName;
};

std::string NameOf(const Engine::Material& baseMaterial, std::size_t tier) {
    return baseMaterial.name + "_" + qualityString[tier];
}

}  // namespace

void QualityMaterialManager::CreateQualityMaterialsOnBase(const Engine::Material& baseMaterial,
                                                          const AvatarQualityColorColorConfig& colorConfig) {
    HOTFIX_STATIC(QualityMaterialManager, CreateQualityMaterialsOnBase, baseMaterial, colorConfig);
    static const Engine::NameId QualityColor("_QualityColor");
    auto& materials = Engine::Service<QualityMaterials>().byName;
    for (std::size_t tier = 0; tier < qualityString.size(); ++tier) {
        const std::string name = NameOf(baseMaterial, tier);
        // The first copy under a name stays: a repeated call with other colours does not change
        // it.
        if (materials.contains(name)) continue;
        // Copying leaves the base material untouched; only the copy gets the new name and colour.
        const auto material = std::make_shared<Engine::Material>(baseMaterial);
        material->name = name;
        material->Set(QualityColor, colorConfig.QualityColors->at(tier));
        materials.emplace(name, material);
    }
}

std::shared_ptr<Engine::Material> QualityMaterialManager::GetQulityMaterial(const Engine::Material& baseMaterial,
                                                                            ItemQualityLevel quality) {
    HOTFIX_STATIC(QualityMaterialManager, GetQulityMaterial, baseMaterial, quality);
    // Checked before the subtraction below, since a quality under Common would wrap around to a
    // huge index. Common itself gives tier 0, so a base named "Hull" is looked up as "Hull_Q1".
    if (quality < ItemQualityLevel::Common || quality > ItemQualityLevel::Legendary) return nullptr;
    const auto& materials = Engine::Service<QualityMaterials>().byName;
    const auto found =
        materials.find(NameOf(baseMaterial, std::size_t(quality) - std::size_t(ItemQualityLevel::Common)));
    // A null result also means that no copies were created for this base material.
    return found == materials.end() ? nullptr : found->second;
}

/*
 * Keeps two lists of pairs, one for models and one for materials, together with lookup maps that
 * share the same pairs. The Update methods build a map from its list and may write the list back.
 * The Collect methods begin with that step, so that pairs already present are found and reused,
 * and then add pairs for what is new.
 */
#include "resources/templates/TemplateModelCollector.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(TemplateModelCollector);

bool TemplateModelCollector::UpdateTemplateMap(bool rebuild) {
    ModelTemplateMap.clear();
    for (const auto& pair : FBXModelTemplateList.Get()) {
        // A list that holds anything is always made anew.
        rebuild = true;
        // The first pair for a model wins; later ones, and pairs without a model, vanish when the
        // list is written back.
        if (pair && pair->FBXModel.Get()) ModelTemplateMap.try_emplace(pair->FBXModel.Get(), pair);
    }
    if (!rebuild) return false;
    FBXModelTemplateList->clear();
    for (const auto& [model, pair] : ModelTemplateMap) FBXModelTemplateList->push_back(pair);
    return true;
}

void TemplateModelCollector::CollectTemplateList() {
    UpdateTemplateMap(false);
    List<FBXModelPair> pairs;
    for (const auto& model : FBXModelTemplateSource.Get()) {
        if (!ModelTemplateMap.contains(model)) {
            const auto pair = std::make_shared<FBXModelPair>();
            pair->FBXModel = model;
            ModelTemplateMap.try_emplace(model, pair);
        }
        pairs.push_back(ModelTemplateMap.at(model));
    }
    FBXModelTemplateList = std::move(pairs);
    // Folds doubles and drops the pair of a null model: a source of A, A and null gives three
    // entries above, of which the single pair for A remains. Models that have left the source also
    // leave the map here.
    UpdateTemplateMap(true);
}

void TemplateModelCollector::ClearTemplateMap() {
    ModelTemplateMap.clear();
    FBXModelTemplateList->clear();
}

bool TemplateModelCollector::UpdateMaterialMap() {
    ModelMaterialMap.clear();
    bool rebuild = false;
    for (const auto& pair : FBXMaterialReplaceList.Get()) {
        // Unlike with the models, the last pair for a material wins, and the list is written back
        // only if some pair is null or lacks its material.
        if (pair && pair->FBXModelMaterial.Get())
            ModelMaterialMap.insert_or_assign(pair->FBXModelMaterial.Get(), pair);
        else
            rebuild = true;
    }
    if (!rebuild) return false;
    FBXMaterialReplaceList->clear();
    for (const auto& [material, pair] : ModelMaterialMap) FBXMaterialReplaceList->push_back(pair);
    return true;
}

void TemplateModelCollector::CollectReplacableMaterials() {
    UpdateMaterialMap();
    List<Engine::Material>& materials = FBXMaterialReplaceSource.Get();
    materials.clear();
    for (const auto& model : FBXModelTemplateSource.Get()) {
        if (!model) continue;
        for (const auto* renderer : model->Prototype().GetAllInChildren<Engine::Renderer>(Engine::Inactive::Include)) {
            for (const std::shared_ptr<Engine::Material>& material : renderer->materials) {
                if (!material || std::ranges::count(materials, material)) continue;
                materials.push_back(material);
                // A known material keeps its pair and thus its ReplacementMaterial.
                if (ModelMaterialMap.contains(material)) continue;
                const auto pair = std::make_shared<FBXMaterialPair>();
                pair->FBXModelMaterial = material;
                ModelMaterialMap.try_emplace(material, pair);
                FBXMaterialReplaceList->push_back(pair);
            }
        }
    }
}

void TemplateModelCollector::ClearMaterialMap() {
    ModelMaterialMap.clear();
    FBXMaterialReplaceList->clear();
}

void TemplateModelCollector::ClearMaterialReplacement() {
    FBXMaterialReplaceSource->clear();
    FBXMaterialReplaceList->clear();
}

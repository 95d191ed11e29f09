/*
 * Does the work behind the helpers on building templates: plays a level-up effect, copies tagged
 * nodes into a building's fields, sorts state objects by kind and clears previews. The functions
 * work on the fields of their own objects and do not call one another.
 */
#include "base/scene/buildings/BuildingTemplateTools.h"

#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/BuildingStateController.h"
#include "base/scene/buildings/BuildingStateObject.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "render/effects/EffectPlayer.h"

ENGINE_COMPONENT(BuildingOnTemplate);
ENGINE_COMPONENT(BuildingLevelUpOnTemplate);
ENGINE_COMPONENT(BuildingTemplateConfig);
ENGINE_COMPONENT(BuildingStateControllerFix);
ENGINE_COMPONENT(BuildingSwitcher);
ENGINE_ASSET(BuildingSwitcherConfig);

void BuildingLevelUpOnTemplate::PlayLevelUpEffect() {
    HOTFIX(PlayLevelUpEffect);
    if (effectPlayer && !levelUpEffectId->empty()) effectPlayer->PlayEffectById(levelUpEffectId);
}

bool BuildingTemplateConfig::UpdateConfigNodes(const Engine::FieldList<NodeConfig>& list) {
    HOTFIX(UpdateConfigNodes, list);
    TemplateConfigBase::UpdateConfigNodes(list);
    // Without a buildingControl just the base class's update is done, and windingNode keeps its
    // value.
    if (!buildingControl) return true;
    std::vector<Engine::ParticleSystem*> effects;
    for (const auto& config : list) {
        if (!config->node) continue;
        if (config->tag == TemplateConfig::NodeTag::WindingNode) windingNode = config->node.Get();
        if (config->tag != TemplateConfig::NodeTag::FocusEffect) continue;
        if (auto* const particles = config->node->Get<Engine::ParticleSystem>()) effects.push_back(particles);
    }
    // The old list is replaced only if particles were found. Three FocusEffect nodes, one of them
    // without a ParticleSystem, leave a list of two.
    if (!effects.empty()) buildingControl->focusEffect.Resize(0);
    for (Engine::ParticleSystem* const particles : effects) buildingControl->focusEffect.Add() = particles;
    return true;
}

void BuildingStateControllerFix::CollectBuildingStates() {
    HOTFIX(CollectBuildingStates);
    // Emptied before the target is checked, so Valid() returns false when there is no target.
    mainStateObjects.Resize(0);
    subStateObjects.Resize(0);
    if (!fixTarget) return;
    for (auto* const found : fixTarget->GetAllInChildren<BuildingStateObject>(Engine::Inactive::Include))
        (found->objectType == BuildingStateObject::ObjectType::Main ? mainStateObjects : subStateObjects).Add() = found;
}

// previewIndex has to name an existing preview; one that shows no building is left as it is.
void BuildingPreviews::UpdateBuilding(std::size_t previewIndex, int buildingIndex) {
    HOTFIX(UpdateBuilding, previewIndex, buildingIndex);
    if (Engine::SceneObject* const shown = previews[previewIndex]->displayBuilding) shown->DestroyNow();
}

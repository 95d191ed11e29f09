/*
 * Builds a template instance from a level's setting and carries later edits of that instance back
 * into the setting. UpdateTemplate clones the models under modelNode, then clones the configured
 * nodes under the root and records them in the TemplateConfigBase found there.
 * SyncbackConfiguration goes the other way: it pairs nodes by index, tag and name, and renderers
 * by object name, so a renamed object no longer finds its counterpart.
 */
#include "resources/templates/TemplateGenConfig.h"

#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/template/AssetFields.h"
#include "resources/templates/TemplateConfigBase.h"

using CommonUtility::Debug;
using Engine::Inactive;
using Engine::Renderer;

ENGINE_ASSET(TemplateGenConfig);

void LODGroupConfig::CorrectHeights() {
    // Equal neighbours pass the comparison below, so heights that are all zero would too; a zero
    // first height is therefore refused by itself. Heights of 0.5 and 0.7 fail the check and
    // become 0.6 and 0.3, while levels past the third keep their own height.
    bool descends = lods.Empty() || lods[0]->screenRelativeTransitionHeight != 0;
    for (std::size_t i = 1; i < lods.Size(); ++i)
        descends &= lods[i - 1]->screenRelativeTransitionHeight >= lods[i]->screenRelativeTransitionHeight;
    if (descends) return;
    for (std::size_t i = 0; i < std::min(lods.Size(), defaultLODs.size()); ++i)
        lods[i]->screenRelativeTransitionHeight = defaultLODs[i];
}

bool TemplateGenConfig::UpdateTemplate(Engine::SceneObject* targetInstance, LevelExportConfig& config) {
    if (!targetInstance) return false;
    auto* const target = targetInstance->Get<TemplateConfigBase>();
    if (!target) {
        Debug::LogErrorFormat("{0} has no TemplateConfigBase", targetInstance->Name());
        return false;
    }
    // Both ways of copying the model dereference modelNode, so it is settled first, with the root
    // as fallback.
    if (!target->modelNode) target->modelNode = targetInstance->GetTransform();
    if (!config.lodGroup->lods.Empty())
        CopyModels(*target, config.lodGroup.Get());
    else if (config.render)
        config.render->GetObject().Clone(&target->modelNode->GetObject());

    target->nodes.Resize(0);
    for (const auto& source : config.nodes) {
        Engine::SceneObject* const made = UpdateTemplateNodeConfig(*targetInstance, source.Get());
        if (!made) continue;
        TemplateConfig::NodeConfig& node = target->nodes.Add().Get();
        node.name = source->name.Get();
        node.tag = source->tag.Get();
        node.node = made;
        node.position = made->GetTransform().LocalPosition();
    }
    // The map keeps pointers to the list's entries, so it is rebuilt after the last one is added,
    // and before UpdateConfigNodes, whose overrides may look nodes up by tag.
    target->UpdateNodeMap();
    target->UpdateConfigNodes(target->nodes);
    return true;
}

void TemplateGenConfig::CopyModels(TemplateConfigBase& target, LODGroupConfig& config) {
    Engine::SceneObject& parent = target.modelNode->GetObject();
    config.CorrectHeights();
    if (!parent.Get<Engine::DetailGroup>()) target.lodGroup = parent.Add<Engine::DetailGroup>();
    auto& group = *parent.Get<Engine::DetailGroup>();
    group.fading = config.fadeMode.Get();
    group.animatesFading = config.animateCrossFading.Get();
    group.levels.Resize(0);

    // Levels may share a model.
    std::map<const Renderer*, std::vector<Renderer*>> copies;
    for (const auto& source : config.lods) {
        Engine::DetailLevel& level = group.levels.Add().Get();
        level.screenHeight = source->screenRelativeTransitionHeight.Get();
        level.fadeWidth = source->fadeTransitionWidth.Get();
        for (const Renderer* const model : source->renderers) {
            if (!model) continue;
            const auto [copy, isNew] = copies.try_emplace(model);
            // A model is cloned once however many levels name it: if levels 0 and 1 share it, the
            // second finds the entry and lists the same renderers.
            if (isNew) copy->second = model->GetObject().Clone(&parent).GetAllInChildren<Renderer>(Inactive::Include);
            for (Renderer* const renderer : copy->second) level.renderers.Add() = renderer;
        }
    }
}

Engine::SceneObject* TemplateGenConfig::UpdateTemplateNodeConfig(Engine::SceneObject& target,
                                                                 const TemplateConfig::NodeConfig& config) {
    if (!config.node) return nullptr;
    Engine::SceneObject& made = config.node->Clone(&target);
    made.SetName(config.NodeName());
    made.GetTransform().SetLocalPosition(config.position);
    // Only the position comes from the setting; the rotation and scale of the source node are not
    // kept.
    made.GetTransform().SetLocalRotation({});
    made.GetTransform().SetLocalScale(Engine::Vector3::One());
    return &made;
}

bool TemplateGenConfig::SyncbackConfiguration(LevelExportConfig& config, const Engine::SceneObject* changed) {
    const auto* const source = changed ? changed->Get<TemplateConfigBase>() : nullptr;
    if (!source) return false;
    // Entries are paired up to the end of the shorter list, and a pair with a missing node or a
    // differing tag or name is passed over.
    for (std::size_t i = 0; i < std::min(source->nodes.Size(), config.nodes.Size()); ++i) {
        const TemplateConfig::NodeConfig& from = source->nodes[i].Get();
        TemplateConfig::NodeConfig& to = config.nodes[i].Get();
        if (!from.node || from.tag != to.tag || from.name.Get() != to.name.Get()) continue;
        Debug::LogFormat("Syncback Config {0}({1}) of {2}", from.tag.Get(), from.NodeName(), changed->Name());
        to.position = from.node->GetTransform().LocalPosition();
    }
    SyncbackLevels(*source, config.lodGroup.Get());
    // True tells that the object carries a TemplateConfigBase; SyncbackLevels may still have left
    // the levels as they were.
    return true;
}

void TemplateGenConfig::SyncbackLevels(const TemplateConfigBase& changed, LODGroupConfig& config) {
    // The copies bear the names of the models that they were made from.
    std::map<std::string, Renderer*> models;
    if (changed.modelNode)
        for (const Engine::Transform* const child : changed.modelNode->Children())
            if (child->Get<Renderer>()) models.emplace(child->GetObject().Name(), nullptr);
    for (const auto& level : config.lods)
        for (Renderer* const model : level->renderers)
            if (const auto found = model ? models.find(model->GetObject().Name()) : models.end(); found != models.end())
                found->second = model;

    // One child name that no configured model bears is enough to leave the whole group setting
    // untouched, since that renderer could not be expressed in it.
    bool isWhole = true;
    for (const auto& [name, model] : models) {
        if (model) continue;
        Debug::LogError("Can not sync Renderer in LOD Group (dismatched object pair): " + name);
        isWhole = false;
    }
    if (!isWhole) {
        Debug::LogWarning("Skip syncback LODs settings because of lacking mapping");
        return;
    }
    const Engine::DetailGroup* const group = changed.lodGroup;
    if (!group) return;
    config.animateCrossFading = group->animatesFading.Get();
    config.fadeMode = group->fading.Get();
    // The fading has been taken over by now, so differing counts hold back only the levels.
    if (group->levels.Size() != config.lods.Size()) {
        Debug::LogError("Sync failed: group count of target LOD and configuration does not match!");
        return;
    }
    for (std::size_t i = 0; i < config.lods.Size(); ++i) {
        const Engine::DetailLevel& from = group->levels[i].Get();
        LODConfig& to = config.lods[i].Get();
        to.screenRelativeTransitionHeight = from.screenHeight.Get();
        to.fadeTransitionWidth = from.fadeWidth.Get();
        std::vector<Renderer*> used;
        // Several renderers of one name lead to the same model, which is entered once, in the
        // order of first use. Renderers whose name is not in the map are passed over.
        for (const Renderer* const renderer : from.renderers) {
            const auto model = renderer ? models.find(renderer->GetObject().Name()) : models.end();
            if (model != models.end() && !std::ranges::count(used, model->second)) used.push_back(model->second);
        }
        to.renderers.Resize(0);
        for (Renderer* const model : used) to.renderers.Add() = model;
    }
}

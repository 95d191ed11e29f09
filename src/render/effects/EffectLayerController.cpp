/*
 * Sorts an effect's particle renderers into groups by their distance from the window's sorting
 * order, and turns those distances into real orders once the window's own is known.
 * AddParticleSystemRenderer compares a renderer's present order with Layer, so it counts on an
 * order that AddLayer has not yet raised.
 */
#include "render/effects/EffectLayerController.h"

#include "engine/motion/ParticleRenderer.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(EffectLayerController);

void EffectLayerController::LayerGroup::AddLayer(int order) {
    HOTFIX(AddLayer, order);
    // The order is set afresh and not added to the present one, so repeated calls do not pile up:
    // Layer 2 in a window at 100 gives 102 each time.
    for (Engine::ParticleRenderer* const renderer : ParticleSystems)
        if (renderer) renderer->sortingOrder = order + Layer;
}

bool EffectLayerController::LayerGroup::IsInGroup(const Engine::ParticleRenderer& renderer) const {
    HOTFIX(IsInGroup, renderer);
    for (const Engine::ParticleRenderer* const member : ParticleSystems)
        if (member == &renderer) return true;
    return false;
}

void EffectLayerController::LayerGroup::Remove(const Engine::ParticleRenderer& renderer) {
    HOTFIX(Remove, renderer);
    // Closes the gap in place: kept never runs ahead of the reading position, so no entry is
    // overwritten before it is read.
    std::size_t kept = 0;
    for (Engine::ParticleRenderer* const member : ParticleSystems)
        if (member != &renderer) ParticleSystems[kept++] = member;
    ParticleSystems.Resize(kept);
}

void EffectLayerController::AddLayer(int order) {
    HOTFIX(AddLayer, order);
    for (auto& group : LayerGroupList) group->AddLayer(order);
}

void EffectLayerController::AddParticleSystemRenderer(Engine::ParticleRenderer& renderer) {
    HOTFIX(AddParticleSystemRenderer, renderer);
    const int order = renderer.sortingOrder;
    LayerGroup* fitting = nullptr;
    for (auto& group : LayerGroupList)
        if (group->Layer != order)
            group->Remove(renderer);
        else if (!fitting || group->IsInGroup(renderer))
            fitting = &*group;
    if (!fitting) {
        fitting = &*LayerGroupList.Add();
        fitting->Layer = order;
    }
    if (!fitting->IsInGroup(renderer)) fitting->ParticleSystems.Add() = renderer;
}

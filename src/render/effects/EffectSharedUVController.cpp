/*
 * Hands the packs to the EffectControlerManager at the start and withdraws them at the end; no
 * texture is moved here. The manager is looked up in OnCreated, and without one OnStart skips the
 * sorting orders too.
 */
#include "render/effects/EffectSharedUVController.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/view/Renderer.h"
#include "render/effects/EffectControlerManager.h"

ENGINE_ASSET(EffectSharedUVOffetInfos);
ENGINE_COMPONENT(EffectSharedUVController);

void EffectSharedUVController::OnCreated() {
    HOTFIX(OnCreated);
    manager = EffectControlerManager::Instance();
}

void EffectSharedUVController::OnStart() {
    HOTFIX(OnStart);
    if (!manager) return;
    for (const auto& pack : list) {
        const auto& curves = pack->propertyAndCurves;
        // The size is tested first because it guards both accesses; a pack with one entry is
        // registered.
        if (curves.Size() < 2 || curves[0]->property.Get() != curves[1]->property.Get())
            manager->RegisterSharedUV(*pack);
    }
    if (!sortOrder) return;
    for (const auto& entry : renderOrderList)
        if (entry->targetRenderer) entry->targetRenderer->sortingOrder = entry->order.Get();
}

void EffectSharedUVController::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (manager) manager->UnRegisterSharedUV(this);
}

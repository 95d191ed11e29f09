/*
 * Hands its list to InstantiateManager as one batch at the start, and keeps that batch for
 * StopInstantiate.
 */
#include "world/scene/entry/StaticObjectRecorder.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(StaticObjectRecorder);

void StaticObjectRecorder::OnStart() {
    HOTFIX(OnStart);
    if (Objects.Empty()) return;
    setting = PlacedTemplate::Batch(Objects, GetTransform(), InstantiatePerFrame, priority);
    InstantiateManager::Instance()->AddInstantiateRecorder(setting);
}

void StaticObjectRecorder::StopInstantiate() {
    HOTFIX(StopInstantiate);
    // Emptied while it is handed over, so a second call does nothing.
    if (setting) InstantiateManager::Instance()->RemoveInstantiateRecorder(std::exchange(setting, nullptr));
}

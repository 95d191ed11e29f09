/*
 * Switches a building's particle objects and its "high" child on request, and copies position and
 * rotation from parts of the building to parts of the effect. OnStart collects the objects and
 * signs up with the manager, OnDestroyed signs off. The copying in OnFrame waits until
 * InitWithEffectTemplateHolder has supplied the sources.
 */
#include "render/effects/BuildingEffectControler.h"

#include "engine/motion/ParticleSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectControlerManager.h"
#include "render/effects/EffectTemplateHolder.h"

ENGINE_COMPONENT(BuildingEffectControler);

void BuildingEffectControler::OnStart() {
    HOTFIX(OnStart);
    for (auto* const particles : GetObject().GetAllInChildren<Engine::ParticleSystem>(Engine::Inactive::Include))
        _pats.push_back(Engine::Ref<Engine::SceneObject>::Lasting(&particles->GetObject()));
    _high = Engine::Ref<Engine::Transform>::Lasting(GetTransform().Find("high"));
    // Registering comes last, because the manager calls SetActive from within it and that walks
    // _pats.
    if (auto* const manager = EffectControlerManager::Instance()) manager->RegisterEffectControler(*this);
}

void BuildingEffectControler::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (auto* const manager = EffectControlerManager::Instance()) manager->UnRegisterEffectControler(*this);
}

void BuildingEffectControler::SetQuality(EffectQuality quality) {
    HOTFIX(SetQuality, quality);
    if (_high) _high->GetObject().SetActive(quality == EffectQuality::EffectHigh);
}

void BuildingEffectControler::SetActive(bool active) {
    HOTFIX(SetActive, active);
    SetEnabled(active);
    for (const auto& object : _pats)
        if (object) object->SetActive(active);
}

void BuildingEffectControler::InitWithEffectTemplateHolder(EffectTemplateHolder* holder) {
    HOTFIX(InitWithEffectTemplateHolder, holder);
    if (!holder) return;
    hasInit = true;
    // matchIndex picks the source from the holder's list. An index past its end leaves the pair's
    // source as it was, and a negative one turns into a huge std::size_t and is skipped likewise.
    for (auto& pair : SyncTransformList)
        if (const auto index = std::size_t(pair->matchIndex.Get()); index < holder->recordSyncTransforms.Size())
            pair->SyncSource = holder->recordSyncTransforms[index].Get();
}

void BuildingEffectControler::OnFrame() {
    HOTFIX(OnFrame);
    if (!hasInit) return;
    for (const auto& pair : SyncTransformList) {
        Engine::Transform *const source = pair->SyncSource, *const target = pair->SyncTarget;
        // Pairs that lack an end are passed over, so one missing part does not stop the others.
        if (!source || !target || source == target) continue;
        target->SetPosition(source->Position());
        target->SetRotation(source->Rotation());
    }
}

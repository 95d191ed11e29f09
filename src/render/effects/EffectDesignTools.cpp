/*
 * Passes three design-time actions on to the EffectManager and remembers the key of the effect it
 * started, which recycling and replaying need.
 */
#include "render/effects/EffectDesignTools.h"

#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"

using Utility::Effect::EffectManager;

ENGINE_COMPONENT(EffectTest);
ENGINE_COMPONENT(ExplosionsParticleSystemScaler);

void EffectTest::PlayEffect() {
    HOTFIX(PlayEffect);
    RecycleEffect();
    _effectKey = EffectManager::Instance()->PlayEffect({.path = _effectPath, .target = _target.Get()});
}

void EffectTest::RecycleEffect() {
    HOTFIX(RecycleEffect);
    // The key is set to 0 as it is handed over, so a second press does nothing.
    if (_effectKey > 0) EffectManager::Instance()->RecycleEffect(std::exchange(_effectKey, 0), true);
}

void EffectTest::ReplayEffect() {
    HOTFIX(ReplayEffect);
    if (_effectKey > 0) EffectManager::Instance()->ReplayEffect(_effectKey);
}

void ExplosionsParticleSystemScaler::OnStart() {
    HOTFIX(OnStart);
    oldScale = particlesScale.Get();
}

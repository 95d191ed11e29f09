/*
 * Starts an effect through the EffectManager and keeps its key, so that the same effect can be
 * ended later.
 */
#include "world/scene/tiles/HeldEffect.h"

#include <utility>

#include "render/effects/EffectManager.h"
#include "render/effects/EffectPlayer.h"

using Utility::Effect::EffectManager;

void HeldEffect::Play(EffectPlayer& player, const std::string& id) {
    Utility::Effect::PlayEffectParameter effect;
    if (IsPlaying() || !player.GetEffectParameterById(id, effect)) return;
    effect.withoutCull = true;  // the model that it belongs to is in sight before its middle is
    Play(std::move(effect));
}

void HeldEffect::Play(Utility::Effect::PlayEffectParameter&& effect) {
    if (!IsPlaying()) _key = EffectManager::Instance()->PlayEffect(std::move(effect));
}

void HeldEffect::Clear() {
    // The key is reset before the manager is tested, so IsPlaying turns false and a new Play is
    // possible even when there is no manager to recycle the old effect.
    const int key = std::exchange(_key, EffectManager::Refused);
    auto* const manager = EffectManager::Instance();
    if (key > 0 && manager) manager->RecycleEffect(key, true);
}

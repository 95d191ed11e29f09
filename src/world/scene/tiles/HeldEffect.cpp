#include "world/scene/tiles/HeldEffect.h"

#include <utility>

#include "render/effects/EffectManager.h"
#include "render/effects/EffectPlayer.h"

using Utility::Effect::EffectManager;

void HeldEffect::Play(EffectPlayer& player, const std::string& id) {
    if (!IsPlaying()) _key = player.PlayEffectById(id);
}

void HeldEffect::Play(Utility::Effect::PlayEffectParameter&& effect) {
    if (!IsPlaying()) _key = EffectManager::Instance()->PlayEffect(std::move(effect));
}

void HeldEffect::Clear() {
    const int key = std::exchange(_key, EffectManager::Refused);
    auto* const manager = EffectManager::Instance();
    if (key > 0 && manager) manager->RecycleEffect(key, true);
}

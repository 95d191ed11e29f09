#pragma once

#include <utility>

#include "render/effects/EffectManager.h"

/// Ends the effect of this key at once, if there is one, and forgets the key. Answers whether there was one.
inline bool StopEffect(int& key) {
    const int playing = std::exchange(key, -1);
    if (playing <= 0) return false;
    if (auto* const effects = Utility::Effect::EffectManager::Instance()) effects->RecycleEffect(playing, true);
    return true;
}

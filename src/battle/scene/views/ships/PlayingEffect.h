#pragma once

#include <utility>

#include "render/effects/EffectManager.h"

/// An effect that whoever started it may end before its time.
class PlayingEffect {
public:
    bool IsPlaying() const { return _key > 0; }
    /// Takes the key that the effect's start answered. The one before ends at once.
    void Start(int key) {
        Stop();
        _key = key;
    }
    void Stop() {
        const int key = std::exchange(_key, 0);
        auto* const effects = Utility::Effect::EffectManager::Instance();
        if (key > 0 && effects) effects->RecycleEffect(key, true);
    }

private:
    int _key = 0;
};

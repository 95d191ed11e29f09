#pragma once

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"

namespace Utility::Effect {

/// Plays the visual effects of the game. There are none yet.
class EffectManager : public Singleton<EffectManager> {
public:
    void Initialize() {}
    /// Ends when the effects are known.
    Engine::Routine LoadEffectInfo() { co_return; }
};

}  // namespace Utility::Effect

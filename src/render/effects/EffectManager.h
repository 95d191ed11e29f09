#pragma once

#include <string>

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"
#include "engine/maths/Vector.h"

namespace Utility::Effect {

struct PlayEffectParameter {
    std::string path;
    Engine::Vector3 position;  ///< from the target, if there is one
    Engine::Ref<Engine::SceneObject> target;
    bool isAttachToParentLayer = false;
};

/// Plays the visual effects of the game. There are none yet.
class EffectManager : public Singleton<EffectManager> {
public:
    static constexpr int Refused = -1;

    void Initialize() {}
    /// Ends when the effects are known.
    Engine::Routine LoadEffectInfo() { co_return; }

    /// Answers the key of the effect.
    int PlayEffect(const PlayEffectParameter&) { return Refused; }
    /// Answers the seconds until the effect is gone; 0 for an unknown key.
    float RecycleEffect(int /*key*/, bool /*immediately*/) { return 0; }
};

}  // namespace Utility::Effect

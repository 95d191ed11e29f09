#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/maths/Vector.h"
#include "engine/object/SceneObject.h"

namespace Utility::Effect {

/// What an effect is and where it plays.
struct PlayEffectParameter {
    std::string path;          ///< of its template
    Engine::Vector3 position;  ///< relative to the target
    bool needScale = false;
    Engine::Vector3 scale;
    Engine::Ref<Engine::SceneObject> target;
    bool isAttachToParentLayer = false;
    bool withoutCull = false;  ///< plays also where no camera sees it
    bool useTargetPositionOnly = false;
};

/// Plays visual effects; a service of the runtime. The effect manager fills it in; until then there are none.
struct EffectPlayer {
    /// Answers the effect's key, which is above 0, or -1 when it does not play.
    std::function<std::int32_t(const PlayEffectParameter& parameters)> playEffect;
    /// At once or with the effect's own end. A key that does not play is ignored.
    std::function<void(std::int32_t key, bool immediately)> recycleEffect;
};

}  // namespace Utility::Effect

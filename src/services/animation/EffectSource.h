#pragma once

#include <cstdint>
#include <functional>

#include "services/animation/PlayEffectParameter.h"

namespace Utility::Effect {

/// Plays visual effects; a service of the runtime. The effect manager fills it in; until then there are none.
struct EffectSource {
    /// Answers the effect's key, which is above 0, or -1 when it does not play.
    std::function<std::int32_t(const PlayEffectParameter& parameters)> playEffect;
    /// At once or with the effect's own end. A key that does not play is ignored.
    std::function<void(std::int32_t key, bool immediately)> recycleEffect;
};

}  // namespace Utility::Effect

#pragma once

#include <memory>
#include <string>

#include "engine/maths/Vector.h"
#include "engine/object/SceneObject.h"

namespace Utility::Effect {

class OnEffectEndData;

/// What an effect is, and where and how long it plays.
struct PlayEffectParameter {
    // Durations that are no seconds.
    static constexpr float UntilRecycled = -1, OwnDuration = 0;

    std::shared_ptr<const OnEffectEndData> callback;  ///< when its time is over, not when it is recycled before
    float duration = OwnDuration;
    std::string path;          ///< its short name, or the whole path of its template
    Engine::Vector3 position;  ///< relative to the target
    bool needScale = false;
    Engine::Vector3 scale;
    Engine::Ref<Engine::SceneObject> target;
    bool isAttachToParentLayer = false;  ///< the target's layer in place of `layer`
    bool isModifyLayer = false;          ///< without it the template's layers stay
    int layer = 0;
    bool withoutCull = false;            ///< plays also where the viewing camera does not see it
    bool useTargetPositionOnly = false;  ///< does not move with the target
    float timeScale = 0;                 ///< divides the template's own duration; up to 0 it means 1
};

}  // namespace Utility::Effect

/*
 * Keeps one lasting effect for each object that stirs the water. While enabled, its callbacks sit
 * in the WaterImpulserSystem service; a report starts a wake or renews its time, and the late
 * frame ends those that have rested.
 */
#include "battle/scene/views/units/WaterRipples.h"

#include <algorithm>

#include "battle/scene/views/units/WaterImpulser.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"

ENGINE_COMPONENT(WaterRipples);

using Utility::Effect::EffectManager;

void WaterRipples::OnEnabled() {
    HOTFIX(OnEnabled);
    GetRuntime().Service<WaterImpulserSystem>() = {[this](Engine::SceneObject& object) { Stir(object); },
                                                   [this] { Clear(); }};
}

void WaterRipples::OnDisabled() {
    HOTFIX(OnDisabled);
    // The callbacks hold this component, so they must be gone before it is.
    GetRuntime().Service<WaterImpulserSystem>() = {};
    Clear();
}

void WaterRipples::Stir(Engine::SceneObject& object) {
    HOTFIX(Stir, object);
    const double now = GetRuntime().Time().now;
    const auto known = std::ranges::find_if(_wakes, [&](const Wake& wake) { return wake.object == &object; });
    if (known != _wakes.end()) {
        known->lastMoved = now;
    } else if (auto* const effects = EffectManager::Instance()) {
        const int key = effects->PlayEffect({.duration = Utility::Effect::PlayEffectParameter::UntilRecycled,
                                             .path = wakeEffect,
                                             .target = object,
                                             .withoutCull = true});
        _wakes.push_back({object, key, now});
    }
}

void WaterRipples::OnLateFrame() {
    HOTFIX(OnLateFrame);
    constexpr double SecondsOfRest = 4;  // by then the wake has faded
    const double now = GetRuntime().Time().now;
    std::erase_if(_wakes, [now](const Wake& wake) {
        // A wake last stirred at 10 s stays until 14 s; one whose object is gone ends at once.
        if (wake.object && now - wake.lastMoved < SecondsOfRest) return false;
        if (auto* const effects = EffectManager::Instance()) effects->RecycleEffect(wake.effectKey, false);
        return true;
    });
}

void WaterRipples::Clear() {
    HOTFIX(Clear);
    // Takes the list away before recycling, so _wakes is already empty while the effects end.
    for (const Wake& wake : std::exchange(_wakes, {}))
        if (auto* const effects = EffectManager::Instance()) effects->RecycleEffect(wake.effectKey, true);
}

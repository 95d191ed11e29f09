/*
 * Extends the environment world with the effect manager and the load manager, and with helpers to
 * register an effect, list the shown ones and time their end. The base class is built before the
 * members, so the managers are fetched from a world that is already set up.
 */
#pragma once

#include "engine/object/Transform.h"
#include "render/effects/EffectInfos.h"
#include "render/effects/EffectManager.h"
#include "render/effects/EffectRoot.h"
#include "render/environment/EnvironmentWorld.h"
#include "resources/loading/LoadManager.h"

/// A world whose effect manager is ready.
struct EffectWorld : EnvironmentWorld {
    static constexpr std::string_view Burst =
        R"({"components": {"EffectRoot": {"_renders": ["@"]}, "ParticleSystem": {"burst": 1}}})";
    static constexpr std::string_view Stream =
        R"({"components": {"EffectRoot": {"_renders": ["@"]}, "ParticleSystem": {"loops": true}}})";

    EffectWorld() { Skip(0.2); }

    /// Makes an effect that plays inside the call.
    void Define(const std::string& name, std::string_view json, float duration) {
        auto& info = *effects.GetEffectInfos()->effectInfos.Add();
        info.effectPath = name;
        info.duration = duration;
        // The template has to lie in the loader under its full path before the preload asks for
        // it. The Skip then lets the preload finish, so that later plays need not wait.
        loader.AddPreloadedTemplate(effects.GetFullEffectPath(name), Read(json),
                                    Utility::Resource::KeepUntil::SceneChange);
        effects.PreloadEffectWithCallback(name);
        Skip(0.1);
    }
    /// Those that are out of the pool.
    std::vector<EffectRoot*> Shown() { return GetScenes().FindAll<EffectRoot>(); }
    /// Until none is shown any more; 10 at most.
    double SecondsUntilOver() {
        // Time moves in steps of 0.05, so a result can be late by about that much.
        const double start = Time().now;
        while (!Shown().empty() && Time().now - start < 10) Step(0.05);
        return Time().now - start;
    }

    Utility::Effect::EffectManager& effects = *Utility::Effect::EffectManager::Instance();
    Utility::Resource::LoadManager& loader = *Utility::Resource::LoadManager::Instance();
};

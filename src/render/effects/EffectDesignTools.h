#pragma once

#include <string>

#include "engine/template/Field.h"

// What designers try effects with.

/// Plays one effect on a target, by three buttons.
class EffectTest : public Engine::Component {
public:
    Engine::Field<std::string> _effectPath{this, "_effectPath"};
    Engine::Field<Engine::SceneObject> _target{this, "_target", Engine::Unset::StaysEmpty};

    /// In place of the one that plays.
    void PlayEffect();
    void RecycleEffect();
    void ReplayEffect();

private:
    int _effectKey = 0;
};

/// Scales particles in the designers' editor; in the game it changes nothing.
class ExplosionsParticleSystemScaler : public Engine::Component {
public:
    Engine::Field<float> particlesScale{this, "particlesScale", 1};
    Engine::Field<float> oldScale{this, "oldScale"};

    void OnStart() override;
};

/// Works in the designers' editor alone.
struct Exporter {
    static void CopyTemplateComonents(Engine::SceneObject* /*from*/, Engine::SceneObject* /*to*/) {}
};

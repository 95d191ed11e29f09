#pragma once

#include "engine/template/Field.h"

namespace Engine {
class ParticleSystem;
}

/// On a work boat: sparks fly at each node that it reaches.
class WorkerAction : public Engine::Component {
public:
    Engine::Field<Engine::ParticleSystem> firespot{this, "firespot", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::ParticleSystem> laser{this, "laser", Engine::Unset::StaysEmpty};

    void OnReachNode();
};

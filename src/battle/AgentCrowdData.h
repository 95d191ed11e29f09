#pragma once

#include <cstdint>

#include "engine/maths/Vector.h"

/// What the crowd library and a steered unit tell each other, laid out as the library expects it.
struct AgentCrowdData {
    Engine::Vector3 Position;
    Engine::Vector3 AvoidanceVelocity;
    float SpeedScale = 0;
    std::int32_t State = 0;
};
static_assert(sizeof(AgentCrowdData) == 32);

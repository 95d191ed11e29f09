#pragma once

#include <cstdint>

#include "battle/maths/PointValue.h"

/// What the crowd and a steered unit tell each other. The crowd keeps its address and fills it in every step.
struct AgentCrowdData {
    PointValue Position;           ///< writing it moves the agent, at the next step
    PointValue AvoidanceVelocity;  ///< what the agent wants after it has looked at its neighbours
    float SpeedScale = 0;          ///< its speed as a share of its greatest
    std::int32_t State = 0;        ///< 1 on the water, 0 while there is none for it
};
static_assert(sizeof(AgentCrowdData) == 32);

struct CrowdParameter {
    float Radius = 0;
    float Height = 0;
    float MaxAcceleration = 0;
    float MaxSpeed = 0;
    float NeighborQueryRange = 0;
    float NeighborSeparationWeight = 0;  ///< 30 to 90 for ships
    std::uint8_t ObstacleAvoidanceType = 0;
    std::int32_t EnableLocalAvoidance = 0;
};
static_assert(sizeof(CrowdParameter) == 32);

/// How an agent weighs the velocities by which it could pass others.
struct ObstacleAvoidanceParams {
    float VelBias = 0.5f;
    float WeightDesVel = 2;
    float WeightCurVel = 0.75f;
    float WeightSide = 0.75f;
    float WeightToi = 2.5f;
    float HorizTime = 2.5f;
    std::uint8_t GridSize = 33;
    /// Battles need 7: the crowd takes the sine and cosine of the sector from the C library.
    std::uint8_t AdaptiveDivs = 7;
    std::uint8_t AdaptiveRings = 3;
    std::uint8_t AdaptiveDepth = 3;
};
static_assert(sizeof(ObstacleAvoidanceParams) == 28);

struct AgentRunTimeInfo {
    PointValue CurrentPosition;
    PointValue Displacement;  ///< by which others pushed it aside
    PointValue DesierVelocity;
    PointValue AfterAdjustAvoidance;
    PointValue ActualVelocity;
};
static_assert(sizeof(AgentRunTimeInfo) == 60);

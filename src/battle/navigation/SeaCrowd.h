#pragma once

#include <recastnavigation/DetourCrowd.h>

#include <array>
#include <span>
#include <vector>

#include "battle/navigation/AgentCrowdData.h"
#include "battle/navigation/SeaMesh.h"

/// The agents that steer over one sea and keep clear of each other. An agent is known by its index, the lowest that was
/// free; calls with any other answer false. Values that are out of all proportion are limited. Only NAVMeshSystem uses
/// it.
class SeaCrowd {
public:
    static constexpr int MostAgents = 1024;

    explicit SeaCrowd(SeaMesh& mesh);

    void SetAvoidance(int type, const ObstacleAvoidanceParams& avoidance);

    /// Puts it on the nearest water; -1 when the crowd is full or the position is not finite.
    int Add(AgentCrowdData& record, const CrowdParameter& parameter);
    bool Remove(int index);
    void Clear();

    bool SetTarget(int index, const PointValue& target);
    bool SetSpeed(int index, float maxSpeed, float maxAcceleration);
    bool SetLocalAvoidance(int index, bool enable);
    bool Describe(int index, AgentRunTimeInfo& info);
    /// Those of the last step, the nearest first.
    int Neighbours(int index, std::span<int> found);

    void Step(float deltaTime);

private:
    dtCrowdAgent* Find(int index);
    void PutOnWater(int index, const PointValue& point);
    void EaseSeparation(int index);
    void LimitMovement(dtCrowdAgent& agent, const PointValue& from, float deltaTime);

    SeaMesh& _mesh;
    dtCrowd _crowd;
    /// By index, null where there is no agent, and no longer than the last one needs.
    std::vector<AgentCrowdData*> _records;
    std::array<float, MostAgents> _separationWeights{};  ///< by index, as they were asked for
};

#pragma once

#include <cstdint>
#include <optional>

#include "battle/maths/Transform.h"
#include "battle/memory/Pooled.h"
#include "battle/navigation/AgentCrowdData.h"

namespace GameLogic::CrowdAgent {

class ShipCrowdAgent;

/// A unit's agent in the crowd of its battle. It joins when it is made and leaves at the latest when it ends. Outside
/// the crowd it only notes what it is told.
class RecastCrowdAgent : public Pooled {
public:
    Vector3 lastPosition;                   ///< at the end of the last late update
    std::optional<Vector3> targetPosition;  ///< the last that it was given

    RecastCrowdAgent(Transform& transform, float radius, float accelerateSpeed, float maxsSpeed, float steerAngle,
                     std::int64_t battleID, float avoidRank);
    ~RecastCrowdAgent() override { ReleaseAgent(); }

    /// Brings an agent that was cleared back into a crowd.
    void InitBase(Transform& transform, float radius, float accelerateSpeed, float maxsSpeed, float steerAngle,
                  std::int64_t battleID, float avoidRank);
    // All three leave the crowd and may be repeated. Clear also forgets the unit and all values.
    void ReleaseAgent();
    void Destroy() { ReleaseAgent(); }
    virtual void Clear();

    /// Before and after the step of the crowd.
    virtual void Update(float) {}
    virtual void LateUpdate(float) {}

    /// Where the crowd has it. Setting it moves the agent there.
    Vector3 Position() const { return _agentData.Position; }
    void SetPosition(const Vector3& position) { _agentData.Position = position; }
    void UpdateTargetTransform(const Vector3& target);
    void ChangeSpeed(float maxSpeed, float acceleration);
    bool LocalAvoidance() const { return _localAvaoidance; }
    void SetLocalAvoidance(bool avoid);

    /// Of the same crowd; null when there is none.
    RecastCrowdAgent* GetAgentByIndex(int index) const;
    /// GetAgentByIndex no longer finds the agents that this crowd has now.
    static void ClearMapping(std::int64_t battleID);
    virtual ShipCrowdAgent* AsShipAgent() { return nullptr; }

    Transform* transform() const { return _selfTransform; }
    /// -1 outside the crowd.
    int agentIndex() const { return _agentIndex; }
    int AgentID() const { return _agentIndex; }
    bool IsUseRecastAgent() const { return _agentIndex != -1; }
    std::int64_t useNAVMeshID() const { return navMeshID; }
    float agentRadius() const { return _values._radius; }
    float MaxSpeed() const { return _values._maxSpeed; }
    float CollisionQueryRadius() const { return _values._collisionQueryRadius; }
    float NeighborSeparationWeight() const { return _values._neighborSeparationWeight; }

protected:
    /// In no crowd yet.
    RecastCrowdAgent() = default;

private:
    struct Values {
        float _radius = 2;
        float _maxSpeed = 3;
        float _maxAcceleration = 1;
        float _steerAngle = 20;
        float _collisionQueryRadius = 16;
        float _neighborSeparationWeight = 1;
    };

    void InitializeAgnet();

    std::int64_t navMeshID = 0;
    Transform* _selfTransform = nullptr;
    AgentCrowdData _agentData;  ///< the crowd has its address
    int _agentIndex = -1;
    bool _localAvaoidance = true;
    Values _values;
};

}  // namespace GameLogic::CrowdAgent

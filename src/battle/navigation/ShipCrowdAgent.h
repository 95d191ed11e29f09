#pragma once

#include "battle/UnitType.h"
#include "battle/navigation/RecastCrowdAgent.h"

namespace GameLogic::AI {
class BaseShipAI;
}

namespace GameLogic::CrowdAgent {

/// The agent of a ship. After each step of the crowd it works out the movement that the ship's cruise follows.
class ShipCrowdAgent : public RecastCrowdAgent {
public:
    BaseShip* AgentShip = nullptr;
    std::optional<Vector3> AgentVelocity;  ///< none while the ship steers by itself
    // Of the last frame.
    Vector3 AgentDirection;
    Vector3 AgentMovement;
    float AgentMoveDistance = 0;
    float AgentSpeed = 0;
    bool isNotMove = false;

    ShipCrowdAgent(BaseShip& agent, float avoidRank) { ShipCrowdAgent::Init(agent, avoidRank); }

    /// How strongly this kind of ship keeps away from others.
    static float GetAvoidRank(UnitType type);

    /// Brings an agent that was cleared back into a crowd.
    virtual void Init(BaseShip& agent, float avoidRank);
    void Clear() override;
    ShipCrowdAgent* AsShipAgent() final { return this; }

    bool IsTargetInAttackRange() const;
    bool IsTargetFortress() const;
    /// Whether the cruise is to follow AgentVelocity.
    bool IsFollowNavigation() const;

protected:
    void SyncSpeed(float accelerationFactor);
    /// Makes this the movement that the ship is to follow.
    void Follow(const Vector3& movement, float deltaTime);

    AI::BaseShipAI* agentAI = nullptr;
};

/// The agent leads, and the ship follows it.
class ShipCrowdAgentPVE final : public ShipCrowdAgent {
public:
    using ShipCrowdAgent::ShipCrowdAgent;

    void Update(float) override { SyncSpeed(100); }
    void LateUpdate(float deltaTime) override;
};

/// The ship moves by itself, and the agent corrects it when the crowd wants something else.
class ShipCrowdAgentPVP final : public ShipCrowdAgent {
public:
    using ShipCrowdAgent::ShipCrowdAgent;

    void Update(float) override { SyncSpeed(1); }
    void LateUpdate(float deltaTime) override;
};

/// The agent of a submarine, which passes under other ships: it leads along the corners of a path and ignores the
/// crowd.
class PathfindCrowdAgent final : public ShipCrowdAgent {
public:
    PathfindCrowdAgent(BaseShip& agent, float avoidRank);

    void Init(BaseShip& agent, float avoidRank) override;
    void Clear() override;
    void LateUpdate(float deltaTime) override;

    /// Within this distance a corner counts as reached.
    float ReNaviRange() const { return _renaviRange; }
    void SetReNaviRange(float range);
    /// In a stage the next corner on the way, or false if there is none; against players the target itself.
    bool UpdateNavigationPath(const Vector3& target, Vector3& nextPoint) const;

private:
    float _renaviRange = 0;
    float _sqrReNaviRange = 0;
    Vector3 nextNaviNode;
};

}  // namespace GameLogic::CrowdAgent

/*
 * Turns the position that an agent has after a step of the crowd into the movement, speed and
 * direction that its ship follows. Each LateUpdate compares the agent or its ship with
 * lastPosition, publishes the result through Follow or leaves AgentVelocity empty, and stores
 * lastPosition for the next frame as its last step. Clear drops AgentShip, so Init has to run
 * before the agent is updated again.
 */
#include "battle/navigation/ShipCrowdAgent.h"

#include "battle/ai/BaseShipAI.h"
#include "battle/maths/Mathf.h"
#include "battle/module/IBattleModule.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/units/ships/BaseShip.h"

namespace GameLogic::CrowdAgent {
namespace {

// Compares squares, which spares the root: the limit of 0.00001 is a movement of about 0.003 in
// one frame.
bool IsStandstill(const Vector3& movement) {
    return movement.sqrMagnitude() < 0.00001f;
}

}  // namespace

float ShipCrowdAgent::GetAvoidRank(UnitType type) {
    return type == UnitType::AircraftCarrier ? 10 : type == UnitType::Submarine ? 30 : 20;
}

// lastPosition starts at the ship, so the first LateUpdate measures no jump from wherever the
// agent stood before.
void ShipCrowdAgent::Init(BaseShip& agent, float avoidRank) {
    InitBase(agent.Transform(), agent.CollisionRange(), agent.AccelerateSpeed, agent.MaxSpeed(), agent.MaxSteerAngle,
             agent.NAVMeshID, avoidRank);
    AgentShip = &agent;
    agentAI = agent.shipAI();
    lastPosition = agent.unitPosition();
}

void ShipCrowdAgent::Clear() {
    RecastCrowdAgent::Clear();
    AgentShip = nullptr;
    agentAI = nullptr;
    AgentVelocity.reset();
    AgentDirection = AgentMovement = {};
    AgentSpeed = AgentMoveDistance = 0;
    isNotMove = false;
}

bool ShipCrowdAgent::IsTargetInAttackRange() const {
    return agentAI && agentAI->InAttackRange();
}

bool ShipCrowdAgent::IsTargetFortress() const {
    return agentAI && agentAI->IsAttackFortress();
}

// A fortress as target ends the following only once it is in range; on the way there the ship
// still follows.
bool ShipCrowdAgent::IsFollowNavigation() const {
    return !AgentShip->IsDead() && AgentShip->IsUseNavigationSystem() &&
           !(IsTargetFortress() && IsTargetInAttackRange());
}

// The factor scales the ship's own acceleration, so at 100 the agent reaches a new target speed
// almost at once, and at 1 as slowly as the ship.
void ShipCrowdAgent::SyncSpeed(float accelerationFactor) {
    if (AgentShip->TargetSpeed() != MaxSpeed())
        ChangeSpeed(AgentShip->TargetSpeed(), AgentShip->AccelerateSpeed * accelerationFactor);
}

// AgentVelocity is the way of one frame, while AgentSpeed is per second: (3, 0, 4) in 0.5 seconds
// gives a distance of 5 and a speed of 10. deltaTime must be above zero, and isNotMove must be set
// beforehand, because a standstill keeps the last direction.
void ShipCrowdAgent::Follow(const Vector3& movement, float deltaTime) {
    AgentVelocity = AgentMovement = movement;
    AgentMoveDistance = movement.magnitude();
    AgentSpeed = AgentMoveDistance / deltaTime;
    if (!isNotMove) AgentDirection = movement.normalized();
}

void ShipCrowdAgentPVE::LateUpdate(float deltaTime) {
    const Vector3 movement = (Position() - lastPosition).Flattened();
    isNotMove = IsStandstill(movement);
    Follow(movement, deltaTime);
    if (AgentShip->useCalculateMove) SetPosition(AgentShip->unitPosition());
    // Read after SetPosition, so that moving the agent back to its ship does not count as movement
    // in the next frame.
    lastPosition = Position();
}

void ShipCrowdAgentPVP::LateUpdate(float deltaTime) {
    const Vector3 movement = (Position() - lastPosition).Flattened();
    AgentVelocity.reset();
    isNotMove = IsStandstill(movement);
    if (!isNotMove) {
        Follow(movement, deltaTime);
        const Vector3 bow = AgentShip->Transform().forward().Flattened();
        // Needs the direction that Follow has just set. For a level bow, 0.95 allows about 18
        // degrees between the two.
        const bool movesAsTheCrowdWants = AgentShip->useCalculateMove && Vector3::Dot(bow, AgentDirection) > 0.95f &&
                                          Mathf::Abs(AgentSpeed - AgentShip->Speed()) < 0.1f;
        if (movesAsTheCrowdWants) {
            // Withdraws the velocity that Follow published, so the ship goes on steering by
            // itself.
            AgentVelocity.reset();
            AgentMovement = (AgentShip->unitPosition() - lastPosition).Flattened();
            AgentSpeed = AgentShip->Speed();
            AgentDirection = bow;
        }
    }
    if (AgentShip->useCalculateMove) SetPosition(AgentShip->unitPosition());
    lastPosition = AgentShip->useCalculateMove ? AgentShip->unitPosition() : Position();
}

PathfindCrowdAgent::PathfindCrowdAgent(BaseShip& agent, float avoidRank) : ShipCrowdAgent(agent, avoidRank) {
    SetReNaviRange(agent.UnitSetting()->BodySize);
}

void PathfindCrowdAgent::Init(BaseShip& agent, float avoidRank) {
    ShipCrowdAgent::Init(agent, avoidRank);
    SetReNaviRange(agent.UnitSetting()->BodySize);
}

void PathfindCrowdAgent::Clear() {
    ShipCrowdAgent::Clear();
    nextNaviNode = {};
    SetReNaviRange(0);
}

void PathfindCrowdAgent::SetReNaviRange(float range) {
    _renaviRange = range;
    _sqrReNaviRange = range * range;
}

// On failure nextPoint keeps its old value.
bool PathfindCrowdAgent::UpdateNavigationPath(const Vector3& target, Vector3& nextPoint) const {
    if (!AgentShip || !AgentShip->BattleModule()->IsPVE()) {
        nextPoint = target;
        return true;
    }
    const Vector3& position = AgentShip->unitPosition();
    NavigationPath path;
    if (!NAVMeshSystem::GetNAVPath(useNAVMeshID(), position.Flattened(), target.Flattened(), path) ||
        !path.HasCorners())
        return false;
    nextPoint = path.NextCorner(position, _sqrReNaviRange);
    return true;
}

void PathfindCrowdAgent::LateUpdate(float deltaTime) {
    if (!AgentShip->IsDead() && AgentShip->Speed() > 0 && agentAI && agentAI->IsRunning()) {
        const Vector3& destination = AgentShip->Destination();
        // Once the next node equals the destination no path is sought, and the ship steers by
        // itself until the destination changes.
        if (destination != nextNaviNode && UpdateNavigationPath(destination, nextNaviNode)) {
            const Vector3 way = (nextNaviNode - lastPosition).Flattened();
            if (way.sqrMagnitude() > 0) Follow(way, deltaTime);
        } else {
            AgentVelocity.reset();
            AgentMovement = AgentShip->unitPosition() - lastPosition;
            AgentSpeed = AgentShip->Speed();
            AgentDirection = AgentShip->Transform().forward();
        }
    }
    lastPosition = AgentShip->unitPosition();
}

}  // namespace GameLogic::CrowdAgent

/*
 * Keeps one unit's membership in the crowd of its battle, passing each call to NAVMeshSystem under
 * the pair of navMeshID and _agentIndex. InitBase stores the values and joins through
 * InitializeAgnet; ReleaseAgent leaves and sets the index back to -1, the mark of being outside.
 * The setters note their value first and pass it on only while that index is valid.
 */
#include "battle/navigation/RecastCrowdAgent.h"

#include "battle/navigation/NAVMeshSystem.h"
#include "core/log/Debug.h"

namespace GameLogic::CrowdAgent {

RecastCrowdAgent::RecastCrowdAgent(Transform& transform, float radius, float accelerateSpeed, float maxsSpeed,
                                   float steerAngle, std::int64_t battleID, float avoidRank) {
    InitBase(transform, radius, accelerateSpeed, maxsSpeed, steerAngle, battleID, avoidRank);
}

void RecastCrowdAgent::InitBase(Transform& transform, float radius, float accelerateSpeed, float maxsSpeed,
                                float steerAngle, std::int64_t battleID, float avoidRank) {
    // An agent that is still in a crowd must leave it under its old navMeshID and index, so this
    // comes before navMeshID is overwritten.
    ReleaseAgent();
    navMeshID = battleID;
    _selfTransform = &transform;
    _agentData = {.Position = transform.position()};
    // Radius 2 and speed 3 give a query radius of (2 + 3) * 2 * 3 = 30, and avoidRank 1 a
    // separation weight of 3. SeaCrowd::Add later limits and scales both.
    _values = {._radius = radius,
               ._maxSpeed = maxsSpeed,
               ._maxAcceleration = accelerateSpeed,
               ._steerAngle = steerAngle,
               ._collisionQueryRadius = (radius + maxsSpeed) * 2 * 3,
               ._neighborSeparationWeight = avoidRank * 3};
    InitializeAgnet();
}

void RecastCrowdAgent::InitializeAgnet() {
    const CrowdParameter parameter{.Radius = _values._radius,
                                   .Height = _values._radius * 0.5f,
                                   .MaxAcceleration = _values._maxAcceleration,
                                   .MaxSpeed = _values._maxSpeed,
                                   .NeighborQueryRange = _values._collisionQueryRadius,
                                   .NeighborSeparationWeight = _values._neighborSeparationWeight,
                                   .EnableLocalAvoidance = _localAvaoidance};
    // _agentData is handed over by reference and written after each step, so this object must not
    // move while it is in the crowd.
    _agentIndex = NAVMeshSystem::AddCrowdAgent(navMeshID, _agentData, parameter);
    NAVMeshSystem::SetOwner(navMeshID, _agentIndex, this);
}

void RecastCrowdAgent::ReleaseAgent() {
    if (!IsUseRecastAgent()) return;
    // Once the crowd was cleared the index may be another agent's.
    const RecastCrowdAgent* const owner = GetAgentByIndex(_agentIndex);
    // No owner counts as ours: ClearMapping forgets the owners, but the agent may still be in the
    // crowd and must be removed. An index that now belongs to another is only logged, so that
    // other agent stays.
    const bool isOurs = !owner || owner == this;
    if (!isOurs || !NAVMeshSystem::RemoveCrowdAgent(navMeshID, _agentIndex))
        CommonUtility::Debug::LogErrorFormat("Crowd Agent Remove Failed : {0}", _agentIndex,
                                             CommonUtility::LogTag::System);
    if (isOurs) NAVMeshSystem::SetOwner(navMeshID, _agentIndex, nullptr);
    _agentIndex = -1;
}

// Leaving needs navMeshID and the index, so it comes before the reset.
void RecastCrowdAgent::Clear() {
    ReleaseAgent();
    lastPosition = {};
    targetPosition.reset();
    navMeshID = 0;
    _selfTransform = nullptr;
    _localAvaoidance = true;
    _values = {};
}

void RecastCrowdAgent::UpdateTargetTransform(const Vector3& target) {
    targetPosition = target;
    // InitBase does not pass on a target that was noted outside the crowd.
    if (IsUseRecastAgent()) NAVMeshSystem::SetCrowdAgentTargetPosition(navMeshID, _agentIndex, target);
}

void RecastCrowdAgent::ChangeSpeed(float maxSpeed, float acceleration) {
    _values._maxSpeed = maxSpeed;
    _values._maxAcceleration = acceleration;
    if (IsUseRecastAgent()) NAVMeshSystem::ChangeCrowdAgentSpeedInfo(navMeshID, _agentIndex, maxSpeed, acceleration);
}

void RecastCrowdAgent::SetLocalAvoidance(bool avoid) {
    if (avoid == _localAvaoidance) return;
    // The flag outlives ReleaseAgent and InitBase and goes along with the next join; Clear sets it
    // back to true.
    _localAvaoidance = avoid;
    if (IsUseRecastAgent()) NAVMeshSystem::ChangeCrowdAgentLocalAvoidanceFlag(navMeshID, _agentIndex, avoid);
}

RecastCrowdAgent* RecastCrowdAgent::GetAgentByIndex(int index) const {
    return NAVMeshSystem::GetOwner(navMeshID, index);
}

void RecastCrowdAgent::ClearMapping(std::int64_t battleID) {
    NAVMeshSystem::ForgetOwners(battleID);
}

}  // namespace GameLogic::CrowdAgent

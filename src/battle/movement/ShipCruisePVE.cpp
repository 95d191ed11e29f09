/*
 * Makes surface ships trail their agents and submarines run along their bows. For a surface ship,
 * steering measures the way to the agent and picks a heading, and the move then covers that way at
 * a limited speed, so the order matters. A submarine takes its heading from its target, its agent
 * or its destination, turns, and then steps forward where the mesh has water. Fighting matters
 * only once a ship slows down: then it may turn toward its enemy.
 */
#include "battle/movement/ShipCruisePVE.h"

#include "battle/ai/BaseShipAI.h"
#include "battle/module/IBattleModule.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"

namespace GameLogic {

Handle<CrowdAgent::ShipCrowdAgent> ShipCruisePVE::CreateAgent() {
    return Context().Make<CrowdAgent::ShipCrowdAgentPVE>(
        *_target, CrowdAgent::ShipCrowdAgent::GetAvoidRank(_target->UnitInfo()->UnitType));
}

void ShipCruisePVE::HandleFinalDestination(Vector3& destination) {
    if (_target->BattleModule()->IsPVE()) {
        sharpTurningChecking = false;
        const Vector3& position = _target->unitPosition();
        NavigationPath path;
        // Without a path the ship is told so and the destination skips CheckDestination; a path
        // without corners leaves the destination as it came.
        if (!NAVMeshSystem::GetNAVPath(_target->NAVMeshID, position.Flattened(), destination.Flattened(), path))
            return _target->HandleInValidDestination();
        if (path.HasCorners()) destination = path.NextCorner(position, 0.3f);
    }
    _target->CheckDestination(destination);
}

bool ShipCruisePVE::IsFighting() const {
    const AI::ShipAIState state = _target->shipAI()->State();
    return state == AI::ShipAIState::Attack || state == AI::ShipAIState::Lock;
}

Vector3 ShipCruisePVE::HeadingUnderWay() {
    const Vector3& position = _target->unitPosition();
    smoothPositionQueue.AddBlendVector({(Agent() ? Agent()->Position() : position).Flattened(), 1});
    const Vector3 blendingPosition =
        smoothPositionQueue.blendVector.value * (1 / smoothPositionQueue.blendVector.weight);
    approachingDistance = (blendingPosition - position).Flattened();

    const float sqrDistance = approachingDistance.sqrMagnitude();
    // approachingDistance is already set for ShipMove at this point, so the early returns keep the
    // old heading without losing the way to go.
    if (sqrDistance <= Negligible) return _target->targetVector;
    if (!lastBlendingPosition) {
        lastBlendingPosition = blendingPosition;
        return _target->targetVector;
    }
    // Right beside its agent the ship takes the agent's drift; heading for the agent itself would spin it round.
    const Vector3 drift = (blendingPosition - *lastBlendingPosition).Flattened();
    // lastBlendingPosition stays put here, so small drifts add up: with a greatest speed of 10 the
    // limit is 0.2, and at 0.06 a frame the fourth frame, at 0.24, falls through and heads for the
    // agent.
    if (sqrDistance < movementFreezeSqr && drift.sqrMagnitude() < movementFreezeSqr) return drift;
    lastBlendingPosition = blendingPosition;
    return approachingDistance;
}

void ShipCruisePVE::ShipSteering(float deltaTime) {
    Vector3 heading = _target->targetVector;
    if (!HasStopped())
        heading = HeadingUnderWay();
    else if (const Vector3 way = WayToAttackTarget(); IsFighting() && way.sqrMagnitude() > Negligible)
        heading = way;
    // RecastMove multiplies targetVector by a distance, so it must have length one.
    _target->targetVector = heading.Flattened().normalized();
    RecastSteering(deltaTime, _target->targetVector);
}

void ShipCruisePVE::SetLimitedSpeed(float speed) {
    _target->speed = speed <= BaseShip::MinSpeed()  ? BaseShip::MinSpeed()
                     : speed >= _target->MaxSpeed() ? _target->MaxSpeed()
                                                    : speed;
}

void ShipCruisePVE::ShipMove(float deltaTime) {
    SetLimitedSpeed(WantedSpeed());
    // A short way is still covered while the agent moves; only beside a standing agent, or with
    // none, does the ship rest.
    if (approachingDistance.sqrMagnitude() > movementFreezeSqr || (Agent() && !Agent()->isNotMove))
        RecastMove(deltaTime);
}

void ShipCruisePVE::CalculateMove(float) {
    CommonUtility::Debug::LogError("CalculateMove ?? should not trigger???");
}

void SubmarineCruisePVE::ShipSteering(float deltaTime) {
    // Keeps the old heading when the way is too short to give one.
    const auto headAlong = [this](const Vector3& way) {
        if (way.sqrMagnitude() > Negligible) _target->targetVector = way;
    };
    if (_target->IsSlowDown()) {
        if (IsFighting() && _target->shipAI()->hasTarget()) headAlong(WayToAttackTarget());
    } else if (const Vector3* const velocity = FollowedVelocity()) {
        _target->targetVector = *velocity;
    } else {
        headAlong(WayToDestination());
    }
    RecastSteering(deltaTime, _target->targetVector);
}

void SubmarineCruisePVE::CalculateMove(float elapsedTime) {
    SetLimitedSpeed(_target->IsSlowDown() ? _target->targetSpeed : WantedSpeed());
    _target->useCalculateMove = true;

    Transform& transform = _target->Transform();
    const Vector3 next = transform.position() + transform.forward() * float(elapsedTime * _target->speed);
    if (NAVMeshSystem::CheckIsValidPoly(_target->NAVMeshID, next, BaseUnit::MIN_CHECK_POLY_VALID_RANGE))
        return transform.SetPosition(next);
    NavigationPath path;
    // A step that would leave the water is replaced by the last point of a path toward it; a path
    // of a single point leads nowhere and leaves the submarine in place.
    if (NAVMeshSystem::GetNAVPath(_target->NAVMeshID, transform.position().Flattened(), next.Flattened(), path) &&
        path.count > 1)
        transform.SetPosition(path.points[path.count - 1]);
}

}  // namespace GameLogic

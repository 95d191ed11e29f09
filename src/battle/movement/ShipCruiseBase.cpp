/*
 * Turns a heading into a yaw and a remaining way into a step; the derived cruises choose both, and
 * the speed. Initialize comes first, since the other steps reach the ship through _target, and
 * OnShipCreate then clears the old state and derives the freeze distance from the ship's greatest
 * speed. RecastMove needs targetVector at length one and approachingDistance in place, so steering
 * has to run before it in a frame.
 */
#include "battle/movement/ShipCruiseBase.h"

#include "battle/ai/BaseShipAI.h"
#include "battle/maths/Mathf.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/units/ships/BaseShip.h"

namespace GameLogic {

ShipCruiseBase::ShipCruiseBase() {
    smoothPositionQueue.queueMaxCount = 1;
    // Sums the weighted values and the weights, so that a reader gets the mean by one division: 4
    // of weight 1 and 8 of weight 3 give 28 / 4 = 7.
    smoothPositionQueue.onAddBlendVector = [](BlendValueQueue<Vector3>& queue, const BlendValue<Vector3>& added) {
        queue.blendVector.value += added.value * added.weight;
        queue.blendVector.weight += added.weight;
    };
    smoothPositionQueue.onRemoveBlendVector = [](BlendValueQueue<Vector3>& queue, const BlendValue<Vector3>& removed) {
        queue.blendVector.value -= removed.value * removed.weight;
        queue.blendVector.weight -= removed.weight;
    };
}

void ShipCruiseBase::Initialize(BaseShip& cruiseTarget) {
    _target = &cruiseTarget;
}

void ShipCruiseBase::OnShipCreate() {
    smoothPositionQueue.Clear();
    lastBlendingPosition.reset();
    sharpTurningChecking = false;
    approachingDistance = {};
    const float movementFreeze = _target->MaxSpeed() * 0.02f;
    movementFreezeSqr = movementFreeze * movementFreeze;
}

CrowdAgent::ShipCrowdAgent* ShipCruiseBase::Agent() const {
    return _target->Agent();
}

void ShipCruiseBase::RecastMove(float elapsedTime) {
    Vector3 step = approachingDistance;
    // At speed 5 a step of 0.1 s covers 0.5, but with 0.3 left the ship moves only 0.3 and does
    // not overshoot.
    if (approachingDistance.sqrMagnitude() >= Negligible)
        step = _target->targetVector * Mathf::Min(float(_target->speed) * elapsedTime, approachingDistance.magnitude());
    _target->Transform().SetPosition(_target->unitPosition() + step);
}

double ShipCruiseBase::YawDifference(const Vector3& direction, float yaw) {
    // The signs and the 90 degrees fit the yaw of a transform: +z gives 0 and +x gives 90.
    const float wanted = float(double(Mathf::Atan2(direction.z(), -direction.x())) * Mathf::Rad2Deg - 90.0);
    const double difference = Core::Truncate(std::fmod(double(wanted) - yaw, 360.0) * 100.0) * 0.01;
    // Takes the shorter way round: from yaw 200 to -90 the difference is -290, which becomes 70.
    return difference > 180 ? difference - 360 : difference < -180 ? difference + 360 : difference;
}

void ShipCruiseBase::RecastSteering(float elapsedTime, const Vector3& forwardVector) {
    const Transform& transform = _target->Transform();
    Vector3 angles = transform.eulerAngles();
    const double difference = YawDifference(forwardVector, angles.y());
    const float size = Mathf::Abs(float(difference)), rate = _target->MaxSteerAngle;
    sharpTurningChecking =
        sharpTurningChecking || size > rate * 2 || Vector3::Dot(forwardVector, transform.forward()) < 0;

    // With a rate of 30, 0.1 s and 100 degrees to go, a sharp turn allows 20 + 6 = 26 degrees, a
    // plain one 3.
    const double allowance =
        sharpTurningChecking ? size * 0.2f + double(elapsedTime) * (rate * 2) : double(elapsedTime) * rate;
    const double turn = allowance > size ? size : allowance;
    angles.SetY(float(difference >= 0 ? angles.y() + turn : angles.y() - turn));
    _target->SetEularRotation(angles);
}

const Vector3* ShipCruiseBase::FollowedVelocity() const {
    const CrowdAgent::ShipCrowdAgent* const agent = Agent();
    return agent && agent->AgentVelocity && agent->IsFollowNavigation() ? &*agent->AgentVelocity : nullptr;
}

float ShipCruiseBase::WantedSpeed() const {
    return FollowedVelocity() ? Agent()->AgentSpeed : _target->targetSpeed;
}

bool ShipCruiseBase::HasStopped() const {
    // Without an agent a ship never counts as stopped.
    return Agent() && Agent()->isNotMove && _target->IsSlowDown();
}

Vector3 ShipCruiseBase::WayToDestination() const {
    return (_target->Destination() - _target->unitPosition()).Flattened();
}

Vector3 ShipCruiseBase::WayToAttackTarget() const {
    const ITargetableUnit* const enemy = _target->shipAI()->AttackTarget();
    return enemy ? (enemy->unitPosition() - _target->unitPosition()).Flattened() : WayToDestination();
}

}  // namespace GameLogic

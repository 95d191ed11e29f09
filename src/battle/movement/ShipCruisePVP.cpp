/*
 * Drives a ship by its own acceleration: steering picks a heading from the agent, the target or
 * the destination and turns the bow, then the move changes the speed and goes straight along that
 * bow. Turning therefore has to come first in a frame. The agent only proposes a velocity and a
 * speed; the ship's position is not drawn to it.
 */
#include "battle/movement/ShipCruisePVP.h"

#include "battle/maths/Mathf.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/units/ships/BaseShip.h"

namespace GameLogic {

Handle<CrowdAgent::ShipCrowdAgent> ShipCruisePVP::CreateAgent() {
    return Context().Make<CrowdAgent::ShipCrowdAgentPVP>(
        *_target, CrowdAgent::ShipCrowdAgent::GetAvoidRank(_target->UnitInfo()->UnitType));
}

void ShipCruisePVP::HandleFinalDestination(Vector3& destination) {
    sharpTurningChecking = false;
    _target->CheckDestination(destination);
}

void ShipCruisePVP::ShipSteering(float deltaTime) {
    // A ship that wants no speed ignores the agent's velocity and faces its destination, or its
    // target once it has stopped.
    const Vector3* const velocity = _target->targetSpeed > 0 ? FollowedVelocity() : nullptr;
    _target->targetVector = HasStopped() ? WayToAttackTarget() : velocity ? *velocity : WayToDestination();
    _target->CalculateSteering(deltaTime, _target->targetVector);
}

double ShipCruisePVP::SpeedChange(float elapsedTime) {
    // In either of the two ranges the change per second is a fixed 0.4 or 0.6 instead of the
    // ship's own acceleration.
    switch (_target->caState.Tick()) {
        case BaseShip::CollisionState::InWarningRange:
            return float(elapsedTime * 0.4);
        case BaseShip::CollisionState::InCollisionRange:
            return float(elapsedTime * 0.6);
        default:
            return double(elapsedTime) * _target->AccelerateSpeed;
    }
}

void ShipCruisePVP::CalculateMove(float elapsedTime) {
    const double change = SpeedChange(elapsedTime), wanted = WantedSpeed(), most = _target->MaxSpeed();
    double speed = _target->speed;
    if (_target->IsSlowDown()) {
        speed = std::max<double>(speed - change, BaseShip::MinSpeed());
    } else if (speed >= wanted) {
        // Overshoot is caught at the wanted speed: from 3.2 toward 3 with a change of 0.5, 2.7
        // becomes 3, and a speed of 3 likewise stays 3.
        speed -= change;
        speed = speed <= 0 ? 0 : speed >= most ? most : std::max(speed, wanted);
    } else {
        speed += change;
        speed = speed >= most ? most : std::min(speed, wanted);
    }
    _target->speed = Mathf::RoundTiesTowardZero(speed, 1000);

    Transform& transform = _target->Transform();
    transform.SetPosition(transform.position() + transform.forward() * float(elapsedTime * _target->speed));
    _target->useCalculateMove = true;
}

void SubmarineCruisePVP::ShipSteering(float deltaTime) {
    const Vector3* const velocity = FollowedVelocity();
    _target->CalculateSteering(deltaTime, velocity ? *velocity : WayToDestination());
}

}  // namespace GameLogic

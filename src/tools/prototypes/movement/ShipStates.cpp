/*
 * Lets a ship wander: it turns and moves towards a random target, and on arrival chooses the next.
 * Enter fixes the place from which the targets are measured, so the ship does not drift away over
 * time. Two accumulated times, one for turning and one for moving, carry over from frame to frame.
 */
#include "tools/prototypes/movement/ShipStates.h"

#include <cmath>

#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "tools/prototypes/movement/IMoveShipState.h"

using Engine::Vector2;
using Engine::Vector3;

BaseShipState::BaseShipState(StateMachine::IStateProcessor& processor, std::string name)
    : State(processor, std::move(name)),
      _selfTransform(processor.GetTransform()),
      _startHeight(_selfTransform.LocalPosition().y) {}

Vector3 BaseShipState::PositionAtStartHeight() const {
    const Vector3& position = _selfTransform.LocalPosition();
    return {position.x, _startHeight, position.z};
}

// A null moveShipState is allowed: ChooseTarget and Process then use fixed values, such as a scope
// of 1000.
MoveShipState::MoveShipState(StateMachine::IStateProcessor& processor, std::string name,
                             const IMoveShipState* moveShipState)
    : BaseShipState(processor, std::move(name)), _moveShipStateInterface(moveShipState) {}

void MoveShipState::Enter(const std::string&) {
    _startPosition = _selfTransform.LocalPosition();
    ChooseTarget();
}

void MoveShipState::ChooseTarget() {
    auto& random = Engine::Service<Engine::Random>();
    const float angle = random.Between(0.0f, 2 * Engine::Pi);
    const float distance = std::sqrt(random.Between(0.0f, 1.0f));  // so that all places are equally likely
    // Keeps each target more than half the scope from the start: a distance of 0.4 is replaced by
    // a place about 0.71 away.
    const Vector2 place = distance <= 0.5f ? Vector2{0.5f, 0.5f} : Vector2{std::cos(angle), std::sin(angle)} * distance;
    const float scope = _moveShipStateInterface ? _moveShipStateInterface->GetMovementScopeRaidus() : 1000;
    _targetPosition = _startPosition + Vector3(place.x, 0, place.y) * scope;
}

void MoveShipState::Process(float deltaTime) {
    constexpr float sqrSlowRange = 150;
    const IMoveShipState* const ship = _moveShipStateInterface;
    Vector3 position = PositionAtStartHeight();
    ProcessFaceTarget(_selfTransform, position, deltaTime, ship ? ship->GetRotateAddRatioSpeed() : 0.001f,
                      _targetPosition, _ratioAccRatioTime);

    const Vector3 rest = _selfTransform.LocalPosition() - _targetPosition;
    // The range is compared as a square, so the limit is halved within about 12.2 units of the
    // target: 200 becomes 100.
    const float limit = (ship ? ship->GetMaxMoveSpeed() : 1) * (Dot(rest, rest) <= sqrSlowRange ? 0.5f : 1);
    const bool hasArrived = ProcessTrackMovement(_selfTransform, deltaTime, _targetPosition, limit,
                                                 ship ? ship->GetMoveAccelerationSpeed() : 1, _moveAccTime, position);
    // Only x and z come from the computed position; the height stays the transform's own.
    _selfTransform.SetLocalPosition({position.x, _selfTransform.LocalPosition().y, position.z});
    if (!hasArrived) return;
    // The turn towards the next target gathers its speed from the beginning again.
    _ratioAccRatioTime = 0;
    ChooseTarget();
}

/*
 * Runs a ship's states, which steer by writing the agent's preferred velocity and act through the
 * ship's interface. MoveToTarget sails to shooting range, then hands over to EncircleWithTarget or
 * Floating, or stays and shoots. Floating returns to MoveToTarget when its time is up, while Death
 * drifts and breaks the display once.
 */
#include "battle/views/display/ShipStates.h"

#include <algorithm>
#include <cmath>

#include "battle/views/display/ShipAI.h"

namespace AISystem {

using Engine::Vector2;

void MoveToTarget::Process(float deltaTime) {
    _targetPosition = GetTargetShootPoint();
    const Vector2 way = _targetPosition - _selfRVOAgent.position;
    // Within range the shoot point is the ship's own place, so the way is zero and sailing is
    // skipped. Less than one unit away counts as there too.
    if (Dot(way, way) > 1 && !ProcessMoveTargetPosition(deltaTime, _targetPosition)) return;
    if (_shipBehaviorInterface.HasEncircleBehavior()) {
        _stateProcessor.ChangeState("EncircleWithTarget");
        return;
    }
    if (_shipBehaviorInterface.IsInvisible()) {
        _stateProcessor.ChangeState("Floating");
        return;
    }
    ProcessShoot(deltaTime);
    if (const ShipAI* const enemy = _shipBehaviorInterface.GetEnemyAI())
        _shipBehaviorInterface.SetDirection(ProcessFaceTarget(_shipBehaviorInterface.GetDirection(),
                                                              _selfRVOAgent.position, enemy->TargetAgent()->position,
                                                              _shipBehaviorInterface.GetRotateSpeed(), deltaTime));
}

Vector2 MoveToTarget::GetTargetShootPoint() const {
    const Vector2 self = _selfRVOAgent.position;
    const ShipAI* const enemy = _shipBehaviorInterface.GetEnemyAI();
    if (!enemy) return self;
    const Vector2 way = enemy->TargetAgent()->position - self;
    const float squaredRange = _shipBehaviorInterface.GetSqrshootDistance(enemy->ScopeRadius());
    // These cases also keep a zero way from being normalised and a negative range from reaching
    // the square root.
    if (Dot(way, way) == 0 || Dot(way, way) < squaredRange || squaredRange <= 0) return self;
    // With an enemy 1500 away and a squared range of 921600, the root is 960 and the point lies
    // 540 ahead.
    return enemy->TargetAgent()->position - Normalized(way) * std::sqrt(squaredRange);
}

bool MoveToTarget::ProcessMoveTargetPosition(float deltaTime, Vector2 targetPosition) {
    constexpr float SquaredSlowRange = 150;
    IShipBehavior& ship = _shipBehaviorInterface;
    ship.SetDirection(ProcessFaceTarget(ship.GetDirection(), _selfRVOAgent.position, targetPosition,
                                        ship.GetRotateSpeed(), deltaTime));
    const Vector2 way = targetPosition - ship.GetOldPosition();
    // The limit is compared with a squared distance, so half speed begins about 12 units from the
    // target, measured from the old position.
    const float speed = ship.GetMaxMoveSpeed() * (Dot(way, way) <= SquaredSlowRange ? 0.5f : 1.0f);
    float moveTime = ship.GetMoveAccTime();
    Vector2 destination = _selfRVOAgent.position;
    // The time passed is 1, not the frame's, so the counter rises by 1 a call. The destination is
    // one full second ahead, which makes the difference below a velocity.
    const bool arrives = ProcessTrackMovement(ship.GetDirection(), 1, targetPosition, speed,
                                              ship.GetMoveAccelerationSpeed(), moveTime, destination);
    ship.SetMoveAccTime(moveTime);
    _selfRVOAgent.preferredVelocity = destination - ship.GetOldPosition();
    return arrives;
}

void MoveToTarget::ProcessShoot(float deltaTime) {
    // The wait runs down only when this is called, so in MoveToTarget it stands still while the
    // ship is sailing.
    _resetShootTime = std::max(_resetShootTime - deltaTime, 0.0f);
    if (_resetShootTime > 0) return;
    const ShipAI* const enemy = _shipBehaviorInterface.GetEnemyAI();
    if (!enemy || enemy->IsDeath()) return;
    const Vector2 way = enemy->TargetAgent()->position - _selfRVOAgent.position;
    if (Dot(way, way) >= _shipBehaviorInterface.GetSqrshootDistance(0)) return;
    // The wait restarts only when a shot is made; a dead or distant enemy leaves it at zero, and
    // the next call tries again.
    _resetShootTime = _shipBehaviorInterface.GetAttackInterval();
    if (_shipBehaviorInterface.AttackEnemy()) _shipBehaviorInterface.GetEnemyAI();
}

void EncircleWithTarget::Enter(const std::string&) {
    ProcessNextPoint();
}

void EncircleWithTarget::Process(float deltaTime) {
    // The arrival answer is ignored, since the point keeps moving on around the enemy.
    ProcessMoveTargetPosition(deltaTime, _targetPosition);
    _restSyncTime -= deltaTime;
    if (_restSyncTime <= 0) ProcessNextPoint();
    ProcessShoot(deltaTime);
}

void EncircleWithTarget::ProcessNextPoint() {
    constexpr float Period = 0.033f, RadiansAhead = 0.5f;
    // Keeps the overdue part, so the rhythm doesn't drift: -0.01 becomes 0.023. After a long
    // frame, whole missed periods are dropped.
    _restSyncTime = std::fmod(_restSyncTime, Period) + Period;
    const ShipAI* const enemy = _shipBehaviorInterface.GetEnemyAI();
    _targetPosition = _selfRVOAgent.position;
    if (!enemy) return;
    const Vector2 center = enemy->TargetAgent()->position, way = _targetPosition - center;
    // The angle is measured from the y axis, matching the sine for x and cosine for y below. A
    // ship straight up the y axis from the enemy, at range 960, gets a point about (460, 842) from
    // it.
    const float angle = std::atan2(way.x, way.y) + RadiansAhead;
    const float range = std::sqrt(_shipBehaviorInterface.GetSqrshootDistance(enemy->ScopeRadius()));
    _targetPosition = center + Vector2{std::sin(angle), std::cos(angle)} * range;
}

void Death::Enter(const std::string&) {
    // DethTime must be set before the state is entered, as later changes have no effect on this
    // countdown. Zero breaks the ship on the first Process.
    _restDeathTime = DethTime;
    _finishBroken = false;
}

void Death::Process(float deltaTime) {
    constexpr float DriftingSpeed = 0.15f;  // of its own
    if (_finishBroken) return;
    _restDeathTime -= deltaTime;
    if (_restDeathTime <= 0) {
        _finishBroken = true;
        _shipBehaviorInterface.BrokenDisplay();
    } else {
        _selfRVOAgent.preferredVelocity =
            _shipBehaviorInterface.GetDirection() * (_shipBehaviorInterface.GetMaxMoveSpeed() * DriftingSpeed);
    }
}

void Floating::Enter(const std::string&) {
    _restFloatingTime = _floatingTime;
}

void Floating::Process(float deltaTime) {
    _restFloatingTime = std::max(_restFloatingTime - deltaTime, 0.0f);
    // The ratio falls from 1 to 0, and the 0 is passed on before the state changes.
    _shipBehaviorInterface.SetHeightRatio(_restFloatingTime / _floatingTime);
    if (_restFloatingTime <= 0) _stateProcessor.ChangeState("MoveToTarget");
}

}  // namespace AISystem

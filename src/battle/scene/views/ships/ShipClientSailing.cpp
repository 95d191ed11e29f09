/*
 * Lets the object of a ship glide after the places that the battle reports instead of jumping to
 * them. Each frame OnUpdate first shows the waiting events, then takes a new goal if the ship has
 * moved, turns the object, moves it, and sets the animation and the engine sound. OnSteer measures
 * the way to the goal in _targetVector and _sqrDistance, and OnMove spends these, so the two must
 * run in this order. SnapToShip puts the object in place at once and takes its movement over from
 * the binder.
 */
#include <algorithm>
#include <cmath>

#include "battle/module/IBattleModule.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "battle/scene/views/ships/ShipClient.h"
#include "battle/units/ships/BaseShip.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "services/audio/AudioPlayerSoundEngine.h"

// How the view of a ship sails after the ship.

namespace {

using Engine::Vector3;

constexpr float StandsThere = 0.00001f;  // squared distances up to this count as none

}  // namespace

void ShipClient::SnapToShip() {
    HOTFIX(SnapToShip);
    DisableTransformUpdate();
    SetTransformDirty(false);
    _smoothPositionQueue.Clear();
    _smoothPositionQueue.blendVector = {};
    _targetPosition = Vector3(Unit()->unitPosition());
    _targetVector = {};
    _sqrDistance = _lastSpeed = 0;
    _reachTargetPosition = true;
    GetTransform().SetPosition(_targetPosition);
    GetTransform().SetRotation(Engine::Quaternion(Unit()->Transform().rotation()));
}

void ShipClient::OnUpdate(float dt) {
    HOTFIX(OnUpdate, dt);
    _waiting.ShowAll([this](const auto& event) { OnEngineLogicEvent(event); });
    // Events that were waiting have been shown by now. The value is tested for presence, because a
    // stored false still means that the unit is gone.
    if (const auto isDispose = _waiting.TakeDestruction()) return DoRealUnitDestroy(*isDispose);
    if (!baseShip()) return;
    if (isTransformDirty()) FollowShip();
    OnSteer(dt);
    OnMove(dt);
    ShowSpeed();
}

/// The new goal is the middle of the last places of the ship.
void ShipClient::FollowShip() {
    HOTFIX(FollowShip);
    SetTransformDirty(false);
    _reachTargetPosition = false;
    const Vector3 place(Unit()->unitPosition());
    // Each place weighs 1, so value divided by weight is the plain mean: x of 10, 12 and 14 gives
    // 36 / 3 = 12. The height is entered as 0.
    _smoothPositionQueue.AddBlendVector({{place.x, 0, place.z}, 1});
    _targetPosition = _smoothPositionQueue.blendVector.value / _smoothPositionQueue.blendVector.weight;
}

void ShipClient::OnSteer(float dt) {
    HOTFIX(OnSteer, dt);
    constexpr float SquaredRangeToFace = 0.1f;
    const bool needFaceTarget = CheckNeedFaceTarget();
    if (!_reachTargetPosition) {
        _targetVector = _targetPosition - GetTransform().Position();
        _targetVector.y = 0;
        _sqrDistance = Dot(_targetVector, _targetVector);
        // A ship that should face its target does so within about 0.32 units of the goal, the root
        // of 0.1, while OnMove still covers the rest. Otherwise the bow points along the way,
        // unless that is too short to have a direction.
        if (!needFaceTarget || _sqrDistance >= SquaredRangeToFace) {
            if (_sqrDistance >= StandsThere) RecastSteering(dt, _targetVector);
            return;
        }
    }
    if (needFaceTarget) FaceTarget(dt);
}

bool ShipClient::CheckNeedFaceTarget() const {
    HOTFIX(CheckNeedFaceTarget);
    const GameLogic::BaseShip& ship = *baseShip();
    return ship.BattleModule()->IsPVE() && ship.IsSlowDown() && ship.shipTargetUnit() && ship.Agent() &&
           ship.Agent()->isNotMove;
}

void ShipClient::FaceTarget(float dt) {
    HOTFIX(FaceTarget, dt);
    const Vector3 way = Vector3(baseShip()->shipTargetUnit()->unitPosition()) - GetTransform().Position();
    if (Dot(way, way) > StandsThere) RecastSteering(dt, way);
}

/// A tenth of the angle, and as much as the rudder allows: twice as much for what lies behind.
void ShipClient::RecastSteering(float elapsedTime, const Vector3& direction) {
    HOTFIX(RecastSteering, elapsedTime, direction);
    const bool isSharpTurn = Dot(direction, GetTransform().Forward()) < 0;
    const Vector3 angles = GetTransform().EulerAngles();
    const float heading = std::atan2(direction.x, direction.z) / Engine::RadiansPerDegree;
    // The shortest turn, between -180 and 180: from 170 to -170 the difference of -340 becomes 20.
    // At 0.02 seconds and a MaxSteerAngle of 30 the limit is 2 + 1.2 = 3.2 degrees, so the ship
    // turns to 173.2. Clamping the angle itself keeps it from turning past the heading.
    const float angle = std::remainder(heading - angles.y, 360.0f);
    const float most = std::abs(angle) * 0.1f + baseShip()->MaxSteerAngle * (isSharpTurn ? 4.0f : 2.0f) * elapsedTime;
    GetTransform().SetEulerAngles({angles.x, angles.y + std::clamp(angle, -most, most), angles.z});
}

/// It covers a part of the way that is left, and so slows down towards its end.
void ShipClient::OnMove(float dt) {
    HOTFIX(OnMove, dt);
    if (_reachTargetPosition) return;
    if (_sqrDistance < StandsThere) {
        GetTransform().SetPosition(_targetPosition);
        _reachTargetPosition = true;
        return;
    }
    // A ship that slows to 1 or less keeps its last higher speed here, so that the view still
    // reaches the goal.
    if (baseShip()->Speed() > 1) _lastSpeed = baseShip()->Speed();
    // A share of the way, not a length: 4 units off at speed 5 and 0.02 seconds it is 0.1, a step
    // of 0.4. Nearer than 0.1 the distance itself is the smaller share, and 1 keeps a long frame
    // from overshooting.
    const float part = std::min({std::max(_lastSpeed, 1.0f) * dt, std::sqrt(_sqrDistance), 1.0f});
    GetTransform().SetPosition(GetTransform().Position() + _targetVector * part);
}

bool ShipClient::IsMoving() const {
    HOTFIX(IsMoving);
    return baseShip()->Speed() > 0.5f * baseShip()->MoveSpeedForView();
}

void ShipClient::ShowSpeed() {
    HOTFIX(ShowSpeed);
    static const Engine::NameId Moving = "isMoving";
    if (shipAnimator) shipAnimator->SetFlag(Moving, IsMoving());
    if (!audioPlayer) return;
    if (!IsMoving())
        StopEngineSound();
    else if (_audioPlayingId == -1)
        _audioPlayingId = audioPlayer->PlayAudioByIndex(0);
}

void ShipClient::StopEngineSound() {
    HOTFIX(StopEngineSound);
    // The key is forgotten even when the player is gone, and a second call finds -1 and does
    // nothing.
    const int key = std::exchange(_audioPlayingId, -1);
    if (audioPlayer && key != -1) audioPlayer->StopEffectSoundByKey(key);
}

void ShipClient::OnLateUpdate(float dt) {
    HOTFIX(OnLateUpdate, dt);
    const GameLogic::BaseShip* const ship = baseShip();
    const auto& draw = _debugDrawRuntime.Get();
    if ((!ShowRangeFlag && !ShowDestFlag) || !draw || !draw->enableDebug || !ship || !ship->Enabled() || !ship->Agent())
        return;
    constexpr int CornersOfCircle = 32;
    const std::pair<float, int> ranges[] = {{ship->Agent()->CollisionQueryRadius(), 2},  // with their colours
                                            {ship->CollisionRange(), 0},
                                            {ship->CollisionWarningRange(), 3}};
    if (ShowRangeFlag)
        for (const auto& [range, label] : ranges)
            draw->DrawCircle(range / GetTransform().WorldScale().x, GetTransform(), CornersOfCircle,
                             draw->GetColorLabel(label).color);
    if (!ShowDestFlag) return;
    const bool followsAgent = ship->Agent()->AgentVelocity.has_value();
    const Vector3 way(followsAgent ? ship->Agent()->AgentDirection : ship->Transform().forward());
    draw->DrawLine(Vector3(ship->unitPosition()), way * 3, draw->GetColorLabel(followsAgent ? 4 : 1).color);
}

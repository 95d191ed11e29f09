/*
 * Runs a ship through its states, one Step at a time. Idle searches for a target and hands it to
 * Lock, which closes in and, once in range and cooled down, asks for Attack; Attack fires and goes
 * back to Lock. A defender in a stage that finds nothing patrols instead. The handlers share
 * _attackTarget, LockTarget and needResetState. A unit must be attached before InitModule runs,
 * since the battle's kind, and with it the rates and the squared range, is read through that unit.
 */
#include "battle/ai/BaseShipAI.h"

#include "battle/maths/Mathf.h"
#include "battle/module/IBattleModule.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic::AI {

void BaseShipAI::SetAttachedUnit(IUnit* unit) {
    Attach(unit);
}

void BaseShipAI::Clear() {
    needResetState = LockTarget = false;
    DropTarget(AIState::Init);
    _state.Clear();
}

bool BaseShipAI::InitModule() {
    _state.OnStateChanged = [this](AIState) {
        if (OnStateChagned) OnStateChagned(*this);
    };
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    // Without a unit this is false and the rates stay 1; OnInitAIModule then logs the lack and
    // makes InitModule fail.
    isPVE = aiUnit && aiUnit->BattleModule()->IsPVE();
    _searchRangeRate = isPVE ? constants.PVESearchRangeRate : 1;
    _warnRangeRate = isPVE ? constants.PVEWarnRangeRate : 1;
    _attackRangeRate = isPVE ? constants.PVEAttackRangeRate : 1;
    _detectRangeRate = isPVE ? constants.PVEFormulaDetectRate : 1;
    _antidetectRangeRate = isPVE ? constants.PVEFormulaAntidetectRate : 1;
    submarineBaseDetect = isPVE ? constants.PVE_SubmarineBaseDetect : constants.SubmarineBaseDetect;
    _state.SetValue(AIState::Init);
    return OnInitAIModule();
}

bool BaseShipAI::OnInitAIModule() {
    if (!aiUnit) {
        CommonUtility::Debug::LogError("OnInitAIModule if (aiUnit == null)");
        return false;
    }
    oppositeForce = EnemyCamp();
    // Squared once here, so the rates must be set before. A range of 20 at a rate of 1.5 gives 30
    // and is kept as 900; a later change of the range is not noticed until the next InitModule.
    _sqrAttackRange = Mathf::Pow(AttackRange(), 2);
    return true;
}

void BaseShipAI::ChooseRoundaboutDirection() {
    const Vector3& position = aiUnit->unitPosition();
    // Equal signs of x and z give -1, unequal ones 1: (5, 3) and (-5, -3) yield -1, (-5, 3) yields
    // 1. A zero z always yields -1.
    RoundaboutPathDirection = (position.x() >= 0 ? position.z() >= 0 : position.z() <= 0) ? -1 : 1;
}

void BaseShipAI::OrderTarget(ITargetableUnit* target) {
    _state.SetValue(AIState::Lock);
    // Must come before SetAttackTarget, because it frees the place at whichever target the field
    // still holds.
    ReleaseTarget();
    SetAttackTarget(target);
    LockTarget = true;
}

void BaseShipAI::CancelOrder() {
    // The next Lock or Attack step uses this flag up and does nothing else with the target.
    needResetState = true;
    LockTarget = false;
}

float BaseShipAI::SearchRange() const {
    return aiUnit->UnitSetting()->SearchRange * _searchRangeRate;
}
float BaseShipAI::WarnRange() const {
    return aiUnit->UnitSetting()->WarnRange * _warnRangeRate;
}
float BaseShipAI::AttackRange() const {
    return aiUnit->UnitSetting()->AttackRange * _attackRangeRate;
}
float BaseShipAI::Detect() const {
    return aiUnit->CachedDetect() * _detectRangeRate;
}
float BaseShipAI::Antidetect() const {
    return aiUnit->CachedAntiDetect() * _antidetectRangeRate;
}

void BaseShipAI::Step(AIState state) {
    switch (state) {
        case AIState::Init:
            _state.SetValue(AIState::Idle);
            aiUnit->LockRotation(true);
            return EnsureSpeedDown();
        case AIState::Idle:
            return IdleStateHandle();
        case AIState::Lock:
            return LockStateHandle();
        case AIState::Attack:
            return AttackStateHandle();
        case AIState::Patrol:
            return PatrolStateHandle();
        default:
            return;
    }
}

void BaseShipAI::IdleStateHandle() {
    destinationForAttack.reset();
    OnDetectHiddenSubmarins();
    MaxSpeedCheck();
    _inAttackRange = _inAttackAngle = false;

    // A target that still lives and is seen is kept together with its order; only otherwise is the
    // old place freed and a new search made.
    const bool keepsTarget = IsTargetAliveAndSeen();
    if (!keepsTarget) {
        ReleaseTarget();
        LockTarget = false;
        SetAttackTarget(OnSearchMoveTarget());
        if (!_attackTarget) return SailWithoutTarget();
        LogIfOwnCamp(*_attackTarget);
    }
    aiUnit->LockRotation(false);
    _state.SetValue(AIState::Lock);
    _isAttackFortress = !keepsTarget && _attackTarget->UnitInfo()->UnitType == UnitType::TargetableBuilding;
    // Comes before SetSpeed, which takes the maximum that is restored here.
    ResetSpeed();
    EnsureSpeedUp();
    aiUnit->SetSpeed(aiUnit->MaxSpeed());
}

void BaseShipAI::SailWithoutTarget() {
    if (isPVE && aiUnit->UnitInfo()->CampType == CampType::Defender) return ToPatrolState();
    if (!aiUnit->CheckTooFar()) return GoAhead();
    ResetSpeed();
    // Too far out, the ship heads for its own position mirrored through the origin, which leads it
    // back across the field: from (120, 0, -40) to (-120, 0, 40).
    aiUnit->SetDestination(aiUnit->unitPosition() * -1);
}

void BaseShipAI::LockStateHandle() {
    OnDetectHiddenSubmarins();
    MaxSpeedCheck();
    if (std::exchange(needResetState, false)) return;
    ReportPatrolProgress();
    // While the target is in range CloseIn is skipped, so the ship does not look for a better one
    // until the range check fails.
    if (!UpdateInAttackRange() && !CloseIn()) return;

    EnsureSpeedDown();
    aiUnit->CheckSkillAttack(*Handle<ITargetableUnit>(_attackTarget));
    if (aiUnit->AttackCoolDown() <= 0) {
        _state.SetValue(AIState::Attack);
        OnReadyToFire();
    }
}

/// Heads for the best target there is; true when that is in range already.
bool BaseShipAI::CloseIn() {
    // An ordered target is not weighed against others.
    ITargetableUnit* const found = LockTarget ? nullptr : OnSearchAttackTarget();
    if (found) LogIfOwnCamp(*found);
    // The target that the ship has already is left alone here, so that it does not lose its place
    // around it.
    if (found && found != AttackTarget() && !found->IsDead() && found->IsSeen()) {
        ChangeTarget(*found);
        OnTargetChanged();
    }
    if (!IsTargetAliveAndSeen()) {
        DropLostTarget();
        OnTargetLost();
        GoAhead();
        return false;
    }
    // Asked again because the target may have changed since the check in LockStateHandle.
    if (UpdateInAttackRange()) return true;
    if (IsTargetWorthChasing()) {
        EnsureSpeedUp();
        aiUnit->SetDestination(_attackTarget->TargetPosition(*aiUnit));
    } else {
        GiveUpTarget(AIState::Idle);
    }
    return false;
}

void BaseShipAI::AttackStateHandle() {
    if (!IsClearToAttack()) return;
    ReportPatrolProgress();
    if (FireAtTarget()) _state.SetValue(AIState::Lock);
}

bool BaseShipAI::IsClearToAttack() {
    if (Context().switches.SHIP_CAN_ATTACK) {
        MaxSpeedCheck();
        // A cancelled order is used up here and costs this shot. If attacking is switched off the
        // flag stays set, and Lock uses it up instead.
        if (!std::exchange(needResetState, false)) return true;
    }
    _state.SetValue(AIState::Lock);
    return false;
}

bool BaseShipAI::FireAtTarget() {
    if (aiUnit->IsHypotheticalDead() || !_attackTarget) {
        if (aiUnit->IsHypotheticalDead()) aiUnit->CancalAttack();
        _state.SetValue(AIState::Lock);
        return false;
    }
    if (!IsTargetAliveAndSeen() || !_attackTarget->PredictAttack(nullptr, 0)) {
        // Asks for Lock without a target; the next Lock step then searches anew, or falls back to
        // Idle if it finds nothing.
        GiveUpTarget(AIState::Lock);
        return false;
    }
    LogIfOwnCamp(*_attackTarget);
    Fire();
    return true;
}

void BaseShipAI::Fire() {
    // A handle of its own keeps both calls on the same target, even if the attack changes
    // _attackTarget.
    const Handle<ITargetableUnit> target = _attackTarget;
    aiUnit->Attack(*target);
    aiUnit->CheckSkillAttack(*target);
}

void BaseShipAI::ToPatrolState() {
    _state.SetValue(AIState::Patrol);
    // Patrol runs at 60 percent: a MoveSpeed of 10 gives a maximum of 6. PatrolStateHandle
    // therefore does not call MaxSpeedCheck, which would undo this; the first Lock step does call
    // it and so restores full speed.
    aiUnit->SetMaxSpeed(aiUnit->MoveSpeed() * 0.6f);
    aiUnit->AccelerateSpeed = aiUnit->MoveSpeed();
    aiUnit->MaxSteerAngle = aiUnit->SteerAngleSpeed = float(aiUnit->UnitSetting()->SteerAngle);
    if (aiUnit->TargetSpeed() != 0) aiUnit->SetSpeed(aiUnit->MaxSpeed());
    PatrolStateHandle();
    aiUnit->CancalAttack();
}

void BaseShipAI::PatrolStateHandle() {
    OnDetectHiddenSubmarins();
    SetAttackTarget(OnSearchMoveTarget());
    if (_attackTarget) {
        aiUnit->LockRotation(false);
        _state.SetValue(AIState::Lock);
        aiUnit->SetDestination(_attackTarget->TargetPosition(*aiUnit));
        EnsureSpeedUp();
        return ReportPatrolProgress();
    }

    IBattleModule& battle = *aiUnit->BattleModule();
    ShipInfo& info = *aiUnit->UnitInfo();
    // The fallback for a ship whose group has no patrol target: it returns to where it spawned and
    // stops there.
    Vector3 point = aiUnit->SpawnPosition();
    if (battle.TryGetPatrolGroupTarget(info.TeamId, point)) {
        aiUnit->LockRotation(false);
        point += info.patrolRefPoint;
        // The limit is squared, so 3 means about 1.73 units. On arrival the destination is left as
        // it is, and the battle's answer decides between sailing on and slowing down.
        if (IsPointInRange(point, 3))
            return battle.MoveNextPartolTarget(info.TeamId, info) ? EnsureSpeedUp() : EnsureSpeedDown();
    } else {
        if (IsPointInRange(point, 1)) {
            EnsureSpeedDown();
            return aiUnit->LockRotation(true);
        }
        point += aiUnit->Transform().forward() * 0.001f;
    }
    EnsureSpeedUp();
    aiUnit->SetDestination(point);
}

void BaseShipAI::ResetSpeed() {
    const float speed = aiUnit->MoveSpeed();
    aiUnit->SetMaxSpeed(speed);
    aiUnit->AccelerateSpeed = speed * BaseShip::ShipAccelerationRatio;
    aiUnit->MaxSteerAngle = float(aiUnit->UnitSetting()->SteerAngle);
    // The full rudder angle is spread over the rudder time: 30 degrees with a time of 3 gives 10,
    // where patrol uses the whole 30.
    aiUnit->SteerAngleSpeed =
        aiUnit->MaxSteerAngle / TableManager::BattleParameterSettings::SingleSetting().FullRudderTime;
}

void BaseShipAI::MaxSpeedCheck() {
    if (aiUnit->MaxSpeed() == aiUnit->MoveSpeed()) return;
    ResetSpeed();
    // A ship that is slowing down gets the new limits but is not set going again.
    if (!aiUnit->IsSlowDown()) aiUnit->SetSpeed(aiUnit->MaxSpeed());
}

void BaseShipAI::EnsureSpeedUp() {
    if (aiUnit->IsSlowDown()) aiUnit->SpeedUp();
}

void BaseShipAI::EnsureSpeedDown() {
    if (!aiUnit->IsSlowDown()) aiUnit->SpeedDown();
}

void BaseShipAI::GoAhead() {
    // The point lies 100 units ahead of the present position, so each call pushes it further out.
    aiUnit->SetDestination(aiUnit->unitPosition() + aiUnit->Transform().forward() * 100);
    aiUnit->SpeedUp();
    aiUnit->CancalAttack();
}

void BaseShipAI::ReportPatrolProgress() {
    if (isPVE) aiUnit->BattleModule()->MoveNextPartolTarget(aiUnit->UnitInfo()->TeamId, *aiUnit->UnitInfo());
}

bool BaseShipAI::UpdateInAttackRange() {
    _inAttackRange = OnCheckTargetInAttackableRange(distanceToTarget);
    // The field notes the bare result of the check; the answer also promises a target, which
    // callers dereference.
    return _inAttackRange && _attackTarget;
}

void BaseShipAI::ReleaseTarget() {
    // Does nothing without a target or unit, so that Clear can call it at any time.
    if (_attackTarget && aiUnit) _attackTarget->ReleaseTarget(*aiUnit);
}

void BaseShipAI::ChangeTarget(ITargetableUnit& target) {
    ReleaseTarget();
    SetAttackTarget(&target);
}

void BaseShipAI::DropTarget(AIState next) {
    ReleaseTarget();
    SetAttackTarget(nullptr);
    _state.SetValue(next);
    _inAttackRange = _inAttackAngle = _isAttackFortress = false;
}

void BaseShipAI::DropLostTarget() {
    // The order is cleared before the state is chosen. A ship that lost an ordered target stays in
    // Lock with LockTarget false, so its next step may search for itself.
    DropTarget(std::exchange(LockTarget, false) ? AIState::Lock : AIState::Idle);
}

void BaseShipAI::GiveUpTarget(AIState next) {
    LockTarget = false;
    DropTarget(next);
    GoAhead();
}

bool BaseShipAI::IsTargetWorthChasing() {
    // An event unit is worth reaching even if no attack on it is predicted to count; any other
    // target must pass PredictAttack for this ship.
    return _attackTarget && (_attackTarget->AsEventUnit() || _attackTarget->PredictAttack(aiUnit, 0));
}

void BaseShipAI::LogIfOwnCamp(const IUnit& target) const {
    // Only logs; the target is kept all the same.
    if (target.UnitInfo()->CampType == aiUnit->UnitInfo()->CampType)
        CommonUtility::Debug::LogError("!!!!!!!!!if (aiUnit.UnitInfo.CampType == oppositeForce)");
}

}  // namespace GameLogic::AI

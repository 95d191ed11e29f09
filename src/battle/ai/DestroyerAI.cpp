/*
 * Makes a destroyer circle its target instead of stopping in front of it, and lets it fire on
 * further enemies around that target. Outside a stage its own Lock step sets a point beside or
 * around the target, renewed in every step, and asks for Attack when the weapon is ready and the
 * bearing lies within an arc. _warnState records whether the first detour is still running, and
 * destinationForAttack holds its point. In a stage the base class does the locking, while the
 * additional shots still apply.
 */
#include "battle/ai/DestroyerAI.h"

#include <algorithm>

#include "battle/module/IBattleModule.h"
#include "battle/units/kinds/Destroyer.h"
#include "core/log/Debug.h"

namespace GameLogic::AI {

void DestroyerAI::Clear() {
    BaseShipAI::Clear();
    _warnState = EDestroyerWarnState::eNone;
}

bool DestroyerAI::InitModule() {
    // The side follows from where the ship is at this moment and is not worked out again while
    // circling.
    if (aiUnit) ChooseRoundaboutDirection();
    // Null when the unit is not a Destroyer; GetRangeAttackTarget then does nothing.
    _destroyerUnit = dynamic_cast<Destroyer*>(aiUnit);
    return BaseShipAI::InitModule();
}

Vector3 DestroyerAI::CalculateRoundaboutPathDestination(ITargetableUnit& target) {
    const Vector3 position = aiUnit->unitPosition(), centre = target.TargetPosition(*aiUnit);
    const Vector3 outward = position - centre;
    // Against another destroyer the side is fixed at 1, wherever the ship started.
    const int side = target.UnitInfo()->UnitType == UnitType::Destroyer ? 1 : RoundaboutPathDirection;
    const auto turned = [&](int degrees) {
        return Quaternion::AngleAxis(float(side * degrees), Vector3::up()) * outward.normalized();
    };

    const float sqrDistance = outward.x() * outward.x() + outward.z() * outward.z();
    // In range, the point lies 60 degrees further round at 80 percent of the attack range: 40 from
    // the centre for a range of 50. As it is reckoned from the ship's present place, it moves on
    // ahead of the ship.
    if (sqrDistance <= _sqrAttackRange) return centre + turned(60) * float(aiUnit->UnitSetting()->AttackRange * 0.8);
    const int distance = Core::Truncate(std::sqrt(double(sqrDistance)));
    // Out of range, the point lies beside the midpoint between ship and target, at right angles to
    // the line joining them.
    return (position + centre) * 0.5f + turned(90) * BaseShip::GetRoundabouPathHeight(float(distance));
}

void DestroyerAI::LockStateHandle() {
    if (isPVE) return BaseShipAI::LockStateHandle();
    OnDetectHiddenSubmarins();
    MaxSpeedCheck();
    // Cleared without the pause that the base class makes.
    needResetState = false;
    const bool inRange = UpdateInAttackRange();
    EnsureSpeedUp();
    inRange ? CircleTarget() : ApproachTarget();
}

void DestroyerAI::CircleTarget() {
    const Handle<ITargetableUnit> target = _attackTarget;
    // Being in range ends the first detour.
    EndFirstDetour();
    destinationForAttack = CalculateRoundaboutPathDestination(*target);
    aiUnit->SetDestination(*destinationForAttack);
    // Takes back the speed-up made just before in LockStateHandle, for a fortress only.
    if (target->UnitInfo()->UnitType == UnitType::TargetableBuilding) EnsureSpeedDown();
    aiUnit->CheckSkillAttack(*target);
    if (aiUnit->AttackCoolDown() > 0) return;
    // Measured only once the weapon is ready, so until then InAttackAngle keeps its earlier
    // answer.
    _inAttackAngle = OnCheckTargetInAttackableAngle(distanceToTarget);
    if (_inAttackAngle) _state.SetValue(AIState::Attack);
}

void DestroyerAI::ApproachTarget() {
    // Also for the target that it has: it gives its place up and takes the one that suits it now.
    if (ITargetableUnit* const found = LockTarget ? nullptr : OnSearchAttackTarget()) {
        if (!found->IsDead() && found->IsSeen()) ChangeTarget(*found);
    } else if (!IsTargetAliveAndSeen()) {
        DropLostTarget();
        return EndFirstDetour();
    }
    if (!IsTargetAliveAndSeen() || !IsTargetWorthChasing()) return GiveUpTarget(AIState::Idle);

    const Vector3 detour = CalculateRoundaboutPathDestination(*_attackTarget);
    // Only the first approach records its detour. After the ship has been in range once, later
    // approaches steer by the new point without storing it, until Clear resets the state.
    if (_warnState != EDestroyerWarnState::eActiveAndNext) {
        _warnState = EDestroyerWarnState::eActive;
        destinationForAttack = detour;
    }
    aiUnit->SetDestination(detour);
}

void DestroyerAI::EndFirstDetour() {
    if (_warnState == EDestroyerWarnState::eActive) _warnState = EDestroyerWarnState::eActiveAndNext;
}

void DestroyerAI::AttackStateHandle() {
    if (!IsClearToAttack() || !FireAtTarget()) return;
    GetRangeAttackTarget();
    _state.SetValue(AIState::Lock);
}

bool DestroyerAI::CompareTargetIndex(const Handle<ITargetableUnit>& x, const Handle<ITargetableUnit>& y) {
    // Orders by Id and then by Index, so (2, 9) comes before (3, 1). The choice of targets thus
    // does not hang on the order in which the battle lists them.
    return std::pair(x->UnitInfo()->Id, x->Index()) < std::pair(y->UnitInfo()->Id, y->Index());
}

bool DestroyerAI::IsSubTarget(ITargetableUnit& unit) const try {
    // The main target is left out because it has just been fired at. An exception in any test
    // counts as no.
    return &unit != AttackTarget() && !unit.IsDestroyed() && unit.Enabled() && !unit.IsDead() &&
           unit.UnitInfo()->UnitType != UnitType::PeriodAliveUnit && unit.PredictAttack(nullptr, 0) && unit.IsSeen();
} catch (const std::exception& error) {
    CommonUtility::Debug::LogError(error.what());
    return false;
}

void DestroyerAI::GetRangeAttackTarget() {
    if (!_destroyerUnit || !_attackTarget) return;
    const DestroyerSetting& setting = *_destroyerUnit->UnitSetting();
    if (setting.multiAttackCount == 0) return;

    BattleList<Handle<ITargetableUnit>> subTargets(Memory());
    // The range is measured around the target, not around the ship.
    for (ITargetableUnit* const unit : aiUnit->BattleModule()->GetTargetableUnitsByCampInRange(
             *_attackTarget, oppositeForce, setting.multiAttackRanege)) {
        if (!IsSubTarget(*unit)) continue;
        if (unit->UnitInfo()->CampType == aiUnit->UnitInfo()->CampType)
            CommonUtility::Debug::LogErrorFormat("!!!!!!!!!if (aiUnit.UnitInfo.CampType == oppositeForce) {0} id : {1}",
                                                 unit->ProfilerTag(), unit->Index());
        subTargets.emplace_back(unit);
    }
    std::ranges::sort(subTargets, CompareTargetIndex);
    // One shot for each target, so fewer candidates mean fewer shots.
    for (int shot = 0; shot < multiAttackCount && shot < std::ssize(subTargets); ++shot)
        _destroyerUnit->AttackSub(*subTargets[shot]);
}

}  // namespace GameLogic::AI

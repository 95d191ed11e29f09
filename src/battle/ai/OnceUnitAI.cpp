/*
 * Steps a unit that never moves through Idle, Lock and Attack. Idle searches once the cooldown is
 * over, Lock waits until the target can be struck, and Attack strikes once and returns to Lock.
 * InitModule must follow SetAttachedUnit, because it reads the enemy camp and the range from the
 * unit.
 */
#include "battle/ai/OnceUnitAI.h"

#include "battle/module/IBattleModule.h"
#include "battle/units/stage/OnceUnit.h"

namespace GameLogic::AI {

void OnceUnitAI::SetAttachedUnit(IUnit* unit) {
    Attach(unit);
}

bool OnceUnitAI::InitModule() {
    _state.SetValue(AIState::Init);
    return OnInitAIModule();
}

bool OnceUnitAI::OnInitAIModule() {
    if (!aiUnit) return false;
    _oppositeForce = EnemyCamp();
    // Squared once here for the check in Lock, so range 5 is kept as 25, while OnSearchTarget
    // reads the range anew.
    _sqrAttackRange = aiUnit->AttackRange() * aiUnit->AttackRange();
    return true;
}

void OnceUnitAI::Step(AIState state) {
    const bool hasLiveTarget = _attackTarget && !_attackTarget->IsDead();
    if (state == AIState::Init) {
        _state.SetValue(AIState::Idle);
    } else if (state == AIState::Idle) {
        if (aiUnit->AttackCoolDown() <= 0 && OnSearchTarget()) _state.SetValue(AIState::Lock);
    } else if (state == AIState::Attack) {
        // The target may have died since Lock chose this state.
        if (hasLiveTarget) aiUnit->Attack(*_attackTarget);
        _state.SetValue(AIState::Lock);
    } else if (!hasLiveTarget) {
        _state.SetValue(AIState::Idle);
    } else if (OnCheckTargetAttackable()) {
        _state.SetValue(AIState::Attack);
    }
}

bool OnceUnitAI::OnSearchTarget() {
    if (aiUnit->IsDead()) return false;
    const TargetList enemies =
        aiUnit->BattleModule()->GetTargetableUnitsByCampInRange(*aiUnit, _oppositeForce, aiUnit->AttackRange());
    ITargetableUnit* const nearest = Nearest(enemies, [](const ITargetableUnit&) { return true; });
    if (nearest) SetAttackTarget(nearest);
    return nearest;
}

}  // namespace GameLogic::AI

/*
 * Drives a tower through Idle, Lock and Attack. Idle waits for the cooldown and searches, Lock
 * tests the target, and Attack fires once and returns to Lock. The search goes through searchOrder
 * type by type and then over all enemies in attack range. Detection runs ahead of the state's own
 * work, so a submarine revealed in a step can be chosen in that same step. InitModule needs an
 * attached unit, from which the order, the enemy side and the squared range are taken.
 */
#include "battle/ai/BattleBuildingAI.h"

#include "battle/module/IBattleModule.h"
#include "battle/units/stage/AttackableBuilding.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic::AI {
namespace {

std::span<const UnitType> PreferredTargets(ETowerSuppressType type) {
    using enum UnitType;
    // Static, because the returned span only points at the array and is kept in searchOrder long
    // after this call.
    static constexpr UnitType destroyersFirst[] = {Destroyer, Submarine, Battleship, AircraftCarrier};
    static constexpr UnitType carriersFirst[] = {AircraftCarrier, Submarine, Destroyer, Battleship};
    static constexpr UnitType battleshipsFirst[] = {Battleship, Submarine, AircraftCarrier, Destroyer};
    switch (type) {
        case ETowerSuppressType::EToDsTower:
            return destroyersFirst;
        case ETowerSuppressType::EToArTower:
            return carriersFirst;
        case ETowerSuppressType::EToBtTower:
            return battleshipsFirst;
        default:
            // An empty order leaves the tower with the general search alone.
            return {};
    }
}

}  // namespace

void BattleBuildingAI::SetAttachedUnit(IUnit* unit) {
    Attach(unit);
}

void BattleBuildingAI::Clear() {
    _state.Clear();
    SetAttackTarget(nullptr);
}

bool BattleBuildingAI::InitModule() {
    _state.SetValue(AIState::Init);
    return OnInitAIModule();
}

bool BattleBuildingAI::OnInitAIModule() {
    if (!aiUnit) return false;
    _searchRangeRate =
        aiUnit->BattleModule()->IsPVE() ? TableManager::BattleParameterSettings::SingleSetting().PVESearchRangeRate : 1;
    searchOrder = PreferredTargets(aiUnit->UnitInfo()->eTowerSuppressType);
    _oppositeForce = EnemyCamp();
    // Taken once; an attack range of 30 is kept as 900.
    _sqrAttackRange = aiUnit->AttackRange() * aiUnit->AttackRange();
    return true;
}

float BattleBuildingAI::SearchRange() const {
    // The rate serves this method and Detect. Targets are searched by AttackRange, and submarines
    // by the detection value of the battle effects.
    return aiUnit->UnitSetting()->SearchRange * _searchRangeRate;
}
float BattleBuildingAI::Detect() const {
    return aiUnit->UnitSetting()->Detect * _searchRangeRate;
}

void BattleBuildingAI::Step(AIState state) {
    if (state == AIState::Init) return _state.SetValue(AIState::Idle);
    OnDetectHiddenSubmarins();
    if (state == AIState::Idle) {
        // A tower that is cooling down does not choose a target yet, so the choice is fresh when
        // it can fire.
        if (aiUnit->AttackCoolDown() > 0) return;
        SetAttackTarget(OnSearchTarget());
        if (_attackTarget) _state.SetValue(AIState::Lock);
    } else if (state == AIState::Attack) {
        // The target may have died or hidden since Lock; then no shot is fired, and Lock sorts it
        // out. The handle keeps the target through the call.
        if (IsTargetAliveAndSeen()) aiUnit->Attack(*Handle<ITargetableUnit>(_attackTarget));
        _state.SetValue(AIState::Lock);
    } else if (!IsTargetAliveAndSeen()) {
        SetAttackTarget(nullptr);
        _state.SetValue(AIState::Idle);
    } else if (OnCheckTargetAttackable()) {
        _state.SetValue(AIState::Attack);
        aiUnit->LogAttackTarget(*_attackTarget);
    } else {
        // The target is alive and seen but cannot be attacked now, so another is looked for
        // without going through Idle. The result may be null.
        SetAttackTarget(OnSearchTarget());
    }
}

ITargetableUnit* BattleBuildingAI::OnSearchTarget() {
    if (aiUnit->IsDead()) return nullptr;
    IBattleModule& battle = *aiUnit->BattleModule();
    const float range = aiUnit->AttackRange();
    // The type outranks distance: with destroyers first, a destroyer at 25 is taken before a
    // battleship at 5.
    for (const UnitType type : searchOrder)
        if (ITargetableUnit* const found = SearchNearestAttackTargetInList(
                battle.GetTargetableUnitsByCampInRange(*aiUnit, type, _oppositeForce, range)))
            return found;
    return SearchNearestAttackTargetInList(battle.GetTargetableUnitsByCampInRange(*aiUnit, _oppositeForce, range));
}

ITargetableUnit* BattleBuildingAI::SearchNearestAttackTargetInList(TargetList list) const {
    return Nearest(list, [](const ITargetableUnit& unit) {
        return !unit.IsDestroyed() && unit.Enabled() && !unit.IsDead() && unit.IsSeen();
    });
}

void BattleBuildingAI::OnDetectHiddenSubmarins() {
    const float detect = aiUnit->HandleBattleEffectWithDetect();
    if (detect == 0) return;
    // Buildings always defend.
    for (ITargetableUnit* const submarine : aiUnit->BattleModule()->GetTargetableUnitsByCampInRange(
             *aiUnit, UnitType::Submarine, CampType::Attacker, detect)) {
        if (submarine->IsSeen()) continue;
        // Detection less antidetection: 40 against 15 leaves 25, compared as 625. A reach of zero
        // or below must not be squared, or it would turn positive.
        const float reach = detect - submarine->AntiDetectionRange();
        Vector3 offset;
        if (reach > 0 && aiUnit->CheckDistance(*submarine, reach * reach, offset)) submarine->SetIsSeen(true);
    }
}

}  // namespace GameLogic::AI

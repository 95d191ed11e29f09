#pragma once

#include "battle/ai/IFSMModule.h"
#include "battle/ai/State.h"
#include "battle/units/base/UnitRoles.h"

namespace GameLogic::AI {

/// What all minds share: a unit of the class T, a target, and a state of an enumeration that runs from Init over Idle
/// to End. The mind is its own state object.
template <class T, class StateEnum>
class FSMBaseModule : public IFSMModule, public IFSMState {
public:
    using AIState = StateEnum;

    AI::State<AIState>& State() { return _state; }
    const AI::State<AIState>& State() const { return _state; }
    /// Asks for the state that the other holder is in.
    void SetState(const AI::State<AIState>& other) {
        if (other.Current() != _state.Current()) _state.SetValue(other.Current());
    }
    bool IsFinish() const { return _state.Current() == AIState::End; }

    /// The mind holds its target. Setting another does not free the place around the old one.
    ITargetableUnit* AttackTarget() const { return _attackTarget.Get(); }
    void SetAttackTarget(ITargetableUnit* target) { _attackTarget = Handle<ITargetableUnit>(target); }

    IUnit* AttachedUnit() const final { return _attachedUnit; }
    bool hasTarget() const final { return bool(_attackTarget); }
    IFSMState& CurrentState() final { return *this; }
    bool IsRunning() const final { return aiUnit && _state.Current() != AIState::Init && !IsFinish(); }

    int ID() const final { return int(_state.Current()); }
    std::string_view Name() const final { return Core::EnumName(_state.Current()); }
    IFSMModule& Module() final { return *this; }

    bool Update(float) override {
        const AIState state = _state.MoveNext();
        if (state == AIState::End || !aiUnit) return false;
        if (_attachedUnit->IsDead())
            _state.SetValue(AIState::End);
        else
            Step(state);
        return true;
    }

protected:
    /// For a unit that lives.
    virtual void Step(AIState state) = 0;

    /// A template, so that T need only be complete where a unit is attached.
    template <class Unit = T>
    void Attach(IUnit* unit) {
        aiUnit = dynamic_cast<Unit*>(unit);
        _attachedUnit = aiUnit ? unit : nullptr;
    }
    CampType EnemyCamp() const {
        return _attachedUnit->UnitInfo()->CampType == CampType::Attacker ? CampType::Defender : CampType::Attacker;
    }
    bool IsTargetAliveAndSeen() const { return _attackTarget && !_attackTarget->IsDead() && _attackTarget->IsSeen(); }

    T* aiUnit = nullptr;
    AI::State<AIState> _state{AIState::Init};
    Handle<ITargetableUnit> _attackTarget;

private:
    IUnit* _attachedUnit = nullptr;
};

}  // namespace GameLogic::AI

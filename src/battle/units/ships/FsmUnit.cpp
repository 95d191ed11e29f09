/*
 * Gives a unit a state machine and feeds it time. InitFSMModule has to come first: until then
 * OnUpdate runs just the base step. After that OnUpdate adds up frame time and passes the whole
 * sum on when the battle reaches a think frame.
 */
#include "battle/units/ships/FsmUnit.h"

#include <utility>

#include "battle/ai/IFSMModule.h"
#include "battle/module/IBattleModule.h"

namespace GameLogic {

FsmUnit::FsmUnit() {
    _roles.fsm = this;
}
FsmUnit::~FsmUnit() = default;

void FsmUnit::InitFSMModule() {
    _fsmDeltaTime = 0;
    if (!_fsmModule) {
        _fsmModule = GetFsmModule();
        _fsmModule->OnStateChagned = [this](AI::IFSMState& state) {
            OnLogicEvent(LogicEventType::AiStateChanged, &state);
        };
    }
    _fsmModule->Clear();
    _fsmModule->canUpdate = true;
    _fsmModule->SetAttachedUnit(this);
    _fsmModule->InitModule();
}

bool FsmUnit::hasTarget() const {
    return _fsmModule && _fsmModule->hasTarget();
}

void FsmUnit::OnUpdate(float deltaTime) {
    BaseUnit::OnUpdate(deltaTime);
    if (!CanThink()) return;
    // With frames of 0.1 s and a think frame on each third, Update gets 0.3 and the sum starts
    // again at 0. Frames on which the mind is stopped add nothing.
    _fsmDeltaTime += deltaTime;
    if (BattleModule()->IsAIThinkFrame()) _fsmModule->Update(std::exchange(_fsmDeltaTime, 0));
}

bool FsmUnit::CanThink() const {
    return _fsmModule && _fsmModule->canUpdate;
}

void FsmUnit::SetCanThink(bool canThink) {
    if (_fsmModule) _fsmModule->canUpdate = canThink;
}

void FsmUnit::ClearMind() {
    if (_fsmModule) _fsmModule->Clear();
}

}  // namespace GameLogic

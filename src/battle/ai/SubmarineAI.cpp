/*
 * Switches a submarine between hidden and seen with one timer, which Update advances and the
 * attack state restarts. Losing the target stops the timer and forgets the shots fired while
 * hidden.
 */
#include "battle/ai/SubmarineAI.h"

#include "battle/units/ships/BaseShip.h"

namespace GameLogic::AI {

void SubmarineAI::Clear() {
    BaseShipAI::Clear();
    StopTimer();
}

bool SubmarineAI::OnInitAIModule() {
    return BaseShipAI::OnInitAIModule() && aiUnit->IsSubmarine();
}

bool SubmarineAI::Update(float deltaTime) {
    if (aiUnit && (aiUnit->IsSeen() || _activeAppearFlag)) {
        const bool isSeen = aiUnit->IsSeen();
        submarineTimer += deltaTime;
        if (submarineTimer > (isSeen ? submarineSneakAgainTime : submarineAppearAgainTime)) {
            aiUnit->SetIsSeen(!isSeen);
            StopTimer();
        }
    }
    // Visibility changes before the step, so the state handlers already see the new one.
    return BaseShipAI::Update(deltaTime);
}

void SubmarineAI::StopTimer() {
    submarineTimer = 0;
    _activeAppearFlag = false;
}

void SubmarineAI::OnReadyToFire() {
    if (aiUnit->IsSeen()) submarineTimer = 0;
}

// Unlike other ships it fires even when it is doomed itself, or its target is.
void SubmarineAI::AttackStateHandle() {
    MaxSpeedCheck();
    if (std::exchange(needResetState, false)) return _state.SetValue(AIState::Lock);
    ReportPatrolProgress();
    if (!_attackTarget) {
        StopTimer();
        return _state.SetValue(AIState::Lock);
    }
    if (!IsTargetAliveAndSeen()) {
        DropTarget(AIState::Lock);
        StopTimer();
        return GoAhead();
    }
    // While seen, each shot restarts the wait for hiding. While hidden, only the first shot
    // restarts the timer and sets the flag; later ones let it run, or steady fire would keep
    // postponing the appearance.
    if (aiUnit->IsSeen() || !std::exchange(_activeAppearFlag, true)) submarineTimer = 0;
    Fire();
    _state.SetValue(AIState::Lock);
}

}  // namespace GameLogic::AI

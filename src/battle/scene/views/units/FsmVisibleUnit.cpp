/*
 * Keeps the name of the AI state last reported and drops it when the next unit comes.
 */
#include "battle/scene/views/units/FsmVisibleUnit.h"

#include "battle/ai/IFSMModule.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(FsmVisibleUnit);

void FsmVisibleUnit::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    BaseVisibleUnit::OnUnitCreate();
    _aiState.clear();
}

void FsmVisibleUnit::OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) {
    HOTFIX(OnLogicEvent, evt, param);
    BaseVisibleUnit::OnLogicEvent(evt, param);
    if (evt != GameLogic::LogicEventType::AiStateChanged) return;
    // A parameter of another kind or a null state leaves the old name.
    if (const auto* const state = std::get_if<GameLogic::AI::IFSMState*>(&param); state && *state)
        _aiState = (*state)->Name();
}

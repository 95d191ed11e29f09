/*
 * Writes configured values into animator parameters while a state lasts. Each call goes through
 * the whole list again, so a value set elsewhere in between is overwritten, and of two entries for
 * one parameter the later wins.
 */
#include "ui/animation/AnimatorState_SetParameter.h"

#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(AnimatorState_SetParameter);

void AnimatorState_SetParameter::OnStateStaying(Engine::Animator& animator) {
    HOTFIX(OnStateStaying, animator);
    for (const auto& action : inStateActions) {
        // Entries left at None are skipped.
        if (action->stateAction != InStateAction::StateAction::SetParameter) continue;
        // Only the field that valueType names is read; the other two have no effect.
        switch (action->valueType) {
            case InStateAction::ValueType::Float:
                animator.SetNumber(action->paramterName, action->floatValue);
                break;
            case InStateAction::ValueType::Int:
                animator.SetInteger(action->paramterName, action->intValue);
                break;
            case InStateAction::ValueType::Bool:
                animator.SetFlag(action->paramterName, action->boolValue);
                break;
        }
    }
}

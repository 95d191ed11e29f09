/*
 * Sets the scale of ScaleTarget on each change of state, so a scale given to it elsewhere does not
 * last.
 */
#include "ui/buttons/ButtonScale.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ButtonScale);

void ButtonScale::ShowState(State state, Pace pace) {
    HOTFIX(ShowState, state, pace);
    DisableButton::ShowState(state, pace);
    if (!ScaleTarget) ScaleTarget = GetTransform();
    ScaleTarget->SetLocalScale(state == State::Pressed ? s_scaleSize : Engine::Vector3::One());
}

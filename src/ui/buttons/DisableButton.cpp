#include "ui/buttons/DisableButton.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(DisableButton);

void DisableButton::ShowState(State state, Pace pace) {
    HOTFIX(ShowState, state, pace);
    Button::ShowState(state, pace);
    if (!Setting) Setting = Get<DisableButtonSetting>();
    if (!Setting) return;
    if (state == State::Disabled)
        Setting->ChangeTextDisableColor();
    else
        Setting->ChangeTextOriColor();
}

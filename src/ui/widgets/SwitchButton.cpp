/*
 * Keeps its state in positiveIcon alone: a click reads whether that is active, and without it
 * always switches to off.
 */
#include "ui/widgets/SwitchButton.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SwitchButton);

void SwitchButton::OnClick() {
    HOTFIX(OnClick);
    SetEnable(positiveIcon && !positiveIcon->IsActiveSelf());
}

void SwitchButton::SetEnable(bool enable) {
    HOTFIX(SetEnable, enable);
    if (positiveIcon) positiveIcon->SetActive(enable);
    if (negativeIcon) negativeIcon->SetActive(!enable);
}

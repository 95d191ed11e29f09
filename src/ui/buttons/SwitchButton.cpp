#include "ui/buttons/SwitchButton.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(SwitchButton);

void SwitchButton::OnClick() {
    HOTFIX(OnClick);
    SetEnable(positiveIcon && !positiveIcon->IsActiveSelf());
}

void SwitchButton::SetEnable(bool enable) {
    HOTFIX(SetEnable, enable);
    SceneObjectExtensionMethods::SetActiveSafe(positiveIcon, enable);
    SceneObjectExtensionMethods::SetActiveSafe(negativeIcon, !enable);
}

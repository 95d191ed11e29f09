#include "ui/buttons/UIBackButton.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UIBackButton);

void UIBackButton::OnClick() {
    HOTFIX(OnClick);
    OnClickEvent.Raise();
}

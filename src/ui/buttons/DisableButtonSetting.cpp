#include "ui/buttons/DisableButtonSetting.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(DisableButtonSetting);

void DisableButtonSetting::ChangeTextDisableColor() {
    HOTFIX(ChangeTextDisableColor);
    if (_oriColorChanged || !ButtonText) return;
    _oriColor = ButtonText->Color();
    _oriColorChanged = true;
    ButtonText->SetColor(DisableColor);
}

void DisableButtonSetting::ChangeTextOriColor() {
    HOTFIX(ChangeTextOriColor);
    if (!_oriColorChanged || !ButtonText) return;
    _oriColorChanged = false;
    ButtonText->SetColor(_oriColor);
}

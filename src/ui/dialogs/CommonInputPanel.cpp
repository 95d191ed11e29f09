#include "ui/dialogs/CommonInputPanel.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(CommonInputPanel);

void CommonInputPanel::Handle(Handler handler) {
    HOTFIX(Handle, handler);
    _handler = std::move(handler);
}

void CommonInputPanel::OnConfirm() {
    HOTFIX(OnConfirm);
    if (InputField) _handler(InputField->GetText());
}

#include "ui/input/UIKeyboard.h"

ENGINE_COMPONENT(UIKeyboard);

void UIKeyboard::Init(const std::string&, int, std::int64_t, Engine::Callback<void(std::int64_t)>, std::optional<int>) {
    _placeholderMin = false;
}
void UIKeyboard::SetValue(std::int64_t value) {
    _value = value;
}
void UIKeyboard::OnInputNumber(const std::string&) {}
void UIKeyboard::OnBackSpaceButton() {}
void UIKeyboard::OnConfirm() {}
void UIKeyboard::OnClickClose() {}

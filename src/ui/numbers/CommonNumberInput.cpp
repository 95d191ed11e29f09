/*
 * Holds a count and writes it to the text whenever it is set. Plus, minus and the keypad go
 * through CheckValueLimit, which limits the count before UpdateCount stores it; a direct call of
 * UpdateCount sets no limit. Init has to come first, because the most is 0 until then and a click
 * on plus would stay at 0.
 */
#include "ui/numbers/CommonNumberInput.h"

#include <algorithm>

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(CommonNumberInput);

void CommonNumberInput::Init(std::int64_t count, int maxCount) {
    HOTFIX(Init, count, maxCount);
    _maxCount = maxCount;
    UpdateCount(count);
}

void CommonNumberInput::UpdateCount(std::int64_t count) {
    HOTFIX(UpdateCount, count);
    _currentCount = count;
    if (InputText) InputText->SetText(Core::Format("{0:#,0}", count));
}

void CommonNumberInput::CheckValueLimit(std::int64_t count) {
    HOTFIX(CheckValueLimit, count);
    // The lower bound is applied last and so wins over a negative most: with -5 the count becomes
    // 0.
    UpdateCount(std::max<std::int64_t>(std::min(count, _maxCount), 0));
}

void CommonNumberInput::OnClickPlus() {
    HOTFIX(OnClickPlus);
    CheckValueLimit(_currentCount + 1);
}

void CommonNumberInput::OnClickMinus() {
    HOTFIX(OnClickMinus);
    CheckValueLimit(_currentCount - 1);
}

void CommonNumberInput::OnClickKeyboard() {
    HOTFIX(OnClickKeyboard);
    SceneObjectExtensionMethods::SetActiveSafe(Mask, true);
    if (!UiKeyboard) return;
    UiKeyboard->GetObject().SetActive(true);
    UiKeyboard->Init(std::to_string(_currentCount), 0, _maxCount, {this, &CommonNumberInput::CheckValueLimit});
    UiKeyboard->OnClose = {this, &CommonNumberInput::ShowCount};
}

void CommonNumberInput::SetInteractable(bool interactable) {
    HOTFIX(SetInteractable, interactable);
    // A button that the layout lacks is null and is passed over.
    for (Engine::Button* const button : {PlusButton.Get(), MinusButton.Get(), KeyboardButton.Get()})
        if (button) button->SetInteractable(interactable);
}

#pragma once

#include <cstdint>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/input/UIKeyboard.h"

/// Chooses a count with a plus, a minus and a keypad.
class CommonNumberInput : public Engine::Component {
public:
    /// The first count is shown as it is, even above the most.
    void Init(std::int64_t count, int maxCount);
    std::int64_t Count() const { return _currentCount; }
    void UpdateCount(std::int64_t count);
    void SetInteractable(bool interactable);

    void OnClickPlus();
    void OnClickMinus();
    void OnClickKeyboard();

private:
    /// Takes the count between 0 and the most.
    void CheckValueLimit(std::int64_t count);
    void ShowCount() { UpdateCount(_currentCount); }

    /// Lies behind the keypad; it belongs to the layout and goes away with that.
    Engine::Field<Engine::SceneObject> Mask{this, "Mask", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> InputText{this, "InputText"};
    Engine::Field<Engine::Button> PlusButton{this, "PlusButton", &CommonNumberInput::OnClickPlus};
    Engine::Field<Engine::Button> MinusButton{this, "MinusButton", &CommonNumberInput::OnClickMinus};
    Engine::Field<Engine::Button> KeyboardButton{this, "KeyboardButton", &CommonNumberInput::OnClickKeyboard};
    Engine::Field<UIKeyboard> UiKeyboard{this, "UiKeyboard"};

    std::int64_t _currentCount = 0;
    std::int64_t _maxCount = 0;
};

/*
 * Declares a number chooser in which the slider leads and _value follows. Init sets the range and
 * must run before the keypad is shown, which gets its bounds from _minValue and _maxValue.
 */
#pragma once

#include <cstdint>

#include "engine/ui/Slider.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/input/UIKeyboard.h"

/// A whole number, chosen with a slider or a keypad, that tells data all that there is to show about it.
class KeyboardSlider : public Engine::Component {
public:
    void Init(int min, int max) { Init(min, min, max); }
    void Init(int value, int min, int max);
    int value() const { return _value; }

    // A negative amount steps down, so one method serves both directions.
    void Add(int amount);
    void ShowKeyboard();

private:
    void OnSliderChanged(float value);
    void OnKeyboardSubmit(std::int64_t value);
    void RefreshView();

    Engine::Field<std::int32_t> _minValue{this, "_minValue"};
    Engine::Field<std::int32_t> _maxValue{this, "_maxValue"};
    // Written in OnSliderChanged; setting it elsewhere would leave the slider and the texts
    // behind.
    Engine::Field<std::int32_t> _value{this, "_value"};
    Engine::Field<UIKeyboard> _keyboard{this, "_keyboard"};
    Engine::Field<Engine::Slider> _slider{this, "_slider", &KeyboardSlider::OnSliderChanged};
    StringInvokeEvent _valueText{this, "_valueText"};
    StringInvokeEvent _maxValText{this, "_maxValText"};
    BoolInvokeEvent _canAdd{this, "_canAdd"};
    BoolInvokeEvent _canSub{this, "_canSub"};
    IntInvokeEvent _onAmountChanged{this, "_onAmountChanged"};
};

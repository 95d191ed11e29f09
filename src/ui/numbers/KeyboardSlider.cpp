/*
 * Lets a slider, steps and a keypad change one number. Add and the keypad only move the slider;
 * its handler then stores the value and raises the events, so the sources can't drift apart.
 */
#include "ui/numbers/KeyboardSlider.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "ui/input/Truncate.h"

ENGINE_COMPONENT(KeyboardSlider);

void KeyboardSlider::Init(int value, int min, int max) {
    HOTFIX(Init, value, min, max);
    _minValue = min;
    _maxValue = max;
    _slider->SetMinValue(float(min));
    _slider->SetMaxValue(float(max));
    _slider->SetValue(float(value));
    _maxValText.Raise(ORVUtility::ConvertIntToStringWithCommas(max));
    // Called by hand so that the events are raised even if the slider already stood at this value.
    OnSliderChanged(_slider->Value());
}

void KeyboardSlider::OnSliderChanged(float value) {
    HOTFIX(OnSliderChanged, value);
    _value = Truncate(value);
    _valueText.Raise(ORVUtility::ConvertIntToStringWithCommas(_value.Get()));
    RefreshView();
    // Comes last, so listeners find value() already up to date.
    _onAmountChanged.Raise(_value);
}

void KeyboardSlider::RefreshView() {
    HOTFIX(RefreshView);
    // On a slider from 0 to 10 that stands at 10, _canAdd gets false and _canSub true.
    _canAdd.Raise(_slider->Value() < _slider->MaxValue());
    _canSub.Raise(_slider->Value() > _slider->MinValue());
}

void KeyboardSlider::Add(int amount) {
    HOTFIX(Add, amount);
    _slider->SetValue(_slider->Value() + float(amount));
}

void KeyboardSlider::ShowKeyboard() {
    HOTFIX(ShowKeyboard);
    _keyboard->Init(ORVUtility::ConvertIntToStringWithCommas(_value.Get()), _minValue, _maxValue,
                    {this, &KeyboardSlider::OnKeyboardSubmit});
}

void KeyboardSlider::OnKeyboardSubmit(std::int64_t value) {
    HOTFIX(OnKeyboardSubmit, value);
    _slider->SetValue(float(value));
}

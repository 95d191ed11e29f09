/*
 * Keeps one whole number in step between a slider, its text, two step buttons and a keypad.
 * Changes of the value go through SetValue, which clamps it, updates slider and text and raises
 * onValueChanged. The slider may report the change back through OnSliderMoved; since _value is set
 * first, TakeOver finds it equal and stops there. ChangeSilently marks changes whose reports make
 * no sound.
 */
#include "ui/input/InputSlider.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "ui/input/Truncate.h"

ENGINE_COMPONENT(InputSlider);

void InputSlider::ChangeSilently(void (InputSlider::*change)(int), int value) {
    // The earlier state is put back rather than false, so a silent change within another leaves
    // the outer one silent.
    const bool before = std::exchange(_isScriptControl, true);
    (this->*change)(value);
    _isScriptControl = before;
}

void InputSlider::minValue(int value) {
    HOTFIX(minValue, value);
    ChangeSilently(&InputSlider::SetMinValue, value);
}
void InputSlider::maxValue(int value) {
    HOTFIX(maxValue, value);
    ChangeSilently(&InputSlider::SetMaxValue, value);
}
void InputSlider::value(int value) {
    HOTFIX(value, value);
    ChangeSilently(&InputSlider::SetValue, value);
}
void InputSlider::fMinValue(float value) {
    HOTFIX(fMinValue, value);
    minValue(Truncate(value));
}
void InputSlider::fMaxValue(float value) {
    HOTFIX(fMaxValue, value);
    maxValue(Truncate(value));
}
void InputSlider::fValue(float newValue) {
    HOTFIX(fValue, newValue);
    value(Truncate(newValue));
}

void InputSlider::SetMinValue(int value) {
    HOTFIX(SetMinValue, value);
    _minValue = value;
    _slider->SetMinValue(float(value));
    if (_value < value) SetValue(value);
}

void InputSlider::SetMaxValue(int value) {
    HOTFIX(SetMaxValue, value);
    _maxValue = value;
    _slider->SetMaxValue(float(value));
    if (_value > value) SetValue(value);
}

void InputSlider::SetValue(int value) {
    HOTFIX(SetValue, value);
    if (value == _value) return;
    // The minimum is applied last and wins if the bounds cross.
    _value = std::max(std::min<int>(value, _maxValue), _minValue.Get());
    _slider->SetValue(float(_value));
    // The slider knows large numbers only roughly.
    if (_slider->Value() != float(_value)) _value = Truncate(_slider->Value());
    _valueText->SetText(ORVUtility::ConvertIntToStringWithCommas(_value.Get()));
    onValueChanged.Raise(float(_value));
}

void InputSlider::OnSliderMoved(float value) {
    HOTFIX(OnSliderMoved, value);
    if (!_isScriptControl) {
        if (!_audioPlayer) _audioPlayer = Get<Utility::Audio::AudioPlayerSoundEngine>();
        if (_audioPlayer) _audioPlayer->PlayAudioSingle();
    }
    TakeOver(value);
}

void InputSlider::TakeOver(float value) {
    HOTFIX(TakeOver, value);
    // 16777217 becomes 16777216 as a float; compared as floats the two are equal, so the exact
    // number stays.
    if (value != float(_value)) SetValue(Truncate(value));
}

void InputSlider::OnPlus() {
    HOTFIX(OnPlus);
    // Keeps the sum from overflowing; SetValue sees to the maximum.
    if (_value < std::numeric_limits<int>::max()) ChangeSilently(&InputSlider::SetValue, _value + 1);
}

void InputSlider::OnMinus() {
    HOTFIX(OnMinus);
    if (_value > std::numeric_limits<int>::min()) ChangeSilently(&InputSlider::SetValue, _value - 1);
}

void InputSlider::OpenKeyboard() {
    HOTFIX(OpenKeyboard);
    // The keypad clamps to these int bounds, so the confirmed number fits an int.
    _keyboard->Init(std::to_string(_value), _minValue, _maxValue,
                    {this, [this](std::int64_t confirmed) { SetValue(int(confirmed)); }});
}

void InputSlider::OnKeyboardChanged(float value) {
    HOTFIX(OnKeyboardChanged, value);
    if (!_hideAfterConfirm) return;
    // When the keypad's confirm event leads here, the callback given in OpenKeyboard has already
    // set the exact number, so its rounded form changes nothing.
    TakeOver(value);
    _keyboard->GetObject().SetActive(false);
}

void InputSlider::SetInteractable(bool state) {
    HOTFIX(SetInteractable, state);
    _interactable = state;
    _slider->SetInteractable(state);
    for (Engine::Button* const button : {_minusButton.Get(), _plusButton.Get(), _openKeyboardButton.Get()})
        button->SetInteractable(state);
}

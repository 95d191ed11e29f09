#include "ui/input/InputSlider.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "engine/template/Operations.h"
#include "ui/input/Truncate.h"

ENGINE_COMPONENT(InputSlider);
ENGINE_OPERATION(InputSlider, fMinValue);
ENGINE_OPERATION(InputSlider, fMaxValue);
ENGINE_OPERATION(InputSlider, fValue);
ENGINE_OPERATION(InputSlider, SetMinValue);
ENGINE_OPERATION(InputSlider, SetMaxValue);
ENGINE_OPERATION(InputSlider, SetValue);
ENGINE_OPERATION(InputSlider, SetInteractable);
ENGINE_OPERATION(InputSlider, OnKeyboardChanged);

void InputSlider::Control(void (InputSlider::*change)(int), int value) {
    const bool before = std::exchange(_isScriptControl, true);
    (this->*change)(value);
    _isScriptControl = before;
}

void InputSlider::minValue(int value) {
    Control(&InputSlider::SetMinValue, value);
}
void InputSlider::maxValue(int value) {
    Control(&InputSlider::SetMaxValue, value);
}
void InputSlider::value(int value) {
    Control(&InputSlider::SetValue, value);
}
void InputSlider::fMinValue(float value) {
    minValue(Truncate(value));
}
void InputSlider::fMaxValue(float value) {
    maxValue(Truncate(value));
}
void InputSlider::fValue(float newValue) {
    value(Truncate(newValue));
}

void InputSlider::SetMinValue(int value) {
    _minValue = value;
    _slider->SetMinValue(float(value));
    if (_value < value) SetValue(value);
}

void InputSlider::SetMaxValue(int value) {
    _maxValue = value;
    _slider->SetMaxValue(float(value));
    if (_value > value) SetValue(value);
}

void InputSlider::SetValue(int value) {
    if (value == _value) return;
    _value = std::max(std::min<int>(value, _maxValue), _minValue.Get());
    _slider->SetValue(float(_value));
    // The slider knows large numbers only roughly.
    if (_slider->Value() != float(_value)) _value = Truncate(_slider->Value());
    _valueText->SetText(ORVUtility::ConvertIntToStringWithCommas(_value.Get()));
    onValueChanged.Raise(float(_value));
}

void InputSlider::OnSliderMoved(float value) {
    if (!_isScriptControl) {
        if (!_audioPlayer) _audioPlayer = Get<Utility::Audio::AudioPlayerSoundEngine>();
        if (_audioPlayer) _audioPlayer->PlayAudioSingle();
    }
    if (value != float(_value)) SetValue(Truncate(value));
}

void InputSlider::OnPlus() {
    if (_value < std::numeric_limits<int>::max()) Control(&InputSlider::SetValue, _value + 1);
}

void InputSlider::OnMinus() {
    if (_value > std::numeric_limits<int>::min()) Control(&InputSlider::SetValue, _value - 1);
}

void InputSlider::OpenKeyboard() {
    _keyboard->Init(std::to_string(_value), _minValue, _maxValue,
                    {this, [this](std::int64_t confirmed) { SetValue(int(confirmed)); }});
}

void InputSlider::OnKeyboardChanged(float value) {
    if (!_hideAfterConfirm) return;
    SetValue(Truncate(value));
    _keyboard->GetObject().SetActive(false);
}

void InputSlider::SetInteractable(bool state) {
    _interactable = state;
    _slider->SetInteractable(state);
    for (Engine::Button* const button : {_minusButton.Get(), _plusButton.Get(), _openKeyboardButton.Get()})
        button->SetInteractable(state);
}

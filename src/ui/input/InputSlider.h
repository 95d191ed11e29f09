#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "ui/input/UIKeyboard.h"
#include "ui/text/UITextHandler.h"

/// Chooses a whole number with a slider, buttons for one more and one less, and a keypad.
class InputSlider : public BaseComponent {
public:
    int minValue() const { return _minValue; }
    int maxValue() const { return _maxValue; }
    int value() const { return _value; }
    // Changes by code, without the slider's sound.
    void minValue(int value);
    void maxValue(int value);
    void value(int value);
    void fMinValue(float value);
    void fMaxValue(float value);
    void fValue(float value);
    // Changes on behalf of the player, which sound.
    void SetMinValue(int value);
    void SetMaxValue(int value);
    void SetValue(int value);

    bool interactable() const { return _interactable; }
    void SetInteractable(bool state);

    /// Raised with the new value.
    Engine::Event<float> onValueChanged{this, "_onValueChanged"};
    Engine::Event<float>& MainEvent() { return onValueChanged; }

    /// For the keypad's event.
    void OnKeyboardChanged(float value);

private:
    /// Without the slider's sound.
    void ChangeSilently(void (InputSlider::*change)(int), int value);
    void OnSliderMoved(float value);
    /// From somebody who knows large numbers only roughly; the present one stays if it may be meant.
    void TakeOver(float value);
    void OnPlus();
    void OnMinus();
    void OpenKeyboard();

    Engine::Field<int> _minValue{this, "_minValue"};
    Engine::Field<int> _maxValue{this, "_maxValue"};
    Engine::Field<int> _value{this, "_value"};
    Engine::Field<UIKeyboard> _keyboard{this, "_keyboard"};
    Engine::Field<Engine::Slider> _slider{this, "_slider", &InputSlider::OnSliderMoved};
    Engine::Field<Engine::Button> _openKeyboardButton{this, "_openKeyboardButton", &InputSlider::OpenKeyboard};
    Engine::Field<Engine::Button> _plusButton{this, "_plusButton", &InputSlider::OnPlus};
    Engine::Field<Engine::Button> _minusButton{this, "_minusButton", &InputSlider::OnMinus};
    Engine::Field<UITextHandler> _valueText{this, "_valueText"};
    Engine::Field<bool> _hideAfterConfirm{this, "_hideAfterConfirm", true};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> _audioPlayer{this, "_audioPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<bool> _interactable{this, "_interactable", true};
    bool _isScriptControl = false;
};

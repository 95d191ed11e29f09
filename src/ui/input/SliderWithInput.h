#pragma once

#include "engine/ui/InputField.h"
#include "ui/input/SliderEx.h"
#include "ui/input/Truncate.h"

/// Chooses a whole number from 0 to the slider's maximum with a slider or as text.
class SliderWithInput : public Engine::Component {
public:
    Engine::Field<SliderEx> slider{this, "slider", &SliderWithInput::OnSlide};
    Engine::Field<Engine::InputField> inputField{this, "inputField", &SliderWithInput::OnInput};
    /// Called with each new value.
    Engine::Callback<void(float)> onValueChanged;
    /// Called when the player has chosen one.
    Engine::Callback<void(float)> onSubmitValue;

    int Value() const { return Truncate(slider->Value()); }
    void SetValue(int value);
    int MaxValue() const { return Truncate(slider->MaxValue()); }
    void SetMaxValue(int value) { slider->SetMaxValue(float(value)); }

    void OnCreated() override;

private:
    void OnSlide(float value);
    void OnInput(std::string text);
    /// Reports the value unless it was the last one reported.
    void OnValueChanged();

    float _value = 0;
};

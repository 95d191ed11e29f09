#pragma once

#include "engine/ui/InputField.h"
#include "ui/input/SliderEx.h"

/// Chooses a whole number from 0 to the slider's maximum with a slider or as text.
class SliderWithInput : public Engine::Component {
public:
    Engine::Field<SliderEx> slider{this, "slider"};
    Engine::Field<Engine::InputField> inputField{this, "inputField"};
    /// Called with each new value.
    Engine::Callback<void(float)> onValueChanged;
    /// Called when the player has chosen one.
    Engine::Callback<void(float)> onSubmitValue;

    int Value() const { return int(slider->Value()); }
    void SetValue(int value);
    int MaxValue() const { return int(slider->MaxValue()); }
    void SetMaxValue(int value) { slider->SetMaxValue(float(value)); }
};

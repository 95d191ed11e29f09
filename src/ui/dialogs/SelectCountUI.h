#pragma once

#include <string>

#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "ui/input/Truncate.h"

/// Asks for a count from 1 to a most, by slider or typed, and hides once the player has confirmed it.
class SelectCountUI : public Engine::Component {
public:
    void Init(int count, int maxCount, Engine::Callback<void(int)> onConfirm);
    /// Takes the count within its bounds. Overrides call the base.
    virtual void SetCount(int count);

    void OnPlusClick();
    void OnMinusClick();
    void OnConfirm();

protected:
    Engine::Field<Engine::Slider> CountSlider{this, "CountSlider", &SelectCountUI::OnSliderValueChanged};
    Engine::Field<Engine::InputField> CountInput{this, "CountInput", &SelectCountUI::OnInputFieldValueChanged};

private:
    void OnSliderValueChanged();
    void OnInputFieldValueChanged();
    int Count() const { return Truncate(CountSlider->Value()); }

    Engine::Callback<void(int)> _onConfirm;
};

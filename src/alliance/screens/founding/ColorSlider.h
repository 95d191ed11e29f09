#pragma once

#include "engine/ui/Slider.h"
#include "ui/binding/InvokeEvents.h"

/// Chooses the hue of a flag.
class ColorSlider : public Engine::Component {
public:
    /// Raised with the hue from 0 to 1.
    FloatInvokeEvent _onNormalizedValueChanged{this, "_onNormalizedValueChanged"};

    float Hue() const { return slider->NormalizedValue(); }
    /// As flags have it.
    int HueInHundredths() const;
    void SetHueInHundredths(int hue);

private:
    void OnValueChanged(float value);

    Engine::Field<Engine::Slider> slider{this, "slider", &ColorSlider::OnValueChanged};
};

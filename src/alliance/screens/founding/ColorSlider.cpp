#include "alliance/screens/founding/ColorSlider.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ColorSlider);

int ColorSlider::HueInHundredths() const {
    // The product may fall a little short of the whole number that the slider was set to.
    constexpr float RoundingError = 0.001f;
    return int(Hue() * 100 + RoundingError);
}

void ColorSlider::SetHueInHundredths(int hue) {
    HOTFIX(SetHueInHundredths, hue);
    slider->SetNormalizedValue(float(hue) / 100);
}

void ColorSlider::OnValueChanged(float value) {
    HOTFIX(OnValueChanged, value);
    _onNormalizedValueChanged.Raise(Hue());
}

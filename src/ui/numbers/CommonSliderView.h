#pragma once

#include "engine/ui/Slider.h"
#include "ui/binding/InvokeEvents.h"

/// A slider with a plus and a minus that tells data its value as a text.
class CommonSliderView : public Engine::Component {
public:
    Engine::Field<Engine::Slider> mainSlider{this, "mainSlider", &CommonSliderView::OnSliderChange};

    /// Whole numbers.
    void InitView(int min, int max, int defaultValue);
    /// Numbers with fractions.
    void InitView(float min, float max, float defaultValue);

    void OnSliderChange(float value);
    void OnPlusClick();
    void OnMinusClick();

private:
    void SetUp(float min, float max, float value, bool hasWholeNumbers);

    StringInvokeEvent nowNumberValue{this, "nowNumberValue"};
};

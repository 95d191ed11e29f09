/*
 * Sets up a slider and passes its value on as text. Plus and minus only move the slider by 1; the
 * text follows from OnSliderChange, the slider's handler.
 */
#include "ui/numbers/CommonSliderView.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(CommonSliderView);

void CommonSliderView::InitView(int min, int max, int defaultValue) {
    HOTFIX(InitView, min, max, defaultValue);
    SetUp(float(min), float(max), float(defaultValue), true);
}

void CommonSliderView::InitView(float min, float max, float defaultValue) {
    HOTFIX(InitView, min, max, defaultValue);
    SetUp(min, max, defaultValue, false);
}

void CommonSliderView::SetUp(float min, float max, float value, bool hasWholeNumbers) {
    HOTFIX(SetUp, min, max, value, hasWholeNumbers);
    mainSlider->SetWholeNumbers(hasWholeNumbers);
    // The range comes before the value, which would otherwise be held against the old range.
    mainSlider->SetMinValue(min);
    mainSlider->SetMaxValue(max);
    mainSlider->SetValue(value);
    // Called by hand so that data gets the text even if the slider already stood at this value.
    OnSliderChange(mainSlider->Value());
}

void CommonSliderView::OnSliderChange(float value) {
    HOTFIX(OnSliderChange, value);
    nowNumberValue.Raise(Core::Format("{0}", value));
}

void CommonSliderView::OnPlusClick() {
    HOTFIX(OnPlusClick);
    mainSlider->SetValue(mainSlider->Value() + 1);
}

void CommonSliderView::OnMinusClick() {
    HOTFIX(OnMinusClick);
    mainSlider->SetValue(mainSlider->Value() - 1);
}

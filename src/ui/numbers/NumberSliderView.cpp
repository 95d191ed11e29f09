/*
 * Keeps one whole amount in step with a slider, a text and a keypad. Clicks, drags and typed
 * numbers all end in SetCount, which clamps the amount, raises the events if asked to and redraws
 * through ShowAmount. The flag _isMovingSlider tells OnSliderChanged whether a slider change was
 * already dealt with by code or must still be handled.
 */
#include "ui/numbers/NumberSliderView.h"

#include <algorithm>
#include <limits>

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "ui/input/Truncate.h"

ENGINE_COMPONENT(NumberSliderView);

void NumberSliderView::InitView(int count, int minCount, std::int64_t maxCount, bool sliderLimit) {
    HOTFIX(InitView, count, minCount, maxCount, sliderLimit);
    _amount = count;
    _sliderLimit = sliderLimit;
    if (sliderLimit) _numberLimit = count;
    // Setting the ends can shift the slider's value, so its change handler has to stay quiet until
    // the new amount is shown.
    _isMovingSlider = true;
    NumberSlider->SetMinValue(float(minCount));
    NumberSlider->SetMaxValue(float(maxCount));
    ShowAmount();
    _isMovingSlider = false;
}

void NumberSliderView::UpdateMaxValue(std::int64_t max) {
    HOTFIX(UpdateMaxValue, max);
    NumberSlider->SetMaxValue(float(max));
    UpdateLimit();
}

void NumberSliderView::UpdateReminder(int remainder) {
    HOTFIX(UpdateReminder, remainder);
    _reminder = remainder;
    UpdateLimit();
}

void NumberSliderView::UpdateLimit() {
    HOTFIX(UpdateLimit);
    // The sum is taken in 64 bits so that it cannot overflow. With an amount of 3, a reminder of 4
    // and a slider maximum of 5 the limit is 5. The amount itself is not clamped before the next
    // SetCount.
    _numberLimit = std::min(std::int64_t(_amount) + _reminder, std::int64_t(NumberSlider->MaxValue()));
}

void NumberSliderView::SetCount(int count, bool sendEvent) {
    HOTFIX(SetCount, count, sendEvent);
    const std::int64_t most = std::int64_t(NumberSlider->MaxValue());
    // The upper end is applied last, so it wins if it lies below the minimum.
    _amount = int(std::min<std::int64_t>(std::max(count, Truncate(NumberSlider->MinValue())),
                                         _sliderLimit ? std::min(_numberLimit, most) : most));
    if (sendEvent) {
        OnNumberChanged(_amount);
        OnValueChanged.Raise(_amount);
    }
    // A slider that moves without an event tells of its change by itself.
    const bool wasMoving = std::exchange(_isMovingSlider, sendEvent);
    ShowAmount();
    _isMovingSlider = wasMoving;
}

void NumberSliderView::ShowAmount() {
    HOTFIX(ShowAmount);
    NumberSlider->SetValue(float(_amount));
    if (NumberText) NumberText->SetText(Core::Format("{0:#,0}", _amount));
}

void NumberSliderView::UpdateCount(std::int64_t count) {
    HOTFIX(UpdateCount, count);
    SetCount(int(std::min<std::int64_t>(count, std::numeric_limits<int>::max())), false);
}

void NumberSliderView::OnSliderChanged() {
    HOTFIX(OnSliderChanged);
    if (_isMovingSlider) return;
    // The slider holds large numbers only roughly.
    const float value = NumberSlider->Value();
    // A float turns 16777217 into 16777216, so a slider that still matches the rounded amount
    // keeps the exact one.
    SetCount(value == float(_amount) ? _amount : Truncate(value), true);
}

void NumberSliderView::OnClickPlus() {
    HOTFIX(OnClickPlus);
    if (_amount < std::numeric_limits<int>::max()) SetCount(_amount + 1, true);
}

void NumberSliderView::OnClickMinus() {
    HOTFIX(OnClickMinus);
    SetCount(_amount - 1, true);
}

void NumberSliderView::OnClickNumber() {
    HOTFIX(OnClickNumber);
    const std::int64_t most = _sliderLimit ? _numberLimit : std::int64_t(NumberSlider->MaxValue());
    UIKeyboard->Init(std::to_string(_amount), Truncate(NumberSlider->MinValue()), most,
                     {this, &NumberSliderView::UpdateCount});
}

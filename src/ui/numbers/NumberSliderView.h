#pragma once

#include <cstdint>

#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/input/UIKeyboard.h"

/// Chooses a whole number with a slider, a plus, a minus and a keypad. Its upper end may lie below that of the slider,
/// where several of these views share what there is to give out.
class NumberSliderView : public Engine::Component {
public:
    IntInvokeEvent OnValueChanged{this, "OnValueChanged"};
    /// Called before the event.
    Engine::Callback<void(int)> OnNumberChanged;

    /// With `sliderLimit` the count is also the upper end, until UpdateReminder raises it. Nobody is told of the count.
    void InitView(int count, int minCount, std::int64_t maxCount, bool sliderLimit);
    void UpdateMaxValue(std::int64_t max);
    /// How much may still be added to the present count.
    void UpdateReminder(int remainder);

    int Count() const { return _amount; }
    void SetCount(int count, bool sendEvent);
    /// Takes a number as the keypad gives it.
    void UpdateCount(std::int64_t count);

    void OnClickPlus();
    void OnClickMinus();
    void OnClickNumber();

protected:
    Engine::Field<Engine::Text> NumberText{this, "NumberText"};
    Engine::Field<Engine::Slider> NumberSlider{this, "NumberSlider", &NumberSliderView::OnSliderChanged};
    Engine::Field<::UIKeyboard> UIKeyboard{this, "UIKeyboard"};

private:
    void OnSliderChanged();
    void UpdateLimit();
    /// Puts slider and text in line with the amount.
    void ShowAmount();

    int _amount = 0;
    int _reminder = 0;
    std::int64_t _numberLimit = 0;
    bool _sliderLimit = false;
    bool _isMovingSlider = false;  ///< by code, which has told of the change or need not
};

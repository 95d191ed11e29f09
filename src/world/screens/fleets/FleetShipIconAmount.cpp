/*
 * Keeps the chosen number of ships for one stack and shows it on a slider, a text and, if one is
 * set, a FleetShipIcon. Slider moves and button taps all end in SetCount, which limits the number,
 * reports the difference and redraws. The owner calls UpdateSliderLimit to say how many more ships
 * are free.
 */
#include "world/screens/fleets/FleetShipIconAmount.h"

#include <algorithm>

#include "core/types/Format.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Slider.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/fleets/FleetShipIcon.h"

ENGINE_COMPONENT(FleetShipIconAmount);

void FleetShipIconAmount::Init(int count, int maxCount, int minValue) {
    HOTFIX(Init, count, maxCount, minValue);
    _amount = _sliderLimit = count;
    _minValue = minValue;
    _maxCount = maxCount;
    ShowAmount();
}

void FleetShipIconAmount::ShowAmount() {
    HOTFIX(ShowAmount);
    // The flag must cover all three setters, since changing a limit can move the value too;
    // without it OnSliderChanged would take these for the player's moves and send events.
    _isMovingSlider = true;
    ShipSlider->SetMinValue(float(_minValue));
    ShipSlider->SetMaxValue(float(_maxCount));
    ShipSlider->SetValue(float(_amount));
    _isMovingSlider = false;
    NumberText->SetText(Core::Format("{0:#,0}", _amount));
}

void FleetShipIconAmount::SetShipIcon(FleetShipIcon* icon) {
    HOTFIX(SetShipIcon, icon);
    _shipIcon = icon;
}

void FleetShipIconAmount::UpdateSliderLimit(int remainder) {
    HOTFIX(UpdateSliderLimit, remainder);
    // Added in 64 bits, as a very large remainder plus the amount could overflow an int. With 30
    // chosen, 20 free and a maximum of 40 the limit is 40.
    _sliderLimit = int(std::min<std::int64_t>(std::int64_t(remainder) + _amount, _maxCount));
}

void FleetShipIconAmount::SetCount(int count, bool sendEvent) {
    HOTFIX(SetCount, count, sendEvent);
    // The minimum wins over the other limits only for counts below it.
    count = count < _minValue ? _minValue : std::min({count, _sliderLimit, _maxCount});
    const int previous = std::exchange(_amount, count);
    // Sent after the amount is stored, so a listener that calls UpdateSliderLimit adds to the new
    // amount. With 30 chosen and a limit of 50, asking for 60 reports 20.
    if (sendEvent) OnValueChanged(count - previous);
    ShowAmount();
    if (_shipIcon) _shipIcon->UpdateCount(_amount);
}

void FleetShipIconAmount::UpdateCount(int count) {
    HOTFIX(UpdateCount, count);
    SetCount(count, false);
}

void FleetShipIconAmount::OnSliderChanged() {
    HOTFIX(OnSliderChanged);
    if (!_isMovingSlider) SetCount(Core::Truncate(ShipSlider->Value()), true);
}

void FleetShipIconAmount::OnClickPlus() {
    HOTFIX(OnClickPlus);
    SetCount(_amount + 1, true);
}

void FleetShipIconAmount::OnClickMinus() {
    HOTFIX(OnClickMinus);
    SetCount(_amount - 1, true);
}

void FleetShipIconAmount::OnClickNumber() {
    HOTFIX(OnClickNumber);
    OnNumberEvent();
}

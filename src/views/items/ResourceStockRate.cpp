/*
 * Ties a gauge, a text and an optional slider to one resource of the player. While enabled, it
 * listens to both the stock and its maximum; either change goes through Refresh, which stores the
 * pair, redraws and recomputes the slider's range. OnDisabled ends both subscriptions.
 */
#include "views/items/ResourceStockRate.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/ToInteger.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "player/system/PlayerSystem.h"
#include "player/system/ResourceStock.h"
#include "ui/input/InputSlider.h"

ENGINE_COMPONENT(ResourceStockRate);
ENGINE_OPERATION(ResourceStockRate, UpdateSliderMax);

void ResourceStockRate::OnEnabled() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const ResourceStock* const found = ResourceStock::Find(_target);
    const ResourceStock& resource = found ? *found : ResourceStock::All.back();
    const PlayerSystem::Amount& stock = (player->*resource.stock)();
    const PlayerSystem::Amount& most = (player->*resource.most)();

    using Change = CommonUtility::EventSystem::SubscribableFieldEvent<std::int64_t>;
    // Each listener gets just one new number and takes the other from the members, which the
    // Refresh at the end of this method fills first.
    _valueListener = stock.AddValueChangeListener([this](const Change& to) { Refresh(to.Value(), _maxValue); }, this);
    _maxListener = most.AddValueChangeListener([this](const Change& to) { Refresh(_value, to.Value()); }, this);
    _amount->SetColor(stock.Value() < most.Value() ? NormalColor : FullColor);
    Refresh(stock.Value(), most.Value());
}

void ResourceStockRate::OnDisabled() {
    // Each member is emptied before its listener is unregistered, so a second call finds nothing
    // to do.
    for (Listener* const listener : {&_valueListener, &_maxListener})
        if (*listener) std::exchange(*listener, nullptr)->Unregister();
}

void ResourceStockRate::Refresh(std::int64_t value, std::int64_t maxValue) {
    _value = value;
    _maxValue = maxValue;
    // A maximum of 0 shows an empty gauge instead of dividing by zero.
    _rate->SetFillAmount(maxValue > 0 ? float(value) / float(maxValue) : 0);
    _amount->SetText(ORVUtility::ConvertIntToStringWithCommas(value));
    UpdateSliderMax();
}

void ResourceStockRate::UpdateSliderMax() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!_inputSlider || !player) return;
    const auto value = float(_value), limit = float(player->MaxTransport().Value());
    const float arriving = 1 - player->TransportTaxRate().Value();
    // With the toggle on, the slider counts what arrives after tax, otherwise what is sent. Take a
    // stock of 1000, a limit of 300 and a tax of 0.5: on gives min(500, 300) = 300, off gives
    // min(1000, 300 / 0.5) = 600. A tax of 1 or more would make the division meaningless, so the
    // whole stock is the maximum then.
    const float most = _inclusiveTax && _inclusiveTax->IsOn() ? std::min(value * arriving, limit)
                       : arriving > 0                         ? std::min(value, limit / arriving)
                                                              : value;
    _inputSlider->maxValue(Core::RoundUp(most));
}

float ResourceStockRate::fillAmount() const {
    if (!_inputSlider || _inputSlider->maxValue() == 0) return 0;
    return float(_inputSlider->value()) / float(_inputSlider->maxValue());
}

void ResourceStockRate::fillAmount(float fraction) {
    // Halves go to the even number: a maximum of 5 and a fraction of 0.5 give 2.5, which becomes
    // 2.
    if (_inputSlider) _inputSlider->value(Core::RoundHalfToEven(float(_inputSlider->maxValue()) * fraction));
}

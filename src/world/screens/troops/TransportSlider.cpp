/*
 * Lets the player choose how much of one resource to send, within the stock he has and the room
 * left in a shared load. Each choice, by slider, button or keypad, goes through Set to the ration
 * group. The amount itself changes in SetAmount alone, which then redraws the slider, buttons and
 * text. Changes of stock, tax rate or remaining room come in through listeners and callbacks, and
 * refresh the parts that depend on them.
 */
#include "world/screens/troops/TransportSlider.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "ui/input/UIKeyboard.h"
#include "world/screens/troops/TransportRationGroup.h"

ENGINE_COMPONENT(TransportSlider);

void TransportSlider::OnCreated() {
    HOTFIX(OnCreated);
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        _listenerTaxRate = player->TransportTaxRate().AddValueChangeListener(&TransportSlider::OnTaxRateChanged, this);
    ReadTaxRate();
    // Subscribed before Register, so that a call back from the group already finds the stock that
    // UpdateMaxValue reads.
    _listenerResource = SubscribeProperty<std::int64_t>(_resourceKey.Get(), &TransportSlider::OnValueChanged);
    _rationGroup->Register(*this);
    UpdateTransportValue();
}

void TransportSlider::OnDestroyFromBase() {
    if (_listenerTaxRate) _listenerTaxRate->Unregister();
}

// What the player chooses.

void TransportSlider::Set(int amount) {
    HOTFIX(Set, amount);
    if (amount != _amount) _rationGroup->Set(*this, std::clamp(amount, 0, Limit()));
    ShowAmount();  // the handle may have been dragged further
}

void TransportSlider::AddValue(int value) {
    HOTFIX(AddValue, value);
    // Added in 64 bits, as a large step on a large amount could overflow an int before Set clamps
    // it.
    Set(Core::Saturate(std::int64_t(_amount) + value));
}

void TransportSlider::OnSliderChanged() {
    HOTFIX(OnSliderChanged);
    if (_isMovingSlider) return;
    const float value = slider->Value();
    // A float can't hold every int above 16,777,216, so the right end of the slider means the
    // exact _maxAmount, not the rounded value.
    if (value != float(_amount)) Set(value == slider->MaxValue() ? _maxAmount : Core::Truncate(value));
}

void TransportSlider::ShowKeyboard() {
    HOTFIX(ShowKeyboard);
    const float share = ShownShare();
    if (share <= 0) return;  // nothing would arrive
    const auto choose = [this](std::int64_t shown) {
        const float now = ShownShare();
        // Rounded up, so that the typed number is shown again: with a share of 0.75, 100 becomes
        // 134, shown as 100, while 133 would show 99. The share is read anew because the tax may
        // change while the keypad is open.
        if (now > 0) Set(Core::RoundUp(float(shown) / now));
    };
    _keyboard->Init(std::to_string(Core::RoundDown(float(_amount) * share)), 0, Core::Truncate(float(Limit()) * share),
                    {this, choose});
}

void TransportSlider::SetIncludeTax(bool includeTax) {
    HOTFIX(SetIncludeTax, includeTax);
    _includeTax = includeTax;
    UpdateTransportValue();
}

int TransportSlider::Limit() const {
    HOTFIX(Limit);
    // The slider's own amount counts as free to it: with 300 chosen, 200 left in the group and a
    // maximum of 400, the limit is 400.
    return int(std::min<std::int64_t>(std::int64_t(_amount) + _rationGroup->RemainValue(), _maxAmount));
}

// What the group and the player's stock allow.

void TransportSlider::SetAmount(int amount) {
    HOTFIX(SetAmount, amount);
    if (amount == _amount) return;
    _amount = amount;
    ShowAmount();
    RefreshView();
    UpdateTransportValue();
}

void TransportSlider::OnRationRemainChanged() {
    HOTFIX(OnRationRemainChanged);
    UpdateMaxValue();
    RefreshView();
}

void TransportSlider::OnValueChanged() {
    HOTFIX(OnValueChanged);
    UpdateMaxValue();
    if (_amount > _maxAmount) _rationGroup->Set(*this, _maxAmount);
    RefreshView();
}

void TransportSlider::UpdateMaxValue() {
    HOTFIX(UpdateMaxValue);
    const std::int64_t stock = _listenerResource ? _listenerResource->Value() : 0;
    _maxAmount = int(std::clamp<std::int64_t>(stock, 0, _rationGroup->MaxValue()));
    ShowAmount();
}

void TransportSlider::OnTaxRateChanged() {
    HOTFIX(OnTaxRateChanged);
    ReadTaxRate();
    UpdateTransportValue();
}

void TransportSlider::ReadTaxRate() {
    HOTFIX(ReadTaxRate);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Cut to four decimals, so 0.12345 counts as 0.1234.
    _taxRate = player ? std::floor(player->TransportTaxRate().Value() * 10000) * 0.0001f : 0;
}

// What is seen.

void TransportSlider::ShowAmount() {
    HOTFIX(ShowAmount);
    // The setters may report a change to OnSliderChanged, which must not take it for the player's
    // choice. Restoring the old flag keeps an outer call guarded too.
    const bool wasMoving = std::exchange(_isMovingSlider, true);
    slider->SetMaxValue(float(_maxAmount));
    slider->SetValue(float(_amount));
    _isMovingSlider = wasMoving;
}

void TransportSlider::RefreshView() {
    HOTFIX(RefreshView);
    _canAdd.Raise(_amount < _maxAmount && _rationGroup->RemainValue() > 0);
    _canSub.Raise(_amount > 0);
}

void TransportSlider::UpdateTransportValue() {
    HOTFIX(UpdateTransportValue);
    _onTransportValueChanged.Raise(
        ORVUtility::ConvertIntToStringWithCommas(Core::RoundDown(float(_amount) * ShownShare())));
}

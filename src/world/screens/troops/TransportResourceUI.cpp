/*
 * Runs a slider for how much of one resource to send and shows what arrives after the tax. A
 * slider change goes through OnNumber, which renews the result and then tells the caller. The
 * other way round, OnClickResult lets the player type the arriving amount, and OnResultChosen
 * converts it back into a slider count. The rate and the stock are kept as plain pointers, so both
 * must stay alive while this object uses them.
 */
#include "world/screens/troops/TransportResourceUI.h"

#include <algorithm>

#include "core/types/Format.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "world/fleets/TransportFormula.h"

ENGINE_COMPONENT(TransportResourceUI);

void TransportResourceUI::Init(int resource, int maxTransport, const TaxRate& rate, const Resource& stock,
                               Engine::Callback<void(std::int64_t)> onAmountChanged) {
    HOTFIX(Init, resource, maxTransport, rate, stock, onAmountChanged);
    // Ends the listening to the former rate and stock before their pointers are replaced.
    StopListening();
    _maxTransport = maxTransport;
    _rateValue = &rate;
    _resourceValue = &stock;
    _onAmountChanged = std::move(onAmountChanged);
    _rateListener = rate.AddValueChangeListener(&TransportResourceUI::ShowResult, this);
    _resourceListener = stock.AddValueChangeListener([this] { UpdateMaxValue(_resourceValue->Value()); }, this);
    OnNumberChanged = {this, &TransportResourceUI::OnNumber};
    // OnNumber and ShowResult use the rate and the callback unchecked, so these are set before the
    // slider gets its values.
    InitView(resource, 0, stock.Value(), true);
    ShowResult();
}

void TransportResourceUI::OnDestroyed() {
    HOTFIX(OnDestroyed);
    StopListening();
}

void TransportResourceUI::StopListening() {
    HOTFIX(StopListening);
    for (Listener* const listener : {&_rateListener, &_resourceListener})
        if (*listener) std::exchange(*listener, nullptr)->Unregister();
}

void TransportResourceUI::UpdateTransportReminder(int reminder) {
    HOTFIX(UpdateTransportReminder, reminder);
    // Just stored: it counts the next time the keyboard is opened.
    _supportReminder = reminder;
}

void TransportResourceUI::OnNumber(int number) {
    HOTFIX(OnNumber, number);
    ShowResult();
    _onAmountChanged(number);
}

void TransportResourceUI::ShowResult() {
    HOTFIX(ShowResult);
    _supportAmount = TransportFormula::ArrivalResourceSupplyCount(Count(), _rateValue->Value());
    ResultText->SetText(Core::Format("{0:#,0}", _supportAmount));
}

void TransportResourceUI::OnClickResult() {
    HOTFIX(OnClickResult);
    if (!_rateValue || _rateValue->Value() >= 1) return;  // nothing would arrive
    // What would arrive if the whole stock were sent.
    const std::int64_t most =
        TransportFormula::ArrivalResourceSupplyCount(_resourceValue->Value(), _rateValue->Value());
    // The lowest of three limits holds. With 200 arriving now, a reminder of 300, 450 from the
    // whole stock and a maximum of 1000, the player can enter up to 450.
    UIKeyboard->Init(std::to_string(_supportAmount), 0,
                     std::min({std::int64_t(_supportAmount) + _supportReminder, most, std::int64_t(_maxTransport)}),
                     {this, &TransportResourceUI::OnResultChosen});
}

void TransportResourceUI::OnResultChosen(std::int64_t arriving) {
    HOTFIX(OnResultChosen, arriving);
    // The rate is tested again, as it can change while the keyboard is open.
    if (_rateValue->Value() < 1)
        SetCount(TransportFormula::ResourceSupplyCount(Core::Saturate(arriving), _rateValue->Value()), true);
}

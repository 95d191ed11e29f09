#pragma once

#include "events/bus/EventListener.h"
#include "events/properties/SubscribableField.h"
#include "ui/numbers/NumberSliderView.h"

/// Chooses how much of one resource to send. The slider counts what leaves the port, the result what arrives.
class TransportResourceUI : public NumberSliderView {
public:
    using TaxRate = CommonUtility::EventSystem::SubscribableField<float>;
    using Resource = CommonUtility::EventSystem::SubscribableField<std::int64_t>;

    /// Both values are watched until the next call. The callback gets what leaves the port.
    void Init(int resource, int maxTransport, const TaxRate& rate, const Resource& stock,
              Engine::Callback<void(std::int64_t)> onAmountChanged);
    /// How much more may arrive, besides what is chosen here.
    void UpdateTransportReminder(int reminder);

    void OnClickResult();

    void OnDestroyed() override;

private:
    void OnNumber(int number);
    void ShowResult();
    void OnResultChosen(std::int64_t arriving);
    void StopListening();

    Engine::Field<Engine::Text> ResultText{this, "ResultText"};

    int _maxTransport = 0;
    int _supportAmount = 0;  ///< what arrives
    int _supportReminder = 0;
    const Resource* _resourceValue = nullptr;
    const TaxRate* _rateValue = nullptr;
    Engine::Callback<void(std::int64_t)> _onAmountChanged;
    using Listener = Utility::MemoryManagement::Counted<CommonUtility::EventSystem::EventListener>;
    Listener _rateListener, _resourceListener;
};

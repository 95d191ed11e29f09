#pragma once

#include <vector>

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

/// The player's VIP level, his way to the next one and his run of days. It follows them while it is enabled.
class PlayerVipInfoView : public BaseComponent {
public:
    using BooleanEvent = BoolInvokeEvent;
    using FloatEvent = FloatInvokeEvent;
    using StringEvent = StringInvokeEvent;

    void Refresh();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnVipChanged();
    void OnVipPointChanged();
    void OnVipContinuousDaysChanged();

    StringEvent _vipLevel{this, "_vipLevel"};
    StringEvent _vipPoint{this, "_vipPoint"};  ///< "120/500"
    FloatEvent _vipPointRate{this, "_vipPointRate"};
    StringEvent _continuousDay{this, "_continuousDay"};
    StringEvent _tomorrowPoint{this, "_tomorrowPoint"};
    BooleanEvent _hasNextLevel{this, "_hasNextLevel"};

    std::vector<Counted<EventListener>> _listeners;
};

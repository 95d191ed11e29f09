#pragma once

#include "ui/binding/InvokeEvents.h"
#include "ui/scroll/RationGroup.h"

/// Shares the ships that a fleet may have among its rows.
class FleetRationGroup : public RationGroup {
public:
    /// Gives each row its share by its order, and what is left of that to the first ones. When any ships are given out,
    /// it takes all back instead.
    void Distribute();

protected:
    void OnRationChanged() override;

private:
    Engine::Event<> _onFleetModified{this, "_onFleetModified"};
    StringInvokeEvent _fleetRate{this, "_fleetRate"};  ///< "120/200", in red until all are given out
};

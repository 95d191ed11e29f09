#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "world/screens/fleets/IFleetView.h"

class FleetShipIcon;

/// The ships of a fleet in a row.
class FleetView : public Engine::Component, public IFleetView {
public:
    /// Icons beyond the fleet's five slots stay as they are.
    void SetFleet(const Fleet& fleet) override;

private:
    Engine::FieldList<FleetShipIcon> _fleetShips{this, "_fleetShips"};
};

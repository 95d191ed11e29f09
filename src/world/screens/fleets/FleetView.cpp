/*
 * Fills a row of icons from the ship slots of a fleet, slot by slot, each with the largest stack
 * that fleet may have.
 */
#include "world/screens/fleets/FleetView.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "world/fleets/FleetSystem.h"
#include "world/screens/fleets/FleetShipIcon.h"

ENGINE_COMPONENT(FleetView);

void FleetView::SetFleet(const Fleet& fleet) {
    HOTFIX(SetFleet, fleet);
    auto* const fleets = GetSubsystem<FleetSystem>();
    const int maxFleetSize = fleets ? fleets->GetMaxFleetSize(fleet) : 0;
    // The shorter list sets the end, so spare slots or icons are skipped.
    for (std::size_t i = 0; i < std::min(_fleetShips.Size(), fleet.ShipList.size()); ++i) {
        const auto& [shipId, count] = fleet.ShipList[i];
        _fleetShips[i]->Init(shipId, count, maxFleetSize,
                             shipId == 0 ? FleetShipIcon::Type::Empty : FleetShipIcon::Type::Normal);
    }
}

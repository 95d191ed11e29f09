/*
 * Sums the sizes of a ship's fleets, 0 without any, and ranks the ship by its type.
 */
#include "world/scene/marches/WorldMapShipModel.h"

#include <numeric>

int WorldMapShipModel::TotalFleetSize() const {
    return std::accumulate(combatFleet.begin(), combatFleet.end(), 0,
                           [](int sum, const CombatFleetBind& fleet) { return sum + fleet.fleetSize; });
}

// Types other than these three share rank 0, below the carrier's 1.
int WorldMapShipModel::SortOrder() const {
    switch (ShipType) {
        case EShipType::EAircraftCarrier:
            return 1;
        case EShipType::EDestroyer:
            return 2;
        case EShipType::EBattleShip:
            return 3;
        default:
            return 0;
    }
}

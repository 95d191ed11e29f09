/*
 * Collects the figures by which ships are ranked. Capacity must stay declared before AllCapacity,
 * which is calculated from it.
 */
#include "ships/ShipSortInfo.h"

#include "tables/ships/ShipSettings.h"
#include "world/fleets/TravelFormula.h"

ShipSortInfo::ShipSortInfo(const TableManager::ShipSetting& shipSetting, int fleetCount, int shipCount,
                           float capacityAbility)
    : ShipID(shipSetting.ShipID),
      ShipLevel(shipSetting.Level),
      FleetCount(fleetCount),
      ShipCount(shipCount),
      Capacity(shipSetting.Capacity),
      AllCapacity(TravelFormula::ArmyCapacity(shipCount, Capacity, capacityAbility)) {}

void ShipSortInfo::CalculatePower(std::uint64_t shipPower, std::uint64_t partPower, std::uint64_t techPower) {
    // The 1 stands for the ship's own power: 10 with bonuses 2 and 3 for 4 ships gives 10 × 6 × 4
    // = 240.
    AllPower = shipPower * (partPower + techPower + 1) * std::uint64_t(ShipCount);
}

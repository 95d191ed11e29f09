#pragma once

#include <cstdint>

namespace TableManager {
class ShipSetting;
}

/// Ships of one id, to be ranked by what they carry or by their power.
class ShipSortInfo {
public:
    ShipSortInfo(const TableManager::ShipSetting& shipSetting, int fleetCount, int shipCount, float capacityAbility);

    int ShipID;
    int ShipLevel;
    int FleetCount;
    int ShipCount;
    std::uint64_t AllPower = 0;  ///< 0 until it is calculated
    int Capacity;                ///< of one ship
    float AllCapacity;

    void CalculatePower(std::uint64_t shipPower, std::uint64_t partPower, std::uint64_t techPower);
};

#pragma once

/// The figures of troops on the world map.
class TravelFormula {
public:
    /// What so many ships carry; the ability is a fraction on top.
    static float ArmyCapacity(int fleetSize, int shipCapacity, float ability) {
        return float(fleetSize) * float(shipCapacity) * (ability + 1);
    }
};

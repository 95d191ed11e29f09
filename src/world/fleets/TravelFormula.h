#pragma once

/// The speeds and loads of troops, for display: the server works out the real ones. An ability is a fraction on top.
/// At a speed of 1000 a tile takes a second.
class TravelFormula {
public:
    static float FormulaTravelSpeed(float shipSpeed, float ability);
    /// Against aliens.
    static float FormulaCruiseTravelSpeed(float shipSpeed, float ability);
    static float TransportSpeed(float ability);
    /// What so many ships carry.
    static float ArmyCapacity(int fleetSize, int shipCapacity, float ability);
    static int ShipCapacity(int shipCapacity, float ability);
};

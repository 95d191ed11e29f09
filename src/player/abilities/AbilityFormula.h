#pragma once

/// Capacities that follow from an ability of the player and the game's constants.
class AbilityFormula {
public:
    static int MaxProtectArmySize(int ability);
    /// At most 50.
    static int MaxDefenderFleetCount(int ability);
    static int MaxUnionArmyCount();
};

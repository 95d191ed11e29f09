#pragma once

/// Tells how much of a side's force is left.
class BattleFightForceCalculater {
public:
    explicit BattleFightForceCalculater(int maxForce) : MaxForce(maxForce) {}

    /// In percent; 0 for a side that had none.
    float GetPrecent(int force) const;

    int MaxForce;
};

#pragma once

#include "core/types/ToInteger.h"

struct TowerFormula {
    /// The attack of a tower at the gate. The bonuses are shares of its own value.
    static constexpr int GateAttack(int towerValue, float captainValue, float researchValue, float other) {
        return Core::Truncate((1 + captainValue + researchValue + other) * float(towerValue));
    }
};

#pragma once

#include "battle/units/ships/BaseShip.h"

namespace GameLogic {

/// A plain ship that follows no lure.
class Worker : public BaseShip {
public:
    bool IgnoreTargetGuide() const override { return true; }
};

}  // namespace GameLogic

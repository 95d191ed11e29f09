#pragma once

#include <string>

#include "ships/ShipManufactureType.h"

/// Why the shipyard does not work on a ship yet.
class ShipLockReason {
public:
    /// For all later questions; Produce at first.
    static void SetShipManufactureType(ShipManufactureType manufactureType);
    /// The first condition that is not met; empty when there is none, also for ships that cannot rise any more.
    static std::string GetReason(int shipId);
};

#pragma once

#include "tables/ships/ShipTypes.h"

/// A part that is or shall be equipped on all ships of a type.
struct EquipInfo {
    EShipType Type = EShipType::EAll;
    int SlotId = 0;    ///< the part's EPartType less 1
    int UniqueId = 0;  ///< of the part; 0 empties the slot
};

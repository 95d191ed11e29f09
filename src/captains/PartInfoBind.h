#pragma once

#include "tables/ships/ShipTypes.h"

/// A ship part of the player.
class PartInfoBind {
public:
    int Id = 0;  ///< of the part's row in the table
    EPartType Type = EPartType::eUnknown;
    int Level = 0;
    int Quality = 0;
};

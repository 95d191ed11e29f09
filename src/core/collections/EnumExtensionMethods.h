#pragma once

#include "battle/UnitType.h"
#include "tables/ships/ShipTypes.h"

namespace EnumExtensionMethods {

/// What a warship of the data tables is in the battle simulation. Throws std::invalid_argument for other ships.
GameLogic::UnitType ToUnitType(EShipType shipType);

}  // namespace EnumExtensionMethods

#pragma once

#include <cstdint>

#include "core/types/EnumNames.h"

namespace GridMap {

/// What is fixed on a cell of the map; 0 for nothing. A cell holds it in one byte.
NAMED_ENUM(GridType, Unwalkable = 1, CreatePoint, WorldWonder, UltraResource, StrategicBase_1, StrategicBase_2,
           StrategicBase_3, StrategicBase_2_Snow, StrategicBase_3_Snow, StrategicBase_2_Metal, StrategicBase_3_Metal,
           UltimateWeapon_1, UltimateWeapon_2, UltimateWeapon_3, UltimateWeapon_4);

}  // namespace GridMap

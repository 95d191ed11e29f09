#pragma once

#include "core/types/EnumNames.h"

namespace GameLogic {

/// What a unit of the battle simulation is.
NAMED_ENUM(UnitType, TargetableBuilding = 0, AttackableBuilding = 1, BattleBuilding = 2, Submarine = 3, Battleship = 4,
           Destroyer = 5, AircraftCarrier = 6, AirPlane = 7, Cannon = 8, Weapon = 9, MainTarget = 10, Worker = 11,
           WallUnit = 12, PeriodAliveUnit = 500, OnceUnit = 501, IntervalTriggerUnit = 502, AuraUnit = 503);

}  // namespace GameLogic

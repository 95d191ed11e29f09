#pragma once

#include "battle/BattleTypes.h"
#include "battle/Forward.h"

/// The groups of units that the module's rules tell apart.
namespace GameLogic {

/// All ships but workers.
constexpr bool IsWarship(UnitType type) {
    return type == UnitType::Submarine || type == UnitType::Battleship || type == UnitType::Destroyer ||
           type == UnitType::AircraftCarrier;
}

/// The buildings that can be shot at.
constexpr bool IsTargetBuilding(UnitType type) {
    return type == UnitType::TargetableBuilding || type == UnitType::BattleBuilding || type == UnitType::MainTarget ||
           type == UnitType::WallUnit;
}

}  // namespace GameLogic

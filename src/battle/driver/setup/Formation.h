#pragma once

#include <array>
#include <span>
#include <vector>

#include "battle/UnitType.h"

namespace GameLogic {

constexpr int ONE_SIDE_MAX_ROW = 5;

/// The kinds of ship in the order in which they are ranked and placed.
inline constexpr std::array<UnitType, 4> FormationOrder{UnitType::Battleship, UnitType::Destroyer,
                                                        UnitType::AircraftCarrier, UnitType::Submarine};

/// The kind of ship on each place of each row, the front row first.
using FormationRows = std::array<std::vector<UnitType>, ONE_SIDE_MAX_ROW>;

/// The rank of a kind of ship, from 1 on; 0 for one that takes no place in a formation.
int TypeToValue(UnitType type);

/// Lays out the ships of one side, given by their kinds, in rows of at most ten. Battleships, carriers and submarines
/// each begin a row of their own; destroyers fill the flanks. Other kinds are left out. The rows keep their memory.
/// Throws std::length_error for more ships than there are places.
void LayOutFormation(std::span<const UnitType> ships, FormationRows& rows);

}  // namespace GameLogic

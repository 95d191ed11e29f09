#pragma once

#include <array>

namespace TableManager {
class ShipSetting;
}

/// What details show of one ship: attack, range, defence, durability, speed and capacity. Range and speed are counted
/// in hundredths.
using ShipFigures = std::array<int, 6>;
ShipFigures FiguresOf(const TableManager::ShipSetting& ship);
/// What the other ship has more.
ShipFigures GainsOf(const TableManager::ShipSetting& ship, const TableManager::ShipSetting& better);

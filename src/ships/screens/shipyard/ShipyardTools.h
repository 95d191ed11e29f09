#pragma once

#include <array>
#include <string>

#include "tables/ships/ShipTypes.h"

namespace TableManager {
class ShipSetting;
}

/// What several screens ask about building ships.
class ShipyardTools {
public:
    static constexpr int MaxShipLevel = 5;

    ShipyardTools() = delete;

    /// The ship id of the highest level that the player can build. One behind a level that he cannot build does not
    /// count. When he can build none it is 0, or the first level's if that is the least to answer.
    static int GetMaxProducibleShipId(EShipType shipType, bool atLeastLv1);
    /// Opens the window of the research that building the ship takes; the last one counts.
    static void GotoResearch(int shipId);
    /// The scores of a ship as a RadarMap shows them, clockwise from the top.
    static std::array<float, 6> ChartScores(const TableManager::ShipSetting& ship);
    // Of conditions in the manufacture tables.
    static bool IsResearch(int conditionId);
    /// What the condition asks for. Empty for an unknown one.
    static std::string RequirementText(int conditionId);
};

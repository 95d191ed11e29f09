#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/formulas/ArmyBind.h"
#include "battle/formulas/BuildingBind.h"

/// The input of a battle, or of one of its later rounds, as the driver works with it.
struct BattleInfoResponse {
    using Army = Utility::MemoryManagement::Counted<ArmyBind>;

    std::vector<Army> attacker;
    Army defender;                     ///< may be null
    std::vector<Army> reinforce;       ///< stationed with the defender from the start
    std::vector<Army> runtimeInvolve;  ///< join the defender while the battle runs
    std::vector<Utility::MemoryManagement::Counted<BuildingBind>> allBuildings;
    int nRandomSeed = 0;
    std::int64_t n64BattleId = 0;
    std::string defenderName;
    int elapsedRounds = 0;
    int totalElapseTime = 0;  ///< the time limit in seconds; 0 leaves it as it is
    int repeatedCruise = 0;
};

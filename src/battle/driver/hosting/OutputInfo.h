#pragma once

#include <cstdint>
#include <string>
#include <vector>

// The state of a battle, from which its result is written.

struct OutputFleet {
    int serialIdx = 0;
    int fleetSize = 0;
    int originalFleetSize = 0;
    int shipId = 0;
};

/// The ships that one player has left on one side.
struct OutputArmy {
    std::vector<OutputFleet> Fleets;
    std::string playerName;
    std::uint64_t u64PlayerId = 0;
    int CampType = 0;  ///< the UnitInvolveType of its last fleet
};

struct OutputFortress {
    // Of the first tower.
    int NowHp = 0;
    std::string playerName;

    int ammoCount = 0;  ///< left to all of them
};

struct OutputInfo {
    std::vector<OutputArmy> allArmys;  ///< the attackers first
    OutputFortress defenderInfo;
    std::int64_t n64BattleId = 0;
    int elapsedRounds = 0;
    int totalElapseTime = 0;  ///< whole seconds, plus one
};

#pragma once

#include <cstdint>

#include "battle/CampType.h"

namespace GameLogic {

/// A player who takes part in a battle.
struct PlayerBattleInfo {
    std::uint64_t PlayerID = 0;
    CampType Camp = CampType::Attacker;
    int Force = 0;
};

}  // namespace GameLogic

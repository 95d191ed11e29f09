#pragma once

#include "protocol/messages/Battles.h"
#include "tools/standin/Player.h"

namespace Standin {

/// The player's captains before the login: their levels in the order of their ids, from 1 on.
inline void HireCrew(Player& player, const std::vector<int>& levels) {
    auto& captains = player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains;
    captains.clear();
    for (const int level : levels) {
        Wire::CaptainInfo& captain = *captains.emplace_back(std::make_shared<Wire::CaptainInfo>());
        captain.id = int(captains.size());
        captain.level = level;
        captain.quality = captain.rank = 1;
    }
}

}  // namespace Standin

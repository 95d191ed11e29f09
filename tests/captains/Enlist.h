#pragma once

#include "protocol/messages/Battles.h"
#include "tools/standin/Player.h"

namespace Standin {

/// Gives the player a captain on the server, before the client loads them.
inline Wire::CaptainInfo& Enlist(Player& player, int id, int quality = 1, int rank = 1, int level = 1, int exp = 0) {
    auto& crew = player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains;
    Wire::CaptainInfo& captain = *crew.emplace_back(std::make_shared<Wire::CaptainInfo>());
    captain.id = id;
    captain.quality = quality;
    captain.rank = rank;
    captain.level = level;
    captain.exp = exp;
    return captain;
}

}  // namespace Standin

/*
 * Shared helpers that build a reinforcement record and reach the second player on the server, who
 * is number 78 on every call.
 */
#pragma once

#include <memory>
#include <string>

#include "protocol/messages/Records.h"
#include "tools/standin/Server.h"

namespace Samples {

/// With so many ships in its largest stack.
inline std::shared_ptr<Wire::ReinforcementPacket> Reinforcement(const std::string& name, int ships, int captains) {
    constexpr int Submarine = 102, Destroyer = 201, Carrier = 303, Battleship = 405;
    const auto packet = std::make_shared<Wire::ReinforcementPacket>();
    packet->playerName = name;
    packet->army = std::make_shared<Wire::Army>();
    for (const int id : {Battleship, Destroyer, Submarine, Carrier, Destroyer + 3}) {
        const auto fleet = packet->army->fleets.emplace_back(std::make_shared<Wire::Fleet>());
        fleet->shipId = id;
        // The seventh is taken off before the stack is stored, so 9000 gives 7715, 6613, 5669,
        // 4860 and 4166. Below 7 the integer division yields 0 and the stacks stay equal.
        fleet->fleetSize = ships -= ships / 7;
    }
    for (int id = 1; id <= captains; ++id) {
        const auto captain = packet->army->captain.emplace_back(std::make_shared<Wire::CaptainInfo>());
        captain->id = id;
        captain->level = 12;
        captain->quality = id;
    }
    return packet;
}

/// Another player, who lives on the same map.
inline Standin::Player& NeighbourOf(Standin::Player& player) {
    return player.GetServer().PlayerOf(78);
}

}  // namespace Samples

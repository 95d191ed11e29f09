#pragma once

// What other families need of the player's ships.

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"

enum class EArmyState : std::int32_t;
enum class EErrorCode : std::int32_t;

namespace Standin {

class Player;

/// Counts by ship id.
using Ships = std::map<int, std::int64_t>;

/// A count below 1 is answered alone, so that no other entry makes up for it before it is checked.
Ships SumUp(const std::vector<std::shared_ptr<Wire::ShipInfo>>& list);
std::int64_t CountOf(const Ships& ships);
std::int64_t PowerOf(const Ships& ships);
Ships ShipsIn(Player& player, EArmyState state);

/// Whether there are any, and all of them are in this state.
EErrorCode CheckShips(Player& player, EArmyState state, const Ships& ships);
/// From eDead they are new, and there they are gone. Tells the client.
void MoveShips(Player& player, const Ships& ships, EArmyState from, EArmyState to);

}  // namespace Standin

#pragma once

// What a player's Information Centre sees coming.

#include <cstdint>

namespace Standin {

class Player;
class Server;

/// Sends him his whole list, if it has changed.
void Warn(Player& player);
/// The same for the owner of a capital, the gatherers on a field or the alliance of a building.
void WarnThoseAt(Server& server, std::uint64_t objectId);

}  // namespace Standin

#pragma once

// What other families need of the player's captains.

#include <cstdint>

enum class EErrorCode : std::int32_t;

namespace Standin {

class Player;

/// As far as his rank allows. Tells the client.
EErrorCode GainCaptainExp(Player& player, int captainId, std::int64_t exp);

}  // namespace Standin

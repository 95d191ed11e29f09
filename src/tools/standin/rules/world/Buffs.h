#pragma once

// The buffs of a capital. Each is a job, and ends when that is reported due.

#include <cstdint>

enum class CapitalBuffType;

namespace Standin {

class Player;

bool HasBuff(Player& player, CapitalBuffType type);
/// A row of the table CapitalBuff. It takes the place of those that it clashes with. Tells the client.
void StartBuff(Player& player, int buffId, std::int64_t seconds);
/// For one who moves against another player: his shield falls, and no new one rises for a while.
void StartFury(Player& player);

}  // namespace Standin

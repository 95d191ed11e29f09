#pragma once

// What other families need of the store and of the activities.

#include <cstdint>

namespace Standin {

class Player;
enum class Deed;

/// As far as there is room. Tells the client.
void FillPiggyBank(Player& player, int gold);

/// Gives the points that the running activities have for it. Call it before the deed is counted: a daily quest counts
/// from where it stood when its activity began.
void ScoreInActivities(Player& player, Deed deed, std::int64_t times);

}  // namespace Standin

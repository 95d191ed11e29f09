#pragma once

// What building and research have in common: a row of the table Manufacture says what the work takes.

#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"

namespace Standin {

struct Work {
    Goods materials;
    std::int64_t seconds = 0;  ///< with the player's bonus
};

/// No work for a row that the table lacks.
Work WorkOf(Player& player, int manufactureId, int bonusAttribute);
/// Takes the price of having it done at once, or nothing. It is free of gold only within the player's free time.
[[nodiscard]] EErrorCode PayAtOnce(Player& player, const Work& work, bool isVipFree);

}  // namespace Standin

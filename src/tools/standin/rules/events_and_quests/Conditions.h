#pragma once

// The server's own judgement of the conditions in the tables. Types that the content does not use never hold.

#include <cstdint>

enum class EConditionType : int;

namespace Standin {

class Player;

struct ConditionProgress {
    int count = 0;  ///< stops at the goal
    int goal = 0;

    bool IsMet() const { return count >= goal; }
};

bool MeetsCondition(Player& player, int type, int value1, int value2);
/// Of all conditions in a group of the table Condition together. A group that the table lacks is met.
ConditionProgress ProgressInGroup(Player& player, int groupId);

/// How often he has ever done what the group's first condition counts, for quests that count from their start.
std::int64_t DeedsInGroup(Player& player, int groupId);
/// Of such a quest, which began at so many deeds.
ConditionProgress ProgressSince(Player& player, int groupId, std::int64_t deedsBefore);

/// For the types that count what he has done rather than what he has; `what` is their first value.
void CountDeed(Player& player, EConditionType type, int what = 0, std::int64_t times = 1);

}  // namespace Standin

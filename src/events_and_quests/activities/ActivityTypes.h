#pragma once

#include "core/types/EnumNames.h"

/// The phase of an activity as the client shows it. An announced one is checked once its page was opened.
NAMED_ENUM(ActivityStatus, PromotionUncheck = 0, Preparing = 1, InProgress = 2, Finaliztion = 3, PromotionCheck = 4,
           Unavailable = 5);

/// The kind of a row in the list of activities.
NAMED_ENUM(ActivityItemType, News = 0, Periodic = 1, SevenDays = 2, Routine = 3, Wonder = 4);

/// Finish means reached and not collected.
NAMED_ENUM(CofferState, Unfinish = 0, Finish = 1, Awarded = 2);
NAMED_ENUM(TreasureBoxState, UnFinish = 0, Finish = 1, Received = 2);

/// The bit of a reward among those that an activity marks as collected.
enum class RewardRecivedBitOffset { Reward_0, Reward_1, Reward_2, Reward_3, Reward_4, RankReward = 10 };

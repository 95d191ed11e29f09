#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"

class StorageItemBind;

/// What a row of the reward table holds, for lists and flying icons. Empty, with an error in the log, for an unknown
/// one.
std::vector<std::shared_ptr<StorageItemBind>> RewardItems(int rewardId);
/// The same as messages have it.
std::vector<std::shared_ptr<Wire::ItemInfo>> RewardRecords(int rewardId);

/// The same item so many times, for a swarm of icons. Empty for an unknown one.
std::vector<std::shared_ptr<StorageItemBind>> SwarmOf(int itemId, int count);

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/types/EnumNames.h"
#include "engine/object/Data.h"

class StorageItemBind;

/// What is in the box of the reward window: a row of the reward table or a list of items.
struct AnimatedRewardInfo : Engine::Data {
    NESTED_NAMED_ENUM(RewardSourceType, RewardID = 0, ItemInfos = 1);

    explicit AnimatedRewardInfo(int reward) : SourceType(RewardSourceType::RewardID), rewardId(reward) {}
    explicit AnimatedRewardInfo(std::vector<std::shared_ptr<StorageItemBind>> items)
        : SourceType(RewardSourceType::ItemInfos), rewards(std::move(items)) {}

    RewardSourceType SourceType;
    int rewardId = 0;
    std::vector<std::shared_ptr<StorageItemBind>> rewards;
    // Keys of the texts below the box while it is closed and once it is open. An empty one asks for a tap to go on.
    std::string closeMessage;
    std::string openMessage;
};

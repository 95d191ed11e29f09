#pragma once

#include <memory>
#include <vector>

#include "events_and_quests/activities/ActivityTypes.h"
#include "protocol/messages/Forward.h"

class ActivityInfoBind;
class StorageItemBind;

/// One chest of an activity: for a level of its score, or for the player's rank. It reads the activity's record anew
/// each time, and belongs to its bind.
class CofferInfo {
public:
    CofferInfo(const ActivityInfoBind& bind, RewardRecivedBitOffset offset) : infoBind(bind), bitOffset(offset) {}

    const ActivityInfoBind& infoBind;
    const RewardRecivedBitOffset bitOffset;  ///< of a level's chest also the index of its reward

    int activityId() const;
    /// By the server's score, without predicted growth. Nothing waits once the activity has closed.
    CofferState State() const;
    /// Fills the list anew. It stays empty when the activity has no reward for this chest.
    void GetRewards(std::vector<std::shared_ptr<StorageItemBind>>& list) const;

private:
    bool IsForRank() const { return bitOffset == RewardRecivedBitOffset::RankReward; }
    // Null when there is none, or none for the player yet.
    const Wire::ClientLevelReward* LevelReward() const;
    const Wire::ClientRankReward* RankReward() const;
};

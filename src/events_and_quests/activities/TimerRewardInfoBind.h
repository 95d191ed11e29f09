#pragma once

#include <cstdint>
#include <memory>

#include "core/types/DateTime.h"
#include "protocol/messages/Forward.h"

class ItemInfoBind;

/// The next reward for time spent in the game. Its countdown is worked out anew whenever the clock shows another second
/// than last time.
class TimerRewardInfoBind {
public:
    explicit TimerRewardInfoBind(const Wire::TimerRewardInfo& info);

    const bool HasReward;
    /// Null without a reward, and for an item that the tables lack.
    std::shared_ptr<ItemInfoBind> ItemInfo;
    Core::DateTime AvailableTime;  ///< on the server's clock
    bool IsDirty = true;           ///< the latest Update has changed the countdown

    // These update first.
    bool IsGettable();
    std::int64_t GetRemainingSeconds();
    /// Keeps its last value once the reward is there.
    Core::TimeSpan GetRemainingTimeSpan();
    void Update();

private:
    int _lastUpdateTime = 0;  ///< the second on the clock
    bool _isGettable = false;
    std::int64_t _remainingSec = 0;
    Core::TimeSpan _remainingTime;
};

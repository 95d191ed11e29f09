#pragma once

#include <cstdint>

/// The monthly sign-in: one reward for each day on which the player signs.
class SignInRewardInfo {
public:
    /// From either of the server's answers about it.
    template <class Response>
    explicit SignInRewardInfo(const Response& response) requires requires {
        response.totalDays;
    }
    { Update(response); }

    int Days = 0;  ///< signed in this cycle
    int TotalDays = 0;
    std::int64_t RewardTime = 0;  ///< of the latest sign-in, as in messages; 0 for none
    int RewardId = 0;             ///< the chest whose entries are the days' rewards

    template <class Response>
    void Update(const Response& response) {
        Days = response.days;
        TotalDays = response.totalDays;
        RewardTime = response.rewardTimeOffset;
        RewardId = response.rewardId;
    }

    /// On the server's today, or on a later day of its month.
    bool IsSigned() const;
};

#pragma once

#include <cstdint>
#include <string>

#include "protocol/messages/Store.h"

/// A player in the ranking of an activity.
struct ActivityRankItemInfo {
    using BoardEntry = Wire::MSG_GS2CL_ACTIVITY_LOAD_RANK_RESPONSE::RankInfo;

    std::uint64_t PlayerId = 0;
    std::string PlayerName;
    std::string GuildName;  ///< the short one; empty without an alliance
    int Score = 0;
    int Rank = 0;  ///< from 1; 0 for none

    /// A member of the player's alliance, still without a rank. False for one who has left.
    bool Set(const Wire::MemberScore& member);
    void Set(const BoardEntry& entry, int rank);
    void SetSelf(int rank, int score);
};

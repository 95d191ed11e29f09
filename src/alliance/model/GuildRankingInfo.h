#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "core/types/EnumNames.h"
#include "protocol/messages/Forward.h"

class GuildSystem;

NAMED_ENUM(eGuildRankingType, Daily = 0, Weekly = 1, Total = 2);

/// The members by what they have contributed. Of equal ones the larger position id comes first.
class GuildRankingInfo {
public:
    struct MemberRankPair {
        std::uint64_t PlayerId = 0;
        int Position = 0;  ///< the id that his position had when he was listed
        int Value = 0;
    };

    explicit GuildRankingInfo(const GuildSystem& guildSystem) : _guildSystem(guildSystem) {}

    // The next resets, as times in messages.
    int DailyUpdateTimeOffset = 0, WeeklyUpdateTimeOffset = 0;
    /// By what the server has reported, so not always the length of the lists.
    int Count() const { return _count; }
    void SetCount(int count) { _count = count; }
    const std::vector<MemberRankPair>& GetSortedList(eGuildRankingType type) const;

    /// Replaces all. Players who are no members are logged and left out.
    void GetDonateList(const Wire::MSG_GS2CL_GUILD_DONATE_LIST_RESPONSE& response);
    void UpdateDonate(const Wire::MSG_GS2CL_GUILD_DONATE_UPDATE_NOTIFY& notify);
    /// At the end of the lists, unless he is in them.
    void AddMember(std::uint64_t playerId, int positionId);
    void RemoveMember(std::uint64_t playerId);

private:
    void UpdateOneRankType(eGuildRankingType type, const Wire::GuildDonateUpdate& update);
    void SortAll();
    void Sort(eGuildRankingType type);
    /// Whether the one comes before the other.
    static bool SortByValue(const MemberRankPair& one, const MemberRankPair& other);

    int _count = 0;
    const GuildSystem& _guildSystem;
    std::array<std::vector<MemberRankPair>, 3> _sortedRanking;  ///< by eGuildRankingType
};

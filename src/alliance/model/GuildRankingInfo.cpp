/*
 * Keeps the daily, weekly and total contribution rankings as three lists indexed by
 * eGuildRankingType. GetDonateList builds them from a response and takes each position from the
 * guild's member list, so the members must be loaded before it runs. UpdateDonate then adds gains
 * to the entries, and the lists are sorted again after each such change. The position is a copy
 * and does not follow later promotions.
 */
#include "alliance/model/GuildRankingInfo.h"

#include <climits>

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

namespace {

// The values double as indexes into _sortedRanking, so a further type needs an entry here and a
// larger array there.
constexpr std::array RankingTypes{eGuildRankingType::Daily, eGuildRankingType::Weekly, eGuildRankingType::Total};

}  // namespace

const std::vector<GuildRankingInfo::MemberRankPair>& GuildRankingInfo::GetSortedList(eGuildRankingType type) const {
    HOTFIX(GetSortedList, type);
    // A type outside 0 to 2 throws std::out_of_range.
    return _sortedRanking.at(std::size_t(type));
}

void GuildRankingInfo::GetDonateList(const Wire::MSG_GS2CL_GUILD_DONATE_LIST_RESPONSE& response) {
    HOTFIX(GetDonateList, response);
    DailyUpdateTimeOffset = response.dailyUpdateTime;
    WeeklyUpdateTimeOffset = response.weeklyUpdateTime;
    // The old lists go before the guild is looked up, so without a guild they end up empty while
    // the count still shows the size of the response.
    _sortedRanking = {};
    _count = int(response.guildDonate.size());
    const DetailGuildInfo* const guild = _guildSystem.GuildInfo();
    if (!guild) return Debug::Log("GuildInfo is null");

    // The names bind in index order, so they must match the enum: Daily 0, Weekly 1, Total 2.
    auto& [daily, weekly, total] = _sortedRanking;
    for (const auto& donate : response.guildDonate) {
        const auto member = guild->MembersInfo().GetMemberInfo(donate->playerId);
        if (!member) {
            Debug::LogFormat("Error member Id: {0}", donate->playerId.Value());
            continue;
        }
        daily.push_back({donate->playerId, member->positionId, donate->daily});
        weekly.push_back({donate->playerId, member->positionId, donate->weekly});
        total.push_back({donate->playerId, member->positionId, donate->history});
    }
    SortAll();
}

void GuildRankingInfo::UpdateDonate(const Wire::MSG_GS2CL_GUILD_DONATE_UPDATE_NOTIFY& notify) {
    HOTFIX(UpdateDonate, notify);
    for (const auto& update : notify.guildDonateUpdate)
        for (const eGuildRankingType type : RankingTypes) UpdateOneRankType(type, *update);
    SortAll();
}

// One gain counts equally for all three periods, as UpdateDonate calls this once for each type.
// Players who are not in the list are passed over. The sum is formed in 64 bits and held to the
// range of int, so 2147483600 plus 100 becomes 2147483647 and does not wrap to a negative value.
void GuildRankingInfo::UpdateOneRankType(eGuildRankingType type, const Wire::GuildDonateUpdate& update) {
    HOTFIX(UpdateOneRankType, type, update);
    auto& list = _sortedRanking.at(std::size_t(type));
    const auto entry = std::ranges::find(list, update.playerId.Value(), &MemberRankPair::PlayerId);
    if (entry != list.end())
        entry->Value = int(std::clamp<std::int64_t>(std::int64_t(entry->Value) + update.gain, INT_MIN, INT_MAX));
}

void GuildRankingInfo::AddMember(std::uint64_t playerId, int positionId) {
    HOTFIX(AddMember, playerId, positionId);
    // Looking in one list is enough, because players enter all three lists together and leave them
    // together.
    if (std::ranges::count(_sortedRanking.front(), playerId, &MemberRankPair::PlayerId) > 0) return;
    for (auto& list : _sortedRanking) list.push_back({playerId, positionId, 0});
    ++_count;
}

void GuildRankingInfo::RemoveMember(std::uint64_t playerId) {
    HOTFIX(RemoveMember, playerId);
    for (auto& list : _sortedRanking)
        if (const auto entry = std::ranges::find(list, playerId, &MemberRankPair::PlayerId); entry != list.end())
            list.erase(entry);
    --_count;
    SortAll();
}

void GuildRankingInfo::SortAll() {
    HOTFIX(SortAll);
    for (const eGuildRankingType type : RankingTypes) Sort(type);
}

void GuildRankingInfo::Sort(eGuildRankingType type) {
    HOTFIX(Sort, type);
    std::ranges::stable_sort(_sortedRanking.at(std::size_t(type)), &SortByValue);
}

// Values 500, 500 and 300 with positions 3, 5 and 9 are ordered as 500 with 5, 500 with 3, then
// 300 with 9. Two equal pairs give false both ways, as sorting requires, and the stable sort then
// keeps their order.
bool GuildRankingInfo::SortByValue(const MemberRankPair& one, const MemberRankPair& other) {
    HOTFIX_STATIC(GuildRankingInfo, SortByValue, one, other);
    return one.Value != other.Value ? one.Value > other.Value : one.Position > other.Position;
}

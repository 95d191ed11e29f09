/*
 * Turns the members of an alliance into one flat list of rows, where the heading of an unfolded
 * level is followed by its members. ClassifyItemData comes first: it keeps a copy of the member
 * info, groups the members by level and counts them by position. SortItemList then builds the rows
 * from these groups and can be repeated for other unfolded levels without classifying again.
 */
#include "alliance/screens/members/ItemListProducer.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

void ItemListProducer::ClassifyItemData(const GuildMemberInfo& memberInfo) {
    HOTFIX(ClassifyItemData, memberInfo);
    Clear();
    _memberInfo.emplace(memberInfo);
    for (const auto& member : _memberInfo->MemberList) {
        _memberList[_memberInfo->GuildAuthority.GetLevel(member->positionId)].push_back(member);
        ++_positionIdToCount[member->positionId];
    }
}

// The position with more members comes first, then the lower position id, then the lower player
// id. With 4 members in position 8 and 2 in position 3, those of 8 lead; at equal counts those of
// 3 would. at() throws for a position that ClassifyItemData has not counted.
bool ItemListProducer::ComesBefore(const Wire::GuildMemberData& one, const Wire::GuildMemberData& other) const {
    if (one.positionId == other.positionId) return one.u64PlayerId < other.u64PlayerId;
    const int count = _positionIdToCount.at(one.positionId), otherCount = _positionIdToCount.at(other.positionId);
    return count != otherCount ? count > otherCount : one.positionId < other.positionId;
}

void ItemListProducer::SortItemList(const std::set<int>& expandedLevels, MemberItemData::OpenListType openType) {
    HOTFIX(SortItemList, expandedLevels, openType);
    constexpr int LeaderLevel = 5;
    _itemList.clear();
    for (int level = LeaderLevel; level > 0; --level) {
        auto& members = _memberList[level];
        std::ranges::sort(members, [this](const auto& one, const auto& other) { return ComesBefore(*one, *other); });
        // An empty level keeps its heading with a count of 0, but is not marked as shown even when
        // expandedLevels names it.
        const bool isShown = !members.empty() && expandedLevels.contains(level);
        _itemList.push_back({.Level = level, .MemberCount = int(members.size()), .IsShow = isShown});
        if (!isShown) continue;
        for (const auto& member : members)
            _itemList.push_back({.ItemType = GuildMemberItemType::Member,
                                 .MemberInfo = member,
                                 .AuthorityInfo = _memberInfo->GuildAuthority.GetAuthorityInfo(member->positionId),
                                 .IsInGuild = IsInGuild,
                                 .OpenType = openType});
    }
}

void ItemListProducer::DeleteMember(std::uint64_t playerId) {
    HOTFIX(DeleteMember, playerId);
    for (auto& [level, members] : _memberList) {
        const auto found =
            std::ranges::find_if(members, [playerId](const auto& member) { return member->u64PlayerId == playerId; });
        if (found == members.end()) continue;
        members.erase(found);
        return;
    }
}

void ItemListProducer::Clear() {
    HOTFIX(Clear);
    _itemList.clear();
    _memberList.clear();
    _positionIdToCount.clear();
    _memberInfo.reset();
}

#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "alliance/GuildInitData.h"
#include "alliance/model/GuildMemberInfo.h"

enum class GuildMemberItemType { GuildLevel = 0, Member = 1 };

/// A row of a list of members.
struct MemberItemData {
    using OpenListType = GuildMemberUIInitData::OpenListType;

    GuildMemberItemType ItemType = GuildMemberItemType::GuildLevel;

    // The heading of a level.
    int Level = 0;
    int MemberCount = 0;
    bool IsShow = false;  ///< its members follow

    // A member.
    GuildMemberInfo::Member MemberInfo = nullptr;
    GuildAuthority::Position AuthorityInfo = nullptr;
    bool IsInGuild = false;  ///< in the player's own alliance
    OpenListType OpenType = OpenListType::GuildManage;
};

/// Makes the rows for the members of an alliance: by the levels of their positions, from the leader down.
class ItemListProducer {
public:
    bool IsInGuild = false;  ///< they are of the player's own alliance

    void ClassifyItemData(const GuildMemberInfo& memberInfo);
    /// The members of the other levels stay folded away.
    void SortItemList(const std::set<int>& expandedLevels, MemberItemData::OpenListType openType);
    /// From the next sorting on.
    void DeleteMember(std::uint64_t playerId);
    void Clear();

    const std::vector<MemberItemData>& Items() const { return _itemList; }

private:
    bool ComesBefore(const Wire::GuildMemberData& one, const Wire::GuildMemberData& other) const;

    std::vector<MemberItemData> _itemList;
    std::map<int, std::vector<GuildMemberInfo::Member>> _memberList;  ///< by level
    std::map<int, int> _positionIdToCount;
    std::optional<GuildMemberInfo> _memberInfo;
};

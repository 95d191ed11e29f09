#pragma once

#include <string>

#include "alliance/model/GuildAuthority.h"

/// The members and the positions of an alliance. Updates write into the members' records, which others may share.
class GuildMemberInfo {
public:
    using Member = std::shared_ptr<Wire::GuildMemberData>;

    std::vector<Member> MemberList;  ///< as they came
    ::GuildAuthority GuildAuthority;

    // Null for one who is no member.
    Member GetMemberInfo(std::uint64_t playerId) const;
    Member GetMemberInfo(const std::string& playerName) const;
    /// By his city on the map.
    Member GetMemberInfoByAreaObjID(std::uint64_t areaObjectId) const;
    /// Also null when his position is unknown.
    ::GuildAuthority::Position GetAuthorityInfo(std::uint64_t playerId) const;

    bool IsExist(std::uint64_t playerId) const;
    /// Of his position; 0 without one.
    int GetLevel(std::uint64_t playerId) const;
    bool IsLeader(std::uint64_t playerId) const;
    int GetCountByPositionId(int positionId) const;

    /// Replaces the members. Positions are only added or replaced.
    void Load(const Wire::MSG_GS2CL_GUILD_GET_MEMBER_RESPONSE& response);
    /// One who is listed already keeps his place.
    void AddMember(Member member);
    void RemoveMemberInfo(std::uint64_t playerId);
    // What the record lacks stays as it is, and nobody is added.
    void UpdateMemberInfo(const Wire::GuildMemberData& changes);
    void UpdateMemberInfo(const Wire::GuildVariationMemberData& changes);

private:
    static constexpr int _maxPotisionLevel = 5;
};

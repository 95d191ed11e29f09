#pragma once

#include "alliance/model/GuilRelation.h"
#include "alliance/model/GuildInfo.h"
#include "alliance/model/GuildMemberInfo.h"
#include "alliance/model/MemberGroup.h"

namespace Subsystems {
class ISystemManager;
}

/// An alliance as its members see it. Members, applications and relations are empty until their own answers come, and
/// stay so for an alliance that was only looked up.
class DetailGuildInfo : public GuildInfo {
public:
    int GuildPoint = 0;
    int GuildDiagram = 0;  ///< plans of buildings

    GuildMemberInfo& MembersInfo() { return _memberInfo; }
    const GuildMemberInfo& MembersInfo() const { return _memberInfo; }
    MemberGroup& ApplicationList() { return _applicationList; }
    const MemberGroup& ApplicationList() const { return _applicationList; }
    GuilRelation& GuildRelation() { return _guildRelation; }
    const GuilRelation& GuildRelation() const { return _guildRelation; }

    // What the record lacks stays as it is.
    using GuildInfo::Load;
    void Load(const Wire::GuildData& data);
    void Load(const Wire::MSG_GS2CL_GUILD_VARIATION_DATA_RESPONSE& response);

    /// Whether the member's position has all of these rights; a leader has no others. Warns of an unknown member or
    /// position.
    bool CheckAuthority(std::uint64_t playerId, EGuildAuthority authrity) const;
    /// The position of the player of this manager, or else of the process-wide one. May be null.
    GuildAuthority::Position GetSelfAuthority(const Subsystems::ISystemManager* manager = nullptr) const;
    /// Null for a neutral one.
    GuilRelation::Relation GetRelation(int guildId) const;

private:
    GuildMemberInfo _memberInfo;
    MemberGroup _applicationList;
    GuilRelation _guildRelation;
};

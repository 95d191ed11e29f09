/*
 * Keeps the alliance's member records in one list and answers questions about them by linear
 * search. Lookups by player id, name or map object share one template that compares a chosen wire
 * field, and questions of rank go on from the found record's positionId to GuildAuthority. Load
 * fills both, while updates write into the shared records, so whoever holds a Member sees the new
 * values. The searches dereference each entry unchecked: AddMember keeps nulls out, and code that
 * fills the public list itself must do the same.
 */
#include "alliance/model/GuildMemberInfo.h"

#include "engine/script/Hotfix.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/Alliance.h"

namespace {

// The list type is deduced, so a const list yields an iterator for reading and a mutable one a
// place that can be overwritten or erased. The first match wins, which matters for names and map
// objects, since AddMember keeps only the player id unique.
template <class List, class Field, class Value>
auto FindMember(List& members, Field Wire::GuildMemberData::*field, const Value& value) {
    return std::ranges::find_if(members, [&](const auto& member) { return (*member).*field == value; });
}

template <class Field, class Value>
GuildMemberInfo::Member MemberWith(const GuildMemberInfo& info, Field Wire::GuildMemberData::*field,
                                   const Value& value) {
    const auto found = FindMember(info.MemberList, field, value);
    return found == info.MemberList.end() ? nullptr : *found;
}

}  // namespace

GuildMemberInfo::Member GuildMemberInfo::GetMemberInfo(std::uint64_t playerId) const {
    HOTFIX(GetMemberInfo, playerId);
    return MemberWith(*this, &Wire::GuildMemberData::u64PlayerId, playerId);
}

GuildMemberInfo::Member GuildMemberInfo::GetMemberInfo(const std::string& playerName) const {
    HOTFIX(GetMemberInfo, playerName);
    return MemberWith(*this, &Wire::GuildMemberData::playerName, playerName);
}

GuildMemberInfo::Member GuildMemberInfo::GetMemberInfoByAreaObjID(std::uint64_t areaObjectId) const {
    HOTFIX(GetMemberInfoByAreaObjID, areaObjectId);
    return MemberWith(*this, &Wire::GuildMemberData::areaObjectId, areaObjectId);
}

GuildAuthority::Position GuildMemberInfo::GetAuthorityInfo(std::uint64_t playerId) const {
    HOTFIX(GetAuthorityInfo, playerId);
    const Member member = GetMemberInfo(playerId);
    return member ? GuildAuthority.GetAuthorityInfo(member->positionId) : nullptr;
}

bool GuildMemberInfo::IsExist(std::uint64_t playerId) const {
    HOTFIX(IsExist, playerId);
    return GetMemberInfo(playerId) != nullptr;
}

// The level is looked up through the position at each call and not stored with the member, so a
// changed positionId takes effect at once.
int GuildMemberInfo::GetLevel(std::uint64_t playerId) const {
    HOTFIX(GetLevel, playerId);
    const Member member = GetMemberInfo(playerId);
    return member ? GuildAuthority.GetLevel(member->positionId) : 0;
}

bool GuildMemberInfo::IsLeader(std::uint64_t playerId) const {
    HOTFIX(IsLeader, playerId);
    // A player who is not listed has level 0, which cannot equal 5, so strangers are never taken
    // for leaders.
    return GetLevel(playerId) == _maxPotisionLevel;
}

int GuildMemberInfo::GetCountByPositionId(int positionId) const {
    HOTFIX(GetCountByPositionId, positionId);
    return int(
        std::ranges::count_if(MemberList, [=](const Member& member) { return member->positionId == positionId; }));
}

void GuildMemberInfo::Load(const Wire::MSG_GS2CL_GUILD_GET_MEMBER_RESPONSE& response) {
    HOTFIX(Load, response);
    MemberList.clear();
    // Going through AddMember drops null records and lets a later duplicate replace the earlier
    // one: ids 7, 9, 7 leave two entries, with the second record of 7 in first place.
    for (const Member& member : response.guildMemberData) AddMember(member);
    for (const auto& position : response.guildPosition) GuildAuthority.Load(*position);
}

void GuildMemberInfo::AddMember(Member member) {
    HOTFIX(AddMember, member);
    if (!member) return;
    // The id is read here, before the record is moved away below. The target is then either a
    // fresh slot at the end or the place of the old record. A replaced record lives on with those
    // who still hold it, but later updates no longer reach it.
    const auto listed = FindMember(MemberList, &Wire::GuildMemberData::u64PlayerId, member->u64PlayerId.Value());
    (listed == MemberList.end() ? MemberList.emplace_back() : *listed) = std::move(member);
}

void GuildMemberInfo::RemoveMemberInfo(std::uint64_t playerId) {
    HOTFIX(RemoveMemberInfo, playerId);
    const auto listed = FindMember(MemberList, &Wire::GuildMemberData::u64PlayerId, playerId);
    if (listed != MemberList.end()) MemberList.erase(listed);
}

void GuildMemberInfo::UpdateMemberInfo(const Wire::GuildMemberData& changes) {
    HOTFIX(UpdateMemberInfo, changes);
    const Member member = GetMemberInfo(changes.u64PlayerId);
    // A change can arrive for somebody who is not listed; it is dropped, because a partial record
    // is not enough to make a member from.
    if (!member) return;
    TakeIfPresent(member->garrisonArmySize, changes.garrisonArmySize);
    TakeIfPresent(member->iconId, changes.iconId);
    TakeIfPresent(member->isOnline, changes.isOnline);
    TakeIfPresent(member->level, changes.level);
    TakeIfPresent(member->maxGarrisonArmySize, changes.maxGarrisonArmySize);
    TakeIfPresent(member->nKilledShip, changes.nKilledShip);
    TakeIfPresent(member->nKingdomId, changes.nKingdomId);
    TakeIfPresent(member->offlineTimeOffset, changes.offlineTimeOffset);
    TakeIfPresent(member->playerName, changes.playerName);
    TakeIfPresent(member->playerPhoto, changes.playerPhoto);
    TakeIfPresent(member->positionId, changes.positionId);
    TakeIfPresent(member->positionX, changes.positionX);
    TakeIfPresent(member->positionY, changes.positionY);
    TakeIfPresent(member->power, changes.power);
}

void GuildMemberInfo::UpdateMemberInfo(const Wire::GuildVariationMemberData& changes) {
    HOTFIX(UpdateMemberInfo, changes);
    const Member member = GetMemberInfo(changes.u64PlayerId);
    if (!member) return;
    TakeIfPresent(member->nKilledShip, changes.nKilledShip);
    TakeIfPresent(member->power, changes.power);
}

// Members, their positions, and the relations between alliances.

#include "protocol/messages/Session.h"
#include "tables/growth/GuildSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin::AllianceAffairs {

namespace {

using enum EGuildAuthority;

// Members.

EErrorCode TellMembers(Player& player, const Wire::MSG_CL2GS_GUILD_GET_MEMBER_REQUEST& request, Roster& response) {
    const auto end = EndIn(response.nGetDataResult);
    response.packGuildId = request.packGuildId;
    const Alliance* const alliance = FindAlliance(player.GetServer(), request.packGuildId);
    if (!alliance) return end(EGuildResultGetData::eGRG_GuildNotExist);
    NotifyMemberChanged(player);
    Rules::CopyInto(response, alliance->Kept<Roster>());
    for (const auto& record : response.guildMemberData) {
        Player& member = *player.GetServer().FindPlayer(record->u64PlayerId);
        record->power = ProfileOf(member).TotalPower;
        record->nKilledShip = KillsOf(member);
    }
    return end(EGuildResultGetData::eGRG_Success);
}

EErrorCode TellFigures(Player& player, const Wire::MSG_CL2GS_GUILD_VARIATION_DATA_REQUEST&,
                       Wire::MSG_GS2CL_GUILD_VARIATION_DATA_RESPONSE& response) {
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return EErrorCode::eEC_Guild_NotJoinGuild;
    for (Player* const member : alliance->Members()) {
        Wire::GuildVariationMemberData& figures = AddTo(response.member);
        figures.u64PlayerId = member->Id();
        response.totalPower += figures.power = ProfileOf(*member).TotalPower;
        response.totalKilled += figures.nKilledShip = KillsOf(*member);
    }
    return EErrorCode::eEC_Success;
}

/// Nobody has a say over a member of his own level or above.
EGuildResultSetMember CheckSayOver(Player& player, EGuildAuthority right, std::uint64_t memberId) {
    using enum EGuildResultSetMember;
    Player* const member = player.GetServer().FindPlayer(memberId);
    if (!AllianceOf(player)) return eGRSM_NotJoinGuild;
    if (!HasRight(player, right)) return eGRSM_NoAuthority;
    if (!member || !InSameAlliance(player, *member)) return eGRSM_MemberNotExist;
    return PositionOf(*member)->level < PositionOf(player)->level ? eGRSM_Success : eGRSM_PositionLevelNotEnough;
}

EErrorCode Expel(Player& player, const Wire::MSG_CL2GS_GUILD_KICK_MEMBER_REQUEST& request,
                 Wire::MSG_GS2CL_GUILD_KICK_MEMBER_RESPONSE& response) {
    const auto end = EndIn(response.nSetMemberResult);
    response.u64PlayerId = request.u64PlayerId;
    const auto result = CheckSayOver(player, eGA_KickMember, request.u64PlayerId);
    if (result != EGuildResultSetMember::eGRSM_Success) return end(result);
    Player& member = *player.GetServer().FindPlayer(request.u64PlayerId);
    Dismiss(*AllianceOf(player), member);
    Wire::MSG_GS2CL_GUILD_KICK_NOTIFY notice;
    notice.packGuildId = AllianceIdOf(player);
    notice.kickerName = ProfileOf(player).Name;
    member.NotifyOnceLoaded<Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE>(notice);
    return end(result);
}

EErrorCode Appoint(Player& player, const Wire::MSG_CL2GS_GUILD_CHANGE_MEMBER_POSITION_REQUEST& request,
                   Wire::MSG_GS2CL_GUILD_CHANGE_MEMBER_POSITION_RESPONSE& response) {
    const auto end = EndIn(response.nSetMemberResult);
    response.u64PlayerId = request.u64PlayerId;
    response.positionId = request.positionId;
    const auto result = CheckSayOver(player, eGA_PromoteDemote, request.u64PlayerId);
    if (result != EGuildResultSetMember::eGRSM_Success) return end(result);
    Alliance& alliance = *AllianceOf(player);
    const auto position = FindPosition(alliance, request.positionId);
    if (!position || position->level >= PositionOf(player)->level)
        return end(EGuildResultSetMember::eGRSM_PositionLevelNotEnough);
    MoveToPosition(alliance, *player.GetServer().FindPlayer(request.u64PlayerId), request.positionId);
    return end(result);
}

/// The two change places.
EErrorCode Abdicate(Player& player, const Wire::MSG_CL2GS_GUILD_ABDICATE_REQUEST& request,
                    Wire::MSG_GS2CL_GUILD_ABDICATE_RESPONSE& response) {
    const auto end = EndIn(response.nSetMemberResult);
    response.u64PlayerId = request.u64PlayerId;
    const auto result = CheckSayOver(player, eGA_SetLeader, request.u64PlayerId);
    if (result != EGuildResultSetMember::eGRSM_Success) return end(result);
    Alliance& alliance = *AllianceOf(player);
    Player& heir = *player.GetServer().FindPlayer(request.u64PlayerId);
    const int leading = PositionOf(player)->positionId;
    MoveToPosition(alliance, player, PositionOf(heir)->positionId);
    MoveToPosition(alliance, heir, leading);
    AddNews(alliance, "GuildNews_NewLeader", {ProfileOf(heir).Name});
    return end(result);
}

// Positions. Each level keeps at least one, and the leader's is the only one of its level.

EGuildResultPosition CheckMayEdit(Player& player, int level) {
    using enum EGuildResultPosition;
    if (!AllianceOf(player)) return eGRP_NotJoinGuild;
    if (level == LeaderLevel) return eGRP_LeaderPosition;
    if (level < 1 || level > LeaderLevel) return eGRP_LevelInvalid;
    return HasRight(player, eGA_ChangeAuthrity) && level < PositionOf(player)->level ? eGRP_Success : eGRP_NoAuthority;
}

/// The position, if he may edit it.
std::shared_ptr<Wire::GuildPosition> FindEditable(Player& player, int positionId,
                                                  Protocol::Field<std::int32_t>& result) {
    const Alliance* const alliance = AllianceOf(player);
    const auto position = alliance ? FindPosition(*alliance, positionId) : nullptr;
    result = alliance && !position ? EGuildResultPosition::eGRP_PositionNotExist
                                   : CheckMayEdit(player, position ? position->level.Value() : 0);
    return result == EGuildResultPosition::eGRP_Success ? position : nullptr;
}

/// Null when it is the only one of its level.
std::shared_ptr<Wire::GuildPosition> PeerOf(const Alliance& alliance, const Wire::GuildPosition& position) {
    for (const auto& other : alliance.Kept<Roster>().guildPosition)
        if (other.get() != &position && other->level == position.level) return other;
    return nullptr;
}

/// Without the rights that the table bars for its level.
void Shape(Wire::GuildPosition& position, int level, int iconId, std::uint32_t rights) {
    for (const auto& right : TableManager::AuthoritySettings::GetAll())
        if (level <= right.DisableLevel) rights &= ~(1u << (right.ID - 1));
    position.level = level;
    position.iconId = iconId;
    position.flag = rights;
}

EErrorCode AddPosition(Player& player, const Wire::MSG_CL2GS_GUILD_ADD_POSITION_REQUEST& request,
                       Wire::MSG_GS2CL_GUILD_ADD_POSITION_RESPONSE& response) {
    constexpr std::size_t MostPositions = 10;
    const auto end = EndIn(response.nPositionResult);
    const auto result = CheckMayEdit(player, request.level);
    if (result != EGuildResultPosition::eGRP_Success) return end(result);
    const Alliance& alliance = *AllianceOf(player);
    auto& positions = alliance.Kept<Roster>().guildPosition;
    if (positions.size() >= MostPositions) return EErrorCode::eEC_Guild_AddPositionFail;
    Shape(AddTo(positions), request.level, request.iconId, request.flag);
    positions.back()->positionId = alliance.Store().NewId();
    Wire::MSG_GS2CL_GUILD_ADD_POSITION_NOTIFY notice;
    notice.guildPosition = response.guildPosition = positions.back();
    alliance.NotifyOnceLoaded<Roster>(notice, &player);
    return end(result);
}

EErrorCode EditPosition(Player& player, const Wire::MSG_CL2GS_GUILD_UPDATE_POSITION_REQUEST& request,
                        Wire::MSG_GS2CL_GUILD_UPDATE_POSITION_RESPONSE& response) {
    const auto end = EndIn(response.nPositionResult);
    const auto& wanted = response.guildPosition = request.guildPosition;
    if (!wanted) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    const auto position = FindEditable(player, wanted->positionId, response.nPositionResult);
    if (!position) return EErrorCode::eEC_Success;
    const auto result = CheckMayEdit(player, wanted->level);
    if (result != EGuildResultPosition::eGRP_Success) return end(result);
    const Alliance& alliance = *AllianceOf(player);
    if (wanted->level != position->level && !PeerOf(alliance, *position))
        return end(EGuildResultPosition::eGRP_AtLeastOne);
    Shape(*position, wanted->level, wanted->iconId, wanted->flag);
    Wire::MSG_GS2CL_GUILD_UPDATE_POSITION_NOTIFY notice;
    notice.guildPosition = response.guildPosition = position;
    alliance.NotifyOnceLoaded<Roster>(notice, &player);
    return end(result);
}

/// Those who held it get another one of its level.
EErrorCode DeletePosition(Player& player, const Wire::MSG_CL2GS_GUILD_DELETE_POSITION_REQUEST& request,
                          Wire::MSG_GS2CL_GUILD_DELETE_POSITION_RESPONSE& response) {
    response.positionId = request.positionId;
    const auto position = FindEditable(player, request.positionId, response.nPositionResult);
    if (!position) return EErrorCode::eEC_Success;
    Alliance& alliance = *AllianceOf(player);
    const auto peer = PeerOf(alliance, *position);
    if (!peer) return EndIn(response.nPositionResult)(EGuildResultPosition::eGRP_AtLeastOne);
    for (Player* const member : alliance.Members())
        if (PositionOf(*member) == position.get()) MoveToPosition(alliance, *member, peer->positionId);
    std::erase(alliance.Kept<Roster>().guildPosition, position);
    Wire::MSG_GS2CL_GUILD_DELETE_POSITION_NOTIFY notice;
    notice.positionId = request.positionId;
    alliance.NotifyOnceLoaded<Roster>(notice, &player);
    return EErrorCode::eEC_Success;
}

// Relations. Friends and enemies are one side's choice; allies are so on both sides.

struct Stance {
    EGuildRelation type = EGuildRelation::eNeutral;
    bool asks = false, isAsked = false;  ///< to become allies
};

Stance StanceOf(const Alliance& alliance, const Alliance& other) {
    const auto kept = FindRelation(alliance, other.Id());
    return kept ? Stance{kept->relationType.As<EGuildRelation>(), kept->inviting, kept->beInvited} : Stance();
}

std::shared_ptr<Wire::GuildRelation> Show(const Alliance& alliance, const Alliance& other) {
    const auto kept = FindRelation(alliance, other.Id());
    const auto relation = kept ? std::make_shared<Wire::GuildRelation>(*kept) : std::make_shared<Wire::GuildRelation>();
    Introduce(*SummaryOf(other, alliance.Leader()), *relation);
    return relation;
}

void TakeStance(const Alliance& alliance, const Alliance& other, Stance stance) {
    auto& relations = alliance.Kept<Relations>().guildRelation;
    std::erase(relations, FindRelation(alliance, other.Id()));
    Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_NOTIFY notice;
    if (stance.type != EGuildRelation::eNeutral || stance.asks || stance.isAsked) {
        Wire::GuildRelation& relation = AddTo(relations);
        relation.packGuildId = other.Id();
        relation.relationType = stance.type;
        relation.inviting = stance.asks;
        relation.beInvited = stance.isAsked;
    }
    notice.guildRelation = Show(alliance, other);
    alliance.NotifyOnceLoaded<Relations>(notice);
}

/// Opens or closes the one's request to the other.
void SetAsking(const Alliance& asker, const Alliance& other, bool asks) {
    Stance own = StanceOf(asker, other), theirs = StanceOf(other, asker);
    own.asks = theirs.isAsked = asks;
    TakeStance(asker, other, own);
    TakeStance(other, asker, theirs);
}

bool HasRoomFor(const Alliance& alliance, EGuildRelation type) {
    const auto count = std::ranges::count_if(alliance.Kept<Relations>().guildRelation,
                                             [type](const auto& relation) { return relation->relationType == type; });
    return type == EGuildRelation::eNeutral ||
           count < (type == EGuildRelation::eAlliance ? Constants().MaxGuildLeague
                                                      : Constants().MaxGuildFriendlyAndHostility);
}

/// What all requests about a relation check, in the words of any kind of result.
template <class Result>
struct PartyFaults {
    Result none, noAlliance, noRight, noOther, same;

    Result In(Player& player, const Alliance* other) const {
        if (!AllianceOf(player)) return noAlliance;
        if (!HasRight(player, eGA_EditGuildRelation)) return noRight;
        return !other ? noOther : other == AllianceOf(player) ? same : none;
    }
};

EErrorCode TellRelations(Player& player, const Wire::MSG_CL2GS_GUILD_GET_RELATION_REQUEST&, Relations& response) {
    const auto end = EndIn(response.nGetRelationResult);
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return end(EGuildResultGetRelation::eGRGR_NotJoinGuild);
    for (const auto& relation : alliance->Kept<Relations>().guildRelation)
        response.guildRelation.push_back(Show(*alliance, *FindAlliance(player.GetServer(), relation->packGuildId)));
    return end(EGuildResultGetRelation::eGRGR_Success);
}

EGuildResultRelation Relate(const Alliance& own, const Alliance& other, EGuildRelation type) {
    using enum EGuildResultRelation;
    Stance stance = StanceOf(own, other);
    if (type < EGuildRelation::eNeutral || type > EGuildRelation::eAlliance) return eGRR_Unknown;
    if (type != stance.type && !HasRoomFor(own, type)) return eGRR_RelationFull;
    if (type == EGuildRelation::eAlliance) {
        if (stance.type == type) return eGRR_AlreadyAlliance;
        if (stance.asks) return eGRR_AlreadyInvited;
        if (!HasRoomFor(other, type)) return eGRR_TargetAllianceFull;
        SetAsking(own, other, true);
        return eGRR_Success;
    }
    if (std::exchange(stance.type, type) == EGuildRelation::eAlliance) TakeStance(other, own, {});
    TakeStance(own, other, stance);
    return eGRR_Success;
}

EErrorCode ChangeRelation(Player& player, const Wire::MSG_CL2GS_GUILD_UPDATE_RELATION_REQUEST& request,
                          Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_RESPONSE& response) {
    using enum EGuildResultRelation;
    const auto end = EndIn(response.nRelationResult);
    const Alliance *const own = AllianceOf(player), *const other =
                                                        FindAlliance(player.GetServer(), request.targetPackGuildId);
    constexpr PartyFaults<EGuildResultRelation> faults{eGRR_Success, eGRR_NotJoinGuild, eGRR_NoAuthority,
                                                       eGRR_GuildNotExist, eGRR_SameGuild};
    if (const auto fault = faults.In(player, other); fault != faults.none) return end(fault);
    const auto result = Relate(*own, *other, request.relationType.As<EGuildRelation>());
    response.guildRelation = Show(*own, *other);
    return end(result);
}

EErrorCode WithdrawRequest(Player& player, const Wire::MSG_CL2GS_GUILD_CANCEL_ALLIANCE_REQUEST& request,
                           Wire::MSG_GS2CL_GUILD_CANCEL_ALLIANCE_RESPONSE& response) {
    using enum EGuildResultCancelAlliance;
    const auto end = EndIn(response.nCancelResult);
    const Alliance *const own = AllianceOf(player), *const other =
                                                        FindAlliance(player.GetServer(), request.targetPackGuildId);
    constexpr PartyFaults<EGuildResultCancelAlliance> faults{eGRCA_Success, eGRCA_NotJoinGuild, eGRCA_NoAuthority,
                                                             eGRCA_GuildNotExist, eGRCA_SameGuild};
    if (const auto fault = faults.In(player, other); fault != faults.none) return end(fault);
    SetAsking(*own, *other, false);
    response.guildRelation = Show(*own, *other);
    return end(eGRCA_Success);
}

EGuildResultReplyAlliance Reply(const Alliance& own, const Alliance& other, bool isAccepted) {
    using enum EGuildResultReplyAlliance;
    if (!StanceOf(own, other).isAsked) return eGRRA_NotExist;
    if (!isAccepted) {
        SetAsking(other, own, false);
        return eGRRA_Success;
    }
    if (!HasRoomFor(own, EGuildRelation::eAlliance)) return eGRRA_AllianceFull;
    if (!HasRoomFor(other, EGuildRelation::eAlliance)) return eGRRA_TargetAllianceFull;
    TakeStance(own, other, {EGuildRelation::eAlliance});
    TakeStance(other, own, {EGuildRelation::eAlliance});
    return eGRRA_Success;
}

EErrorCode AnswerRequest(Player& player, const Wire::MSG_CL2GS_GUILD_REPLY_ALLIANCE_REQUEST& request,
                         Wire::MSG_GS2CL_GUILD_REPLY_ALLIANCE_RESPONSE& response) {
    using enum EGuildResultReplyAlliance;
    const auto end = EndIn(response.nReplyResult);
    response.isAccepted = request.isAccepted;
    const Alliance *const own = AllianceOf(player), *const other =
                                                        FindAlliance(player.GetServer(), request.targetPackGuildId);
    constexpr PartyFaults<EGuildResultReplyAlliance> faults{eGRRA_Success, eGRRA_NotJoinGuild, eGRRA_NoAuthority,
                                                            eGRRA_GuildNotExist, eGRRA_SameGuild};
    if (const auto fault = faults.In(player, other); fault != faults.none) return end(fault);
    const auto result = Reply(*own, *other, request.isAccepted);
    response.guildRelation = Show(*own, *other);
    return end(result);
}

void EndRelations(Alliance& ending) {
    Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_NOTIFY notice;
    notice.guildRelation = std::make_shared<Wire::GuildRelation>();
    notice.guildRelation->packGuildId = ending.Id();
    for (const Alliance* const other : AllAlliances(ending.GetServer()))
        if (std::erase(other->Kept<Relations>().guildRelation, FindRelation(*other, ending.Id())) > 0)
            other->NotifyOnceLoaded<Relations>(notice);
}

}  // namespace

}  // namespace Standin::AllianceAffairs

namespace Standin {

SERVER_RULES(AllianceMember) {
    using namespace AllianceAffairs;
    rules.eachSecond.push_back([](Server& server) {
        for (auto& [id, player] : server.Players()) NotifyMemberChanged(player);
    });
    rules.alliances.ending.push_back(&EndRelations);
    rules.On(&TellMembers);
    rules.On(&TellFigures);
    rules.On(&Expel);
    rules.On(&Appoint);
    rules.On(&Abdicate);
    rules.On(&AddPosition);
    rules.On(&EditPosition);
    rules.On(&DeletePosition);
    rules.On(&TellRelations);
    rules.On(&ChangeRelation);
    rules.On(&WithdrawRequest);
    rules.On(&AnswerRequest);
}

}  // namespace Standin

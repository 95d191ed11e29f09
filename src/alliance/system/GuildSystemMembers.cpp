// Members, their positions, and the relations to other alliances.

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/GuildEvents.h"
#include "events/catalogue/GuildRelationEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"

namespace {

using PositionChange = AuthorityModifyNotifyEvent::AuthorityEventType;

// Lets an answer or notification without a position still be reported: the event then carries id
// 0.
int PositionIdOf(const std::shared_ptr<Wire::GuildPosition>& position) {
    return position ? position->positionId.Value() : 0;
}

}  // namespace

// Members.

std::shared_ptr<Protocol::Object> GuildSystem::MemberRequest(int guildId) {
    // Only builds the message and touches no state, hence static; how it is sent is up to the
    // caller.
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_GET_MEMBER_REQUEST>();
    request->packGuildId = guildId;
    return request;
}

void GuildSystem::RequestGuildMember(int guildId) {
    HOTFIX(RequestGuildMember, guildId);
    Inquire(MemberRequest(guildId));
}

void GuildSystem::OnRecvGuildMemberResponse(const Wire::MSG_GS2CL_GUILD_GET_MEMBER_RESPONSE& response) {
    HOTFIX(OnRecvGuildMemberResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The answer names its alliance, and the player's record takes only the members of his own.
    // With GuildId 7, an answer for 9 fills just the event, while one for 7 fills both. The event
    // has a member list of its own, so looking at another alliance leaves the player's members
    // alone.
    if (_guildInfo && _guildInfo->GuildId == response.packGuildId) _guildInfo->MembersInfo().Load(response);
    const auto event =
        GuildMemberListEvent::Allocate(response.nGetDataResult.As<EGuildResultGetData>(), response.packGuildId);
    event->MemberInfo->Load(response);
    usedEventSystem().SendEvent(event);
}

void GuildSystem::RequestGuildMemberVariation() {
    HOTFIX(RequestGuildMemberVariation);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_GUILD_VARIATION_DATA_REQUEST>());
}

void GuildSystem::OnRecvGuildVariationResponse(const Wire::MSG_GS2CL_GUILD_VARIATION_DATA_RESPONSE& response) {
    HOTFIX(OnRecvGuildVariationResponse, response);
    // The changes belong to members already held, so without an alliance there is nothing to
    // update and, unlike in the member notifications below, no event.
    if (response.nResult != EErrorCode::eEC_Success || !_guildInfo) return;
    _guildInfo->Load(response);
    usedEventSystem().SendEvent(MemberDataModifyEvent::Allocate());
}

void GuildSystem::OnRecvAddMemberNofity(const Wire::MSG_GS2CL_GUILD_ADD_MEMBER_NOTIFY& notify) {
    HOTFIX(OnRecvAddMemberNofity, notify);
    // A notification without a member changes nothing, but listeners are still told to refresh.
    if (const auto& member = notify.guildMemberData) {
        if (_guildInfo) _guildInfo->MembersInfo().AddMember(member);
        // Stands outside the test for the record because the ranking is held apart from it and
        // outlasts the membership.
        RankingInfo.AddMember(member->u64PlayerId, member->positionId);
    }
    usedEventSystem().SendEvent(MemberDataModifyEvent::Allocate());
}

void GuildSystem::OnRecvReduceMemberNotify(const Wire::MSG_GS2CL_GUILD_DELETE_MEMBER_NOTIFY& notify) {
    HOTFIX(OnRecvReduceMemberNotify, notify);
    // Both places must forget the player: the member list, if there is one, and the ranking.
    // Leaving out either would set the two at odds.
    if (_guildInfo) _guildInfo->MembersInfo().RemoveMemberInfo(notify.u64PlayerId);
    RankingInfo.RemoveMember(notify.u64PlayerId);
    usedEventSystem().SendEvent(MemberDataModifyEvent::Allocate());
}

void GuildSystem::OnRecvMemberInfoModifyNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_MEMBER_NOTIFY& notify) {
    HOTFIX(OnRecvMemberInfoModifyNotify, notify);
    // Applied before the event, which carries the same records, so that a listener may use either
    // these or the member list.
    if (_guildInfo)
        for (const auto& changes : notify.guildMemberData) _guildInfo->MembersInfo().UpdateMemberInfo(*changes);
    usedEventSystem().SendEvent(MemberDataModifyEvent::Allocate(notify.guildMemberData));
}

void GuildSystem::RequestChangeMemberPosition(std::uint64_t playerId, int positionId) {
    HOTFIX(RequestChangeMemberPosition, playerId, positionId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_CHANGE_MEMBER_POSITION_REQUEST>();
    request->u64PlayerId = playerId;
    request->positionId = positionId;
    SendAndShowLoadingMask(request);
}

// Tells the asker how it went and does not touch the member list; a member's data change through
// OnRecvMemberInfoModifyNotify or a reload. Listeners should take the new position from the event,
// as the list may not have it yet.
void GuildSystem::OnRecvModifyMemberPositionResponse(
    const Wire::MSG_GS2CL_GUILD_CHANGE_MEMBER_POSITION_RESPONSE& response) {
    HOTFIX(OnRecvModifyMemberPositionResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    usedEventSystem().SendEvent(ModifyMemberPositionEvent::Allocate(
        response.nSetMemberResult.As<EGuildResultSetMember>(), response.u64PlayerId, response.positionId));
}

void GuildSystem::RequestKickMember(std::uint64_t playerId) {
    HOTFIX(RequestKickMember, playerId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_KICK_MEMBER_REQUEST>();
    request->u64PlayerId = playerId;
    SendAndShowLoadingMask(request);
}

// As with a change of position, success alters nothing here: OnRecvReduceMemberNotify takes the
// member out of the list and the ranking. Whoever redraws on this event can therefore still meet
// him.
void GuildSystem::OnRecvKickMemberResponse(const Wire::MSG_GS2CL_GUILD_KICK_MEMBER_RESPONSE& response) {
    HOTFIX(OnRecvKickMemberResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    usedEventSystem().SendEvent(
        KickMemberResponseEvent::Allocate(response.nSetMemberResult.As<EGuildResultSetMember>(), response.u64PlayerId));
}

void GuildSystem::RequestAbdicate(std::uint64_t playerId) {
    HOTFIX(RequestAbdicate, playerId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_ABDICATE_REQUEST>();
    request->u64PlayerId = playerId;
    SendAndShowLoadingMask(request);
}

// Passes on just the result. No member's position is changed in this handler, so rights checked on
// this event may still be the old ones.
void GuildSystem::OnRecvAbdicateResponse(const Wire::MSG_GS2CL_GUILD_ABDICATE_RESPONSE& response) {
    HOTFIX(OnRecvAbdicateResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    usedEventSystem().SendEvent(AbdicateResponseEvent::Allocate(response.nSetMemberResult.As<EGuildResultSetMember>()));
}

// Positions.

void GuildSystem::LoadPosition(const std::shared_ptr<Wire::GuildPosition>& position) {
    HOTFIX(LoadPosition, position);
    // Serves new and edited positions alike, from answers and from notifications, so
    // GuildAuthority.Load meets ids it knows and ids it does not. No alliance or no position means
    // no change, which spares the callers both tests.
    if (_guildInfo && position) _guildInfo->MembersInfo().GuildAuthority.Load(*position);
}

void GuildSystem::RemovePosition(int positionId) {
    HOTFIX(RemovePosition, positionId);
    // The player may have left by the time the message arrives, and then there are no positions to
    // remove from.
    if (_guildInfo) _guildInfo->MembersInfo().GuildAuthority.Remove(positionId);
}

void GuildSystem::RequestAddGuildPosition(const GuildAuthorityInfo& info) {
    HOTFIX(RequestAddGuildPosition, info);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_ADD_POSITION_REQUEST>();
    // No position id is sent, unlike in RequestModifyAuthority, since a new position has none yet;
    // it is read from the position in the answer.
    request->level = info.Level();
    request->iconId = info.IconId;
    request->flag = info.AuthorityFlag;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvAddPositionResponse(const Wire::MSG_GS2CL_GUILD_ADD_POSITION_RESPONSE& response) {
    HOTFIX(OnRecvAddPositionResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    const auto result = response.nPositionResult.As<EGuildResultPosition>();
    // A refusal must not change the positions held, but its event goes out all the same. If the
    // answer has no position, listeners get the result and id 0.
    if (result == EGuildResultPosition::eGRP_Success) LoadPosition(response.guildPosition);
    usedEventSystem().SendEvent(AddPositionResponseEvent::Allocate(result, PositionIdOf(response.guildPosition)));
}

void GuildSystem::OnRecvPositionAddNotify(const Wire::MSG_GS2CL_GUILD_ADD_POSITION_NOTIFY& notify) {
    HOTFIX(OnRecvPositionAddNotify, notify);
    LoadPosition(notify.guildPosition);
    // Add, Edit and Delete share this event, and the last argument tells which of them took place.
    // It follows the change to the record, so listeners can look the position up by its id.
    usedEventSystem().SendEvent(
        AuthorityModifyNotifyEvent::Allocate(true, PositionIdOf(notify.guildPosition), PositionChange::Add));
}

void GuildSystem::RequestModifyAuthority(const GuildAuthorityInfo& info) {
    HOTFIX(RequestModifyAuthority, info);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_UPDATE_POSITION_REQUEST>();
    // The whole position is sent and nothing marks what differs, so info must also hold the
    // rights, icon and level that are to stay. The id says which position is meant.
    request->guildPosition = std::make_shared<Wire::GuildPosition>();
    request->guildPosition->positionId = info.PositionId;
    request->guildPosition->flag = info.AuthorityFlag;
    request->guildPosition->iconId = info.IconId;
    request->guildPosition->level = info.Level();
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvModifyPositionResponse(const Wire::MSG_GS2CL_GUILD_UPDATE_POSITION_RESPONSE& response) {
    HOTFIX(OnRecvModifyPositionResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    const auto result = response.nPositionResult.As<EGuildResultPosition>();
    if (result == EGuildResultPosition::eGRP_Success) LoadPosition(response.guildPosition);
    usedEventSystem().SendEvent(ModifyPositionResponseEvent::Allocate(result, PositionIdOf(response.guildPosition)));
}

void GuildSystem::OnRecvModifyPositionNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_POSITION_NOTIFY& notify) {
    HOTFIX(OnRecvModifyPositionNotify, notify);
    LoadPosition(notify.guildPosition);
    usedEventSystem().SendEvent(
        AuthorityModifyNotifyEvent::Allocate(true, PositionIdOf(notify.guildPosition), PositionChange::Edit));
}

void GuildSystem::RequestDeleteGuildPosition(int positionId) {
    HOTFIX(RequestDeleteGuildPosition, positionId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_DELETE_POSITION_REQUEST>();
    request->positionId = positionId;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvDeletePositionResponse(const Wire::MSG_GS2CL_GUILD_DELETE_POSITION_RESPONSE& response) {
    HOTFIX(OnRecvDeletePositionResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    const auto result = response.nPositionResult.As<EGuildResultPosition>();
    // The id is that of the answer, so the right position goes even when several deletions are
    // under way. After a refusal the position stays, and the event names it with the result.
    if (result == EGuildResultPosition::eGRP_Success) RemovePosition(response.positionId);
    usedEventSystem().SendEvent(DeletePositionResponseEvent::Allocate(result, response.positionId));
}

void GuildSystem::OnRecvPositionDeleteNotify(const Wire::MSG_GS2CL_GUILD_DELETE_POSITION_NOTIFY& notify) {
    HOTFIX(OnRecvPositionDeleteNotify, notify);
    // Removed before the event, so a listener that goes through the positions no longer finds this
    // one and has just the id to go by.
    RemovePosition(notify.positionId);
    usedEventSystem().SendEvent(AuthorityModifyNotifyEvent::Allocate(true, notify.positionId, PositionChange::Delete));
}

// Relations.

void GuildSystem::LoadRelation(const std::shared_ptr<Wire::GuildRelation>& relation) {
    HOTFIX(LoadRelation, relation);
    // Outside an alliance the relation is dropped, yet the callers still send their events with
    // it.
    if (_guildInfo) _guildInfo->GuildRelation().Load(relation);
}

void GuildSystem::RequestGuildRelation() {
    HOTFIX(RequestGuildRelation);
    Load<Wire::MSG_CL2GS_GUILD_GET_RELATION_REQUEST>();
}

void GuildSystem::OnRecvGuildRelationResponse(const Wire::MSG_GS2CL_GUILD_GET_RELATION_RESPONSE& response) {
    HOTFIX(OnRecvGuildRelationResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    if (_guildInfo) _guildInfo->GuildRelation().Load(response.guildRelation);
    // Carries no data: listeners must read the relations from the record, and there may be none if
    // the player has left meanwhile.
    usedEventSystem().SendEvent(RefreshAuthorityCountEvent::Allocate());
}

void GuildSystem::OnRecvGuildRelationNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_NOTIFY& notify) {
    HOTFIX(OnRecvGuildRelationNotify, notify);
    LoadRelation(notify.guildRelation);
    // The first event stands for a change that came as a notification. The second is the common
    // one: the answers to a modification and to an accepted application send it too, so a listener
    // to it need not care where the change came from.
    usedEventSystem().SendEvent(RelationUpdateNotifyEvent::Allocate(notify.guildRelation));
    usedEventSystem().SendEvent(RelationChangeEvent::Allocate(notify.guildRelation));
}

void GuildSystem::RequestModifyRelation(int guildId, EGuildRelation relationType) {
    HOTFIX(RequestModifyRelation, guildId, relationType);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_UPDATE_RELATION_REQUEST>();
    request->relationType = relationType;
    request->targetPackGuildId = guildId;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_GUILD_UPDATE_RELATION_RESPONSE);
}

void GuildSystem::OnRecvModifyRelationResponse(const Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_RESPONSE& response) {
    HOTFIX(OnRecvModifyRelationResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    const auto result = response.nRelationResult.As<EGuildResultRelation>();
    // Success does not mean that the relation now has the type asked for, as eAlliance only sends
    // an application. The record therefore takes the relation that the server returns and not the
    // requested type.
    if (result == EGuildResultRelation::eGRR_Success) LoadRelation(response.guildRelation);
    usedEventSystem().SendEvent(ModifyRelationResponseEvent::Allocate(result, response.guildRelation));
    usedEventSystem().SendEvent(RelationChangeEvent::Allocate(response.guildRelation));
}

void GuildSystem::RequestCancelAlliesApplication(int guildId) {
    HOTFIX(RequestCancelAlliesApplication, guildId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_CANCEL_ALLIANCE_REQUEST>();
    request->targetPackGuildId = guildId;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_GUILD_CANCEL_ALLIANCE_RESPONSE);
}

void GuildSystem::OnRecvCancelApplicationAlliesResponse(
    const Wire::MSG_GS2CL_GUILD_CANCEL_ALLIANCE_RESPONSE& response) {
    HOTFIX(OnRecvCancelApplicationAlliesResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    const auto result = response.nCancelResult.As<EGuildResultCancelAlliance>();
    if (result == EGuildResultCancelAlliance::eGRCA_Success) LoadRelation(response.guildRelation);
    // The id is read from the relation in the answer; without one the event goes out with 0, so
    // that the asker still gets the result.
    const int guildId = response.guildRelation ? response.guildRelation->packGuildId.Value() : 0;
    usedEventSystem().SendEvent(CancelApplicationAlliesResponseEvent::Allocate(guildId, result));
}

void GuildSystem::RequestReplyAlliesApplication(int guildId, bool isAccepted) {
    HOTFIX(RequestReplyAlliesApplication, guildId, isAccepted);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_REPLY_ALLIANCE_REQUEST>();
    request->targetPackGuildId = guildId;
    request->isAccepted = isAccepted;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvReplayAlliesApplicationResponse(const Wire::MSG_GS2CL_GUILD_REPLY_ALLIANCE_RESPONSE& response) {
    HOTFIX(OnRecvReplayAlliesApplicationResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    LoadRelation(response.guildRelation);
    usedEventSystem().SendEvent(ReplayAlliesApplicationResponse::Allocate(
        response.guildRelation, response.isAccepted, response.nReplyResult.As<EGuildResultReplyAlliance>()));
    // A declined application ends with the event above; an accepted one is also announced as a
    // change of relation. The choice is taken from the answer, so nothing has to be kept from the
    // request.
    if (response.isAccepted) usedEventSystem().SendEvent(RelationChangeEvent::Allocate(response.guildRelation));
}

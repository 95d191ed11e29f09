// How players come to an alliance and leave it.

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/model/BasePlayerInfo.h"
#include "alliance/system/GuildSystem.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/GuildEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "services/audio/AudioEventCollection.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "ui/hints/HintManager.h"

namespace {

/// An answer that has timed out counts as an empty one.
template <class Response>
bool IsAnsweredOrTimedOut(const Response& response) {
    // Any other error gives false, and the handlers that use this then end without an event. True
    // does not yet mean success: they test nResult again before they read what the answer carries.
    return response.nResult == EErrorCode::eEC_Success || response.nResult == EErrorCode::eEC_General_TaskTimeOut;
}

// Null means that no hint is shown. eGRI_Unknown has a text of its own here, so a request that
// failed as a whole must not be passed in under that value; OnRecvInvitePlayerResponse sees to
// that.
const char* InvitationHint(EGuildResultInvite result) {
    switch (result) {
        using enum EGuildResultInvite;
        case eGRI_Unknown:
            return "{UI_Guild_NoguildPlayerListContentFiller_1}";
        case eGRI_Success:
            return "{UI_Guild_NoguildPlayerListContentFiller_2}";
        case eGRI_NotJoinGuild:
            return "{UI_Guild_Audit_2}";
        case eGRI_NoAuthority:
            return "{Message_100009}";
        case eGRI_Invited:
            return "{UI_Guild_NoguildPlayerListContentFiller_3}";
        default:
            return nullptr;
    }
}

/// Whoever asked must hear the end also of a search that was refused.
Utility::MemoryManagement::Counted<SearchNoGuildPlayerEvent> FailedSearch() {
    // Keyword and mark are empty and no players are loaded, which is also how a plain list without
    // hits looks; HasFailed is what tells the two apart.
    auto event = SearchNoGuildPlayerEvent::Allocate({}, {});
    event->HasFailed = true;
    return event;
}

}  // namespace

// The player looks for an alliance.

void GuildSystem::RequestRandomGuild() {
    HOTFIX(RequestRandomGuild);
    Inquire(std::make_shared<Wire::MSG_CL2GS_GUILD_GET_RANDOM_LIST_REQUEST>());
}

void GuildSystem::OnRecvRandomGuildResponse(const Wire::MSG_GS2CL_GUILD_GET_RANDOM_LIST_RESPONSE& response) {
    HOTFIX(OnRecvRandomGuildResponse, response);
    if (!IsAnsweredOrTimedOut(response)) return;
    const bool isAnswered = response.nResult == EErrorCode::eEC_Success;
    // A time-out gives eGRS_Unknown with no alliances added, whereas a server that found none
    // gives eGRS_Success and an empty list. Listeners must therefore look at the result and not at
    // the length of the list.
    const auto event = RandomGuildResponseEvent::Allocate(isAnswered ? EGuildResultSearch::eGRS_Success
                                                                     : EGuildResultSearch::eGRS_Unknown);
    if (isAnswered)
        for (const auto& data : response.baseGuildData)
            event->GuildList.emplace_back(std::make_shared<::GuildInfo>())->Load(*data);
    usedEventSystem().SendEvent(event);
}

void GuildSystem::RequestSearchGuilds(const std::string& name, int languageId) {
    HOTFIX(RequestSearchGuilds, name, languageId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_SEARCH_REQUEST>();
    request->keyword = name;
    request->language = std::uint32_t(languageId);
    // Set before the request goes out, so that the answer finds it. A newer search replaces the
    // older one. The pointer shares the message that is sent, so keyword and language must not
    // change after this.
    _openSearch = request;
    Inquire(request);
}

void GuildSystem::OnRecvSearchGuildsResponse(const Wire::MSG_GS2CL_GUILD_SEARCH_RESPONSE& response) {
    HOTFIX(OnRecvSearchGuildsResponse, response);
    // The time-out is reported with an empty keyword and list, but _openSearch is kept: if the
    // real answer comes later, it still passes the test below.
    if (response.nResult == EErrorCode::eEC_General_TaskTimeOut)
        usedEventSystem().SendEvent(SearchGuildEvent::Allocate(EGuildResultSearch::eGRS_Unknown, {}, {}));
    // A busy server answers an earlier search after the last one.
    if (response.nResult != EErrorCode::eEC_Success || !_openSearch) return;
    // Take a search for "a", then one for "b". If the answers come as a, b, the first does not
    // match and leaves the search open, so both are passed on and b is last. If they come as b, a,
    // the first closes the search and a is dropped by the test above. Either way the latest search
    // has the last word.
    if (response.keyword == _openSearch->keyword && response.language == _openSearch->language) _openSearch.reset();
    usedEventSystem().SendEvent(SearchGuildEvent::Allocate(response.nSearchResult.As<EGuildResultSearch>(),
                                                           response.keyword, response.baseGuildData));
}

// He founds or joins one.

void GuildSystem::RequestCreateGuild(const ::GuildInfo& info) {
    HOTFIX(RequestCreateGuild, info);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_CREATE_REQUEST>();
    request->name = info.Name;
    request->shortName = info.ShortName;
    request->bulletin = info.Bulletin;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvCreateGuildResponse(const Wire::MSG_GS2CL_GUILD_CREATE_RESPONSE& response) {
    HOTFIX(OnRecvCreateGuildResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    const auto result = response.nCreateResult.As<EGuildResultCreate>();
    usedEventSystem().SendEvent(CreateGuildEvent::Allocate(result));
    if (result == EGuildResultCreate::eGRC_Success) {
        // Must be set before RequestGuildInfo below, since it marks the data which that request
        // brings as news. A refusal does not set it, though the data are asked for all the same.
        _isCreateGuildRecently = true;
        if (auto* const sounds = Utility::Audio::AudioManagerSoundEngine::Instance())
            sounds->PlayClickSound(AudioEventCollection::Default().UIButtonBuyItem->AudioId());
    }
    RequestGuildInfo();  // a refusal may mean that the player has an alliance already
}

void GuildSystem::RequestJoinGuild(int guildId) {
    HOTFIX(RequestJoinGuild, guildId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_JOIN_REQUEST>();
    request->packGuildId = guildId;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_GUILD_JOIN_RESPONSE);
}

// Common end of the three ways in: a join that succeeds at once, an application that is accepted,
// and an invitation that he accepts. It does not create the alliance record; it marks the next
// data as news and asks for them, so the flag has to come before the request. Until the answer is
// loaded, IsJoinGuild() can still be false.
void GuildSystem::OnAdmitted() {
    HOTFIX(OnAdmitted);
    _isJoinGuildRecently = true;
    RequestGuildInfo();
}

void GuildSystem::OnRecvJoinGuildResponse(const Wire::MSG_GS2CL_GUILD_JOIN_RESPONSE& response) {
    HOTFIX(OnRecvJoinGuildResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Goes out for refusals too, and before the data are asked for; listeners must take the
    // outcome from the event and not from IsJoinGuild().
    usedEventSystem().SendEvent(JoinGuildEvent::Allocate(response));
    if (response.nJoinResult == EGuildResultJoin::eGRJ_Success) OnAdmitted();
    // No flag is set in this case: he is a member already, so his data are fetched without being
    // announced as a new joining.
    if (response.nJoinResult == EGuildResultJoin::eGRJ_AlreadyJoinGuild) RequestGuildInfo();  // his data never came
}

// The verdict on an application comes as a notification, so there is no error code to test. An
// acceptance takes the same path as a direct join; a rejection ends with the hint and the event.
void GuildSystem::OnRecvGuildVerifyResultNotify(const Wire::MSG_GS2CL_GUILD_VERIFY_RESULT_NOTIFY& notify) {
    HOTFIX(OnRecvGuildVerifyResultNotify, notify);
    HintManager::PushHintMessage(notify.isAccepted ? "UI_Guild_Feedback_2" : "UI_Guild_GuildManagerPanel_4");
    if (notify.isAccepted) OnAdmitted();
    usedEventSystem().SendEvent(AppliedApplicationNotifyEvent::Allocate(notify.isAccepted, notify.packGuildId));
}

void GuildSystem::RequestReplyInvitation(int guildId, bool isAccepted) {
    HOTFIX(RequestReplyInvitation, guildId, isAccepted);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_REPLY_INVITATION_REQUEST>();
    request->isAccepted = isAccepted;
    request->packGuildId = guildId;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvReplyInvitationResponse(const Wire::MSG_GS2CL_GUILD_REPLY_INVITATION_RESPONSE& response) {
    HOTFIX(OnRecvReplyInvitationResponse, response);
    // A declined invitation needs nothing more: no hint, no event, no change of state. The answer
    // repeats the choice, so it need not be remembered from the request.
    if (response.nResult != EErrorCode::eEC_Success || !response.isAccepted) return;
    const auto result = response.nReplyInviteResult.As<EGuildResultReplyInvitation>();
    // An acceptance that fails ends with a hint made from the result. The event at the end is thus
    // sent for eGRRI_Success alone.
    if (result != EGuildResultReplyInvitation::eGRRI_Success)
        return HintManager::PushHintMessage(Core::EnumText(result));
    HintManager::PushHintMessage("UI_Guild_Feedback_2");
    OnAdmitted();
    usedEventSystem().SendEvent(ReplyInvitePlayerResponseEvent::Allocate(result));
}

// He leaves it.

void GuildSystem::RequestLevelGuild() {
    HOTFIX(RequestLevelGuild);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_GUILD_LEAVE_REQUEST>());
}

void GuildSystem::OnRecvLeaveGuildResponse(const Wire::MSG_GS2CL_GUILD_LEAVE_RESPONSE& response) {
    HOTFIX(OnRecvLeaveGuildResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    if (response.nLeaveResult == EGuildResultLeave::eGRL_Success) {
        // The record goes first, so that listeners to the events find the player outside the
        // alliance.
        RemoveGuild();
        usedEventSystem().SendEvent(LevelGuildEvent::Allocate());
    }
    // Sent for a refusal as well, so that the asker hears of it. LevelGuildEvent, in contrast,
    // means that the membership has ended, and LoseGuild sends it too.
    usedEventSystem().SendEvent(LevelGuildResponseEvent::Allocate(response.nLeaveResult.As<EGuildResultLeave>()));
}

void GuildSystem::OnRecvKickMemberNotify(const Wire::MSG_GS2CL_GUILD_KICK_NOTIFY& notify) {
    HOTFIX(OnRecvKickMemberNotify, notify);
    LoseGuild(notify.kickerName);
}

// Keeps the order of a voluntary leave: the record is removed before anybody is told.
// KickByGuildNotifyEvent adds who did it, while LevelGuildEvent lets listeners treat both ways out
// alike.
void GuildSystem::LoseGuild(const std::string& kickerName) {
    RemoveGuild();
    HintManager::PushHintMessage("UI_Guild_ManagerMemberPanel_7");
    usedEventSystem().SendEvent(KickByGuildNotifyEvent::Allocate(kickerName));
    usedEventSystem().SendEvent(LevelGuildEvent::Allocate());
}

// Others apply to his.

void GuildSystem::RequestVerifyList() {
    HOTFIX(RequestVerifyList);
    Load<Wire::MSG_CL2GS_GUILD_GET_VERIFY_LIST_REQUEST>();
}

void GuildSystem::OnRecvApplicationListResponse(const Wire::MSG_GS2CL_GUILD_GET_VERIFY_LIST_RESPONSE& response) {
    HOTFIX(OnRecvApplicationListResponse, response);
    if (!IsAnsweredOrTimedOut(response)) return;
    // The player may have left since he asked, so the record can be gone. After a time-out the old
    // list stays: with three applicants held, the event goes out and the three are still there,
    // while a successful empty answer leaves none.
    if (_guildInfo && response.nResult == EErrorCode::eEC_Success) {
        // The answer replaces the list; without clearing, applicants who no longer wait would stay
        // in it.
        _guildInfo->ApplicationList().Clear();
        for (const auto& applicant : response.verifyPlayerData) _guildInfo->ApplicationList().Add(applicant);
    }
    usedEventSystem().SendEvent(ApplicationListResponseEvent::Allocate());
}

void GuildSystem::OnRecvPlayerApplicationNotify(const Wire::MSG_GS2CL_GUILD_ADD_VERIFY_NOTIFY& notify) {
    HOTFIX(OnRecvPlayerApplicationNotify, notify);
    if (!notify.verifyPlayerData) return;
    if (_guildInfo) _guildInfo->ApplicationList().Add(notify.verifyPlayerData);
    usedEventSystem().SendEvent(PlayerApplicationEvent::Allocate(notify.verifyPlayerData));
}

void GuildSystem::OnRecvPlayerCacelApplicationNotify(const Wire::MSG_GS2CL_GUILD_DELETE_VERIFY_NOTIFY& notify) {
    HOTFIX(OnRecvPlayerCacelApplicationNotify, notify);
    if (_guildInfo) _guildInfo->ApplicationList().Remove(notify.u64PlayerId);
    usedEventSystem().SendEvent(PlayerCancelApplicationEvent::Allocate(notify.u64PlayerId));
}

void GuildSystem::RequestPlayerVerify(std::uint64_t playerId, bool isAccepted) {
    HOTFIX(RequestPlayerVerify, playerId, isAccepted);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_VERIFY_REQUEST>();
    request->isAccepted = isAccepted;
    request->u64PlayerId = playerId;
    SendAndShowLoadingMask(request);
}

// Reports the verdict but leaves the applicant list as it is; an entry goes when
// OnRecvPlayerCacelApplicationNotify names it or a new list is loaded.
void GuildSystem::OnRecvPlayerVerifyResponse(const Wire::MSG_GS2CL_GUILD_VERIFY_RESPONSE& response) {
    HOTFIX(OnRecvPlayerVerifyResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    usedEventSystem().SendEvent(VerifyPlayerEvent::Allocate(response.nVerifyResult.As<EGuildResultVerify>(),
                                                            response.u64PlayerId, response.playerName));
}

// He invites others.

void GuildSystem::RequestNoGuildPlayerList(std::uint32_t language) {
    HOTFIX(RequestNoGuildPlayerList, language);
    const auto request = std::make_shared<Wire::MSG_CL2GS_NO_GUILD_PLAYER_REQUEST>();
    request->nLanguage = language;
    Inquire(request, false);
}

void GuildSystem::OnRecvNoGuildPlayerResponse(const Wire::MSG_GS2CL_NO_GUILD_PLAYER_RESPONSE& response) {
    HOTFIX(OnRecvNoGuildPlayerResponse, response);
    // The plain list and the search share one event; here keyword and mark are empty because
    // nothing was searched for.
    if (response.nResult == EErrorCode::eEC_Success)
        SendSearchNoGuildEvent(response.noGuildPlayerData, {}, {});
    else
        usedEventSystem().SendEvent(FailedSearch());
}

void GuildSystem::RequestSearchNoGuildPlayerList(const std::string& keyword, const std::string& mark,
                                                 std::uint32_t language) {
    HOTFIX(RequestSearchNoGuildPlayerList, keyword, mark, language);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SEARCH_NO_GUILD_PLAYER_REQUEST>();
    request->keyword = keyword;
    request->mark = mark;
    request->nLanguage = language;
    Inquire(request, false);
}

void GuildSystem::OnRecvSearchNoGuildPlayerResponse(const Wire::MSG_GS2CL_SEARCH_NO_GUILD_PLAYER_RESPONSE& response) {
    HOTFIX(OnRecvSearchNoGuildPlayerResponse, response);
    // The keyword comes from the answer and not from the last request, so a listener can see which
    // search the players belong to. The mark is passed on because the request for the next page
    // needs it.
    if (response.nResult == EErrorCode::eEC_Success)
        SendSearchNoGuildEvent(response.noGuildPlayerData, response.keyword, response.mark);
    else
        usedEventSystem().SendEvent(FailedSearch());
}

void GuildSystem::SendSearchNoGuildEvent(const std::vector<std::shared_ptr<Wire::NoGuildPlayerData>>& list,
                                         const std::string& keyword, const std::string& mark) {
    HOTFIX(SendSearchNoGuildEvent, list, keyword, mark);
    const auto event = SearchNoGuildPlayerEvent::Allocate(keyword, mark);
    for (const auto& data : list) event->PlayerList.emplace_back(std::make_shared<NoGuildPlayerInfo>())->Load(*data);
    usedEventSystem().SendEvent(event);
}

void GuildSystem::RequestInvitePlayer(const std::string& name) {
    HOTFIX(RequestInvitePlayer, name);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_INVITE_PLAYER_REQUEST>();
    request->playerName = name;
    SendAndShowLoadingMask(request);
}

void GuildSystem::OnRecvInvitePlayerResponse(const Wire::MSG_GS2CL_GUILD_INVITE_PLAYER_RESPONSE& response) {
    HOTFIX(OnRecvInvitePlayerResponse, response);
    const bool isRefused = response.nResult != EErrorCode::eEC_Success;
    // A failed request is reported as eGRI_Unknown, a value that the server may also send itself.
    // isRefused keeps them apart for the hint: the server's own eGRI_Unknown shows its text, a
    // failed request shows none.
    const auto result = isRefused ? EGuildResultInvite::eGRI_Unknown : response.nInviteResult.As<EGuildResultInvite>();
    const char* const hint = isRefused ? nullptr : InvitationHint(result);
    if (hint) HintManager::PushHintMessage(hint);
    usedEventSystem().SendEvent(InvitePlayerResponseEvent::Allocate(result, response.playerName));
}

/*
 * Holds the client's picture of the player's alliance and exchanges the messages that build and
 * change it. On each connection DoInitProcess asks for the own alliance; LoadOwnGuild stores the
 * answer, asks for members, help, gifts and the rest, and reports the system ready. The same
 * message also serves look-ups of other alliances, so open questions are kept in _openDataRequests
 * and matched to the answers by TakeDataRequest. Later notices alter the stored data, and events
 * tell the other systems and windows about it.
 */
#include "alliance/system/GuildSystem.h"

#include "account/sdk/AppsFlyerEvent.h"
#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/flags/FlagManager.h"
#include "alliance/model/WareHouseInfo.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "services/time/TimeManager.h"
#include "ui/hints/HintManager.h"
#include "world/rallies/RallySystem.h"

REGISTER_SUBSYSTEM(GuildSystem);

namespace {

// Builds a new object on every call, so what is sent with an event is separate from the alliance
// stored here.
std::shared_ptr<DetailGuildInfo> GuildFrom(const Wire::GuildData& data) {
    auto guild = std::make_shared<DetailGuildInfo>();
    guild->Load(data);
    return guild;
}

// Zero stands for data without an alliance, which lets LoadOwnGuild compare the ids before and
// after as plain numbers.
int GuildIdIn(const Wire::GuildData& data) {
    return data.baseGuildData ? data.baseGuildData->packGuildId.Value() : 0;
}

}  // namespace

GuildSystem::GuildSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
    AddDependencySubsystemId(SubsystemType::RallySystem);
}

void GuildSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&GuildSystem::OnRecvCreateGuildResponse);
    Handle(&GuildSystem::OnRecvRandomGuildResponse);
    Handle(&GuildSystem::OnRecvSearchGuildsResponse);
    Handle(&GuildSystem::OnRecvJoinGuildResponse);
    Handle(&GuildSystem::OnRecvApplicationListResponse);
    Handle(&GuildSystem::OnRecvReplyInvitationResponse);
    Handle(&GuildSystem::OnRecvLeaveGuildResponse);
    Handle(&GuildSystem::OnRecvGuildInfoResponse);
    Handle(&GuildSystem::OnRecvModifyGuildSettingResponse);
    Handle(&GuildSystem::OnRecvChangeGuildSettingNotify);
    Handle(&GuildSystem::OnRecvGuildDataModifyNotify);
    Handle(&GuildSystem::OnRecvGuildMemberResponse);
    Handle(&GuildSystem::OnRecvPlayerVerifyResponse);
    Handle(&GuildSystem::OnRecvPlayerApplicationNotify);
    Handle(&GuildSystem::OnRecvPlayerCacelApplicationNotify);
    Handle(&GuildSystem::OnRecvNoGuildPlayerResponse);
    Handle(&GuildSystem::OnRecvSearchNoGuildPlayerResponse);
    Handle(&GuildSystem::OnRecvInvitePlayerResponse);
    Handle(&GuildSystem::OnRecvKickMemberResponse);
    Handle(&GuildSystem::OnRecvKickMemberNotify);
    Handle(&GuildSystem::OnRecvAddMemberNofity);
    Handle(&GuildSystem::OnRecvReduceMemberNotify);
    Handle(&GuildSystem::OnRecvModifyMemberPositionResponse);
    Handle(&GuildSystem::OnRecvMemberInfoModifyNotify);
    Handle(&GuildSystem::OnRecvAddPositionResponse);
    Handle(&GuildSystem::OnRecvPositionAddNotify);
    Handle(&GuildSystem::OnRecvDeletePositionResponse);
    Handle(&GuildSystem::OnRecvPositionDeleteNotify);
    Handle(&GuildSystem::OnRecvModifyPositionResponse);
    Handle(&GuildSystem::OnRecvModifyPositionNotify);
    Handle(&GuildSystem::OnRecvGuildVerifyResultNotify);
    Handle(&GuildSystem::OnRecvAbdicateResponse);
    Handle(&GuildSystem::OnRecvGuildVariationResponse);
    Handle(&GuildSystem::OnRecvModifyRelationResponse);
    Handle(&GuildSystem::OnRecvGuildRelationResponse);
    Handle(&GuildSystem::OnRecvGuildRelationNotify);
    Handle(&GuildSystem::OnRecvCancelApplicationAlliesResponse);
    Handle(&GuildSystem::OnRecvReplayAlliesApplicationResponse);
    Handle(&GuildSystem::OnRecvGetNewsResponse);
    Handle(&GuildSystem::OnRecvUpdateNewsNotify);
    Handle(&GuildSystem::OnRecvRegisterHelpResponse);
    Handle(&GuildSystem::OnRecvGuildHelpListResponse);
    Handle(&GuildSystem::OnRecvDoHelpResponse);
    Handle(&GuildSystem::OnRecvAddHelpNotify);
    Handle(&GuildSystem::OnRecvDeleteHelpNotify);
    Handle(&GuildSystem::OnRecvUpdateHelpNotify);
    Handle(&GuildSystem::OnRecvDeleteSelfHelpNotify);
    Handle(&GuildSystem::OnRecvUpdateSelfHelpNotify);
    Handle(&GuildSystem::OnRecvSetFlagResponse);
    Handle(&GuildSystem::OnRecvFlagNotify);
    Handle(&GuildSystem::OnRecvWareHouseResponse);
    Handle(&GuildSystem::OnRecvWareHouseChangeNotify);
    Handle(&GuildSystem::OnRecvWareHouseAutoConvertResponse);
    Handle(&GuildSystem::OnRecvConverWareHouseResponse);
    Handle(&GuildSystem::OnRecvWarehouseLog);
    Handle(&GuildSystem::OnRecvGiftListResponse);
    Handle(&GuildSystem::OnRecvGiftListNotify);
    Handle(&GuildSystem::OnRecvGuildRewardResponse);
    Handle(&GuildSystem::OnRecvClearGuildGiftResponse);
    Handle(&GuildSystem::OnGetDonateList);
    Handle(&GuildSystem::OnDonateListNotify);

    constexpr float GiftCheckSeconds = 5;
    // Expired gifts are looked for both on this event and by the timer below. OnDetached ends
    // both, since their callbacks hold this object.
    usedEventSystem().RegisterListenerWithObject<GuildGiftTimeOutEvent>([this] { CheckGiftExpired(); }, this);
    if (auto* const time = TimeManager::Instance())
        _giftExpiredCheckScheduleId =
            time->Schedule(GiftCheckSeconds, {this, [this](std::int32_t, float) { CheckGiftExpired(); }}, false);
}

void GuildSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
    if (auto* const time = TimeManager::Instance()) time->Unschedule(_giftExpiredCheckScheduleId);
}

void GuildSystem::OnConnected() {
    HOTFIX(OnConnected);
    _initialized = _isMemberOnThisConnection = false;
    // The question for the own alliance is dropped because DoInitProcess asks it anew, and a
    // leftover entry would be matched to the wrong answer. Look-ups carry an id and stay open.
    std::erase_if(_openDataRequests, [](const DataRequest& request) { return !request.guildId; });
}

// Returns false even after asking, because the system is not ready until an answer has come or the
// wait was given up; LoadOwnGuild and StopWaitingFor then call SetReady. The flag keeps repeated
// calls from asking again on the same connection.
bool GuildSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    if (!_initialized && GetOtherSystem<PlayerSystem>()) {
        RequestGuildInfo();
        _initialized = true;
    }
    return false;
}

void GuildSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    // Everything but a timeout of the alliance data takes the normal route to the handlers
    // registered in OnAttached.
    if (!message.IsTimeout || EMsgType(message.MessageId) != EMsgType::MSG_GS2CL_GUILD_GET_DATA_RESPONSE)
        return RouteMessage(message);
    // The timeout is applied to all open questions. They stay in the list, so that an answer which
    // still arrives finds its question and is recognised as late.
    for (DataRequest& request : _openDataRequests) StopWaitingFor(request);
}

// False without an alliance and also while the player's own position is not known, so callers need
// no membership check first.
bool GuildSystem::CheckPermission(EGuildAuthority authority) const {
    HOTFIX(CheckPermission, authority);
    const auto position = _guildInfo ? _guildInfo->GetSelfAuthority(UsedSystem()) : nullptr;
    return position && position->IsPermission(authority);
}

std::shared_ptr<Wire::GuildMemberData> GuildSystem::GetMemberInfo(std::uint64_t playerId) const {
    HOTFIX(GetMemberInfo, playerId);
    return _guildInfo ? _guildInfo->MembersInfo().GetMemberInfo(playerId) : nullptr;
}

// Clears the stored data but sends no event; LoadOwnGuild, for one, sends CloseGuildRelatedUIEvent
// itself afterwards.
void GuildSystem::RemoveGuild() {
    HOTFIX(RemoveGuild);
    _isMemberOnThisConnection = false;
    _guildInfo = nullptr;
    _helpInfo = nullptr;
    _wareHouseInfo = nullptr;
    _guildGift = nullptr;
}

// The data of an alliance.

void GuildSystem::RequestGuildInfo() {
    HOTFIX(RequestGuildInfo);
    // An entry without an id marks the question for the own alliance. Entries are appended in the
    // order of sending, which TakeDataRequest relies on when an answer names no alliance.
    _openDataRequests.emplace_back();
    Load<Wire::MSG_CL2GS_GUILD_GET_DATA_REQUEST>();
}

void GuildSystem::RequestGuildInfoByGuildId(int guildId) {
    HOTFIX(RequestGuildInfoByGuildId, guildId);
    // The id is kept so that the answer can be matched, and so that whoever asked can be told
    // which alliance a failure belongs to.
    _openDataRequests.push_back({guildId});
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_GET_DATA_REQUEST>();
    request->packGuildId = guildId;
    Inquire(request);
}

void GuildSystem::OnRecvGuildInfoResponse(const Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE& response) {
    HOTFIX(OnRecvGuildInfoResponse, response);
    DataRequest request = TakeDataRequest(response);
    if (response.nResult != EErrorCode::eEC_Success) {
        // Only the question for the own alliance counts as refused. It is reported once and put
        // back, while a failed look-up is finished.
        request.isRefused = !request.guildId;
        if (request.isRefused || response.nResult == EErrorCode::eEC_General_TaskTimeOut) StopWaitingFor(request);
        // Back at the front, where it keeps its place as the oldest question, it can take a later
        // answer. Its timeout mark stays set, so that answer is then treated as late.
        if (request.isRefused) _openDataRequests.insert(_openDataRequests.begin(), request);
        return;
    }
    // An empty id means the own alliance, whereas an id of 0 is still a look-up and must not reach
    // LoadOwnGuild.
    if (!request.guildId) return LoadOwnGuild(response, request.isTimedOut);
    usedEventSystem().SendEvent(GuildInfoResponseEvent::Allocate(
        response.nGetDataResult.As<EGuildResultGetData>(),
        response.guildData ? GuildFrom(*response.guildData) : nullptr, *request.guildId));
}

// Finds the question an answer belongs to and removes it from the list. An alliance in the answer
// is matched by its id and join state; otherwise the oldest question is taken, or the oldest
// look-up when the own alliance is ruled out.
GuildSystem::DataRequest GuildSystem::TakeDataRequest(const Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE& response) {
    HOTFIX(TakeDataRequest, response);
    // Without an alliance in it, only the order of the answers tells.
    auto request = _openDataRequests.begin();
    const bool isAccepted = response.nResult == EErrorCode::eEC_Success;
    if (const auto& data = response.guildData) {
        const auto own = std::ranges::find(_openDataRequests, std::optional<int>(), &DataRequest::guildId);
        const bool isJoined = data->baseGuildData && data->baseGuildData->joinState == EGuildJoinState::eGuildJoined;
        request = std::ranges::find(_openDataRequests, std::optional(GuildIdIn(*data)), &DataRequest::guildId);
        // With the own alliance, 7 and 9 open, data for 9 that the player has not joined goes to
        // look-up 9. Data marked as joined goes to the own question first, even if its id was
        // looked up too. An id nobody looked up also falls to the own question, if there is one.
        if (request == _openDataRequests.end() || (isJoined && own != _openDataRequests.end())) request = own;
    } else if (_isMemberOnThisConnection ||
               (isAccepted && std::ranges::any_of(_openDataRequests, &DataRequest::isRefused))) {
        // A question for his own waits to be asked again, or was lost: his leaving would have been told.
        const auto isLookUp = [](const DataRequest& open) { return open.guildId.has_value(); };
        // If no look-up is open, the oldest question chosen at the start stands.
        if (const auto lookUp = std::ranges::find_if(_openDataRequests, isLookUp); lookUp != _openDataRequests.end())
            request = lookUp;
    }
    // Nothing was open. The id 0 makes this pass for a look-up, so an answer nobody waited for
    // cannot replace the player's alliance.
    if (request == _openDataRequests.end()) return {.guildId = 0};
    // Copied before the erase, which invalidates the iterator.
    const DataRequest taken = *request;
    _openDataRequests.erase(request);
    return taken;
}

// Gives up waiting for an answer, at most once per question. A look-up is answered with an unknown
// result and no alliance. For the own alliance the windows are closed and the system becomes ready
// without data, so that those who depend on it are not held up.
void GuildSystem::StopWaitingFor(DataRequest& request) {
    HOTFIX(StopWaitingFor, request);
    if (std::exchange(request.isTimedOut, true)) return;
    if (request.guildId)
        return usedEventSystem().SendEvent(
            GuildInfoResponseEvent::Allocate(EGuildResultGetData::eGRG_Unknown, nullptr, *request.guildId));
    usedEventSystem().SendEvent(CloseGuildRelatedUIEvent::Allocate());
    SetReady(true);
}

// Replaces the stored alliance by the one in the answer, or removes it when there is none. Both
// ways end in SetReady.
void GuildSystem::LoadOwnGuild(const Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE& response, bool isLate) {
    HOTFIX(LoadOwnGuild, response, isLate);
    const int before = _guildInfo ? _guildInfo->GuildId : 0;
    const int present = response.guildData ? GuildIdIn(*response.guildData) : 0;
    // He may have been expelled or admitted while he was away.
    const bool hasChanged = std::exchange(_isLoaded, true) && before != present;
    // The old alliance has to be given up before the new one is stored below.
    if (hasChanged && before != 0) LoseGuild({});
    if (!response.guildData) {
        RemoveGuild();
        usedEventSystem().SendEvent(CloseGuildRelatedUIEvent::Allocate());
        return SetReady(true);
    }
    // The id is passed along because _guildInfo is not replaced until the next line.
    InitGuildInfo(present);
    _guildInfo = GuildFrom(*response.guildData);
    _isMemberOnThisConnection = true;
    GenerateFlag(_guildInfo->Flag);

    const bool hasJoined = std::exchange(_isJoinGuildRecently, false);
    if (hasJoined) HintManager::PushHintMessage("{UI_Guild_Feedback_2}");
    // Those who became ready meanwhile take the player for one without an alliance.
    if (hasJoined || std::exchange(_isCreateGuildRecently, false) || isLate || hasChanged)
        usedEventSystem().SendEvent(GuildJoinInfoResponseEvent::Allocate(
            response.nGetDataResult.As<EGuildResultGetData>(), GuildFrom(*response.guildData)));
    OrvSdk::AppsFlyerEvent::CheckJoinGuildAppsFlyerEvent();
    SetReady(true);
}

// Asks for everything that is not part of the alliance data itself. It runs on each successful
// load, so these parts are fetched anew after a reconnection.
void GuildSystem::InitGuildInfo(int guildId) {
    HOTFIX(InitGuildInfo, guildId);
    Load(MemberRequest(guildId));
    RequestGuildRelation();
    RequestGuildHelpList();
    RequestVerifyList();
    RequestGuildNews();
    RequestWareHouseInfo();
    RequestGuildDonateList();
    RequestGuildGift();
    if (auto* const rallies = GetOtherSystem<RallySystem>()) rallies->RequestRallyInfo();
}

void GuildSystem::LoadGuildChanges(const std::shared_ptr<Wire::GuildData>& changes) {
    HOTFIX(LoadGuildChanges, changes);
    // A late notice must not make a member of one who has left.
    if (changes && _guildInfo) _guildInfo->Load(*changes);
}

void GuildSystem::OnRecvGuildDataModifyNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_DATA_NOTIFY& notify) {
    HOTFIX(OnRecvGuildDataModifyNotify, notify);
    LoadGuildChanges(notify.guildData);
    // Sent even if there was nothing to load; listeners read the present state again.
    usedEventSystem().SendEvent(GuildDataModifyEvent::Allocate());
}

// Its settings.

void GuildSystem::RequestChangeGuildSetting(const GuildSetting& setting) {
    HOTFIX(RequestChangeGuildSetting, setting);
    if (!_guildInfo) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_SET_DATA_REQUEST>();
    bool hasChanged = false;
    // Fills in just the fields that differ, leaving the rest of the request unset. If only the
    // required level goes from 5 to 10, the request carries that level and nothing else.
    const auto compare = [&hasChanged](auto& field, const auto& wanted, const auto& present) {
        if (wanted == present) return;
        field = wanted;
        hasChanged = true;
    };
    compare(request->name, setting.Name, _guildInfo->Name);
    compare(request->shortName, setting.ShortName, _guildInfo->ShortName);
    compare(request->bulletin, setting.Bulletin, _guildInfo->Bulletin);
    compare(request->language, setting.LanguageId, _guildInfo->LanguageId);
    compare(request->isVerify, setting.IsVerify, _guildInfo->IsVerify);
    compare(request->minRequiredPower, setting.MinRequiredPower, _guildInfo->MinRequiredPower);
    compare(request->minRequiredLevel, setting.MinRequiredLevel, _guildInfo->MinRequiredLevel);
    // An unchanged form is answered with a hint, and no request or loading mask is started.
    if (!hasChanged) return HintManager::PushHintMessage("UI_Guild_GuildSettingPanel_5");
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_GUILD_SET_DATA_RESPONSE);
}

// Passes on the result alone. The stored settings change when OnRecvChangeGuildSettingNotify
// brings the new data.
void GuildSystem::OnRecvModifyGuildSettingResponse(const Wire::MSG_GS2CL_GUILD_SET_DATA_RESPONSE& response) {
    HOTFIX(OnRecvModifyGuildSettingResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    usedEventSystem().SendEvent(
        ModifyGuildSettingResponseEvent::Allocate(response.nSetDataResult.As<EGuildResultSetData>()));
}

void GuildSystem::OnRecvChangeGuildSettingNotify(const Wire::MSG_GS2CL_GUILD_SET_DATA_NOTIFY& notify) {
    HOTFIX(OnRecvChangeGuildSettingNotify, notify);
    LoadGuildChanges(notify.guildData);
    usedEventSystem().SendEvent(GuildSettingModifyEvent::Allocate(true));
}

// Flags.

void GuildSystem::RequestSetFlag(std::shared_ptr<Wire::GuildFlag> flag) {
    HOTFIX(RequestSetFlag, flag);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_SET_FLAG_REQUEST>();
    request->guildFlag = std::move(flag);
    SendAndShowLoadingMask(request);
}

void GuildSystem::GenerateFlag(const std::shared_ptr<Wire::GuildFlag>& flag) {
    HOTFIX(GenerateFlag, flag);
    if (auto* const flags = FlagManager::Instance()) flags->Generate(flag, &usedEventSystem());
}

void GuildSystem::OnRecvSetFlagResponse(const Wire::MSG_GS2CL_GUILD_SET_FLAG_RESPONSE& response) {
    HOTFIX(OnRecvSetFlagResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The message can succeed while the change of the flag is refused, so both results are checked
    // and the second one gets its own hint.
    if (response.nFlagResult != EGuildResultFlag::eGRF_Success)
        return HintManager::PushHintMessage("{UI_Guild_GuildAuthority_21}");
    // The player may have left the alliance before the answer came.
    if (!_guildInfo || !response.guildFlag) return;
    _guildInfo->Flag = response.guildFlag;
    GenerateFlag(response.guildFlag);
    usedEventSystem().SendEvent(DoCheckGuildFlagEvent::Allocate(response.guildFlag->packGuildId));
    HintManager::PushHintMessage("{GuildFlag_Confirm}");
}

void GuildSystem::OnRecvFlagNotify(const Wire::MSG_GS2CL_GUILD_SET_FLAG_NOTIFY& notify) {
    HOTFIX(OnRecvFlagNotify, notify);
    if (!notify.guildFlag) return;
    const Wire::GuildFlag& flag = *notify.guildFlag;
    GenerateFlag(notify.guildFlag);
    usedEventSystem().SendEvent(DoCheckGuildFlagEvent::Allocate(flag.packGuildId));
    // The notice may concern any alliance. Its flag is generated and announced above in each case,
    // but the stored data is touched only if the id is the player's own.
    if (!_guildInfo || _guildInfo->GuildId != flag.packGuildId || !_guildInfo->Flag) return;
    Wire::GuildFlag& own = *_guildInfo->Flag;
    // The values are copied into the existing flag, so whoever shares that object sees the new
    // look. The id needs no copy, as it was just found equal.
    own.flagShape = flag.flagShape;
    own.flagPattern = flag.flagPattern;
    own.flagColor = flag.flagColor;
    own.flagFrame = flag.flagFrame;
    own.flagURL = flag.flagURL;
    own.flagType = flag.flagType;
}

// News.

void GuildSystem::RequestGuildNews() {
    HOTFIX(RequestGuildNews);
    Load<Wire::MSG_CL2GS_GUILD_GET_NEWS_REQUEST>();
}

void GuildSystem::OnRecvGetNewsResponse(const Wire::MSG_GS2CL_GUILD_GET_NEWS_RESPONSE& response) {
    HOTFIX(OnRecvGetNewsResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The answer replaces the whole list, while a notice appends a single entry to it. Both send
    // the same event, which carries no news, so listeners have to read GuildNewsList again.
    GuildNewsList = response.guildNews;
    usedEventSystem().SendEvent(GetNewsResponse::Allocate());
}

void GuildSystem::OnRecvUpdateNewsNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_NEWS_NOTIFY& notify) {
    HOTFIX(OnRecvUpdateNewsNotify, notify);
    if (notify.guildNews) GuildNewsList.push_back(notify.guildNews);
    usedEventSystem().SendEvent(GetNewsResponse::Allocate());
}

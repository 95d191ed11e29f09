// Questions about players: profiles, portraits, boards, the search, and the own statistics.

#include "account/sdk/AppsFlyerEvent.h"
#include "account/social/SocialCenterData.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/PlayerEvents.h"
#include "player/system/PlayerSystemEvents.h"
#include "player/system/PlayerSystemParts.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "ui/hints/HintManager.h"

namespace {

// Works for any request that has the fields type and kingdomId, so players and guilds share it.
template <class Request>
std::shared_ptr<Request> BoardRequest(ENormalRankBoardType type, int kingdomId) {
    auto request = std::make_shared<Request>();
    request->type = type;
    request->kingdomId = kingdomId;
    return request;
}

void UpdateBoard(auto& boards, const auto& response) {
    // After a failure the board is not updated, and whoever waits for it is not told from here.
    if (response.nResult != EErrorCode::eEC_Success) return Debug::LogError("player rank response failed !!");
    // The type is the key, the same one under which the request was added. The kingdom plays no
    // part in it.
    boards.Update(response.type.template As<ENormalRankBoardType>(), response);
}

}  // namespace

// Profiles.

void PlayerSystem::RequestSelfPlayerInfo(Engine::Callback<void(const MiniInfo&)> callback) {
    HOTFIX(RequestSelfPlayerInfo, callback);
    // Callbacks pile up until an answer comes, and one successful answer serves them all.
    if (callback) _queries->onRecvSelfPlayerInfo.push_back(callback);
    Load<Wire::MSG_CL2GS_LOAD_PLAYER_MINI_REQUEST>(false);
}

void PlayerSystem::OnSelfPlayerMini(const Wire::MSG_GS2CL_LOAD_PLAYER_MINI_RESPONSE& response) {
    HOTFIX(OnSelfPlayerMini, response);
    // The callbacks stay queued after a failure and are called at the next successful answer.
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The object is made once and then updated in place, so pointers handed out here see later
    // updates too.
    if (!_selfPlayerMiniInfo) _selfPlayerMiniInfo = std::make_shared<PlayerMiniInfo>();
    if (response.mini) _selfPlayerMiniInfo->Update(*response.mini);
    // The list is emptied before the first callback runs. A callback that asks again is thus
    // queued for the next answer, instead of changing the vector while it is being walked.
    for (const auto& callback : std::exchange(_queries->onRecvSelfPlayerInfo, {})) callback(_selfPlayerMiniInfo);
    EventSystem::Instance().SendEvent(SelfMiniInfoUpdated::Alloc());
}

PlayerSystem::Request<PlayerMiniInfo> PlayerSystem::RequestOtherPlayerInfo(const std::string& playerName, bool block) {
    HOTFIX(RequestOtherPlayerInfo, playerName, block);
    const auto request = std::make_shared<Wire::MSG_CL2GS_QUERY_PLAYER_MINI_REQUEST>();
    request->playerName = playerName;
    _queries->miniPlayerBlock = block;
    // The name is kept because the answer for a missing player may come back without one.
    // OnPlayerMini then falls back on it.
    if (block) _queries->miniPlayerName = playerName;
    Inquire(request);
    return _queries->profiles.Add(playerName);
}

void PlayerSystem::OnPlayerMini(const Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE& response) {
    HOTFIX(OnPlayerMini, response);
    const std::string& name = response.playerName;
    if (response.nResult == EErrorCode::eEC_Mini_NoSuchPlayer) {
        // A blocking question stays silent, as its asker learns of the missing player from the
        // request itself.
        if (!_queries->miniPlayerBlock)
            HintManager::PushHintMessage("{MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSEeEC_Mini_NoSuchPlayer}");
        // Waiters are found by name. If the answer has an empty name and the last question was a
        // blocking one for "Ann", "Ann" is marked as empty. A name given in the answer takes
        // precedence.
        _queries->profiles.Empty(name.empty() && _queries->miniPlayerBlock ? _queries->miniPlayerName : name);
    }
    // The case of a missing player also ends here, after its handling above.
    if (response.nResult != EErrorCode::eEC_Success) return;
    _queries->profiles.Update(name, response);
    // A profile may bring the portrait along, which then also updates the list used by
    // RequestOtherHeadInfo.
    if (response.playerPhoto) _queries->portraits.Update(name, *response.playerPhoto);
    if (name != _playerName.Value()) return;
    // A new object is made here, unlike in OnSelfPlayerMini, so holders of the earlier pointer
    // keep the old values.
    _selfPlayerMiniInfo = std::make_shared<PlayerMiniInfo>();
    _selfPlayerMiniInfo->Update(response);
    EventSystem::Instance().SendEvent(SelfMiniInfoUpdated::Alloc());
}

// The callback runs once on every path that reaches its end. Its first argument is true only if a
// question was sent and finished in time; a known profile, a name marked as empty and a timeout
// give false. The profile is null for a missing player or a timeout.
Engine::Routine PlayerSystem::RequestPlayerInfo(std::string playerName, OnPlayerInfo callback) {
    HOTFIX_ROUTINE(RequestPlayerInfo, playerName, callback);
    const bool isNobody = _queries->profiles.IsEmpty(playerName);
    if (const MiniInfo known = _queries->profiles.Get(playerName); known || isNobody) {
        callback(false, isNobody ? nullptr : known);
        co_return;
    }
    const Engine::Ref<PlayerSystem> self = this;  // the caller's routine may outlive the subsystem
    const Request<PlayerMiniInfo> request = RequestOtherPlayerInfo(playerName, true);
    for (const Core::Stopwatch waited; !request->IsDone();) {
        // The time is looked at once per frame, so the wait can exceed the limit by up to a frame.
        if (waited.Elapsed() > std::chrono::seconds(s_QUERY_MINI_PLAYER_TIMEOUT)) {
            // Only the access to _queries depends on the system still being alive. The callback is
            // called regardless, so the caller is not left waiting.
            if (self) _queries->profiles.Remove(playerName);
            callback(false, nullptr);
            co_return;
        }
        co_await Engine::NextFrame();
    }
    co_await Engine::NextFrame();
    callback(true, request->IsEmpty() ? nullptr : request->Info());
}

PlayerSystem::MiniInfo PlayerSystem::GetLocalPlayerInfo(const std::string& playerName) const {
    HOTFIX(GetLocalPlayerInfo, playerName);
    // Asks the server nothing. The player's own name is answered from _selfPlayerMiniInfo, which
    // is null until the first profile has arrived.
    return playerName == _playerName.Value() ? _selfPlayerMiniInfo : _queries->profiles.Get(playerName);
}

void PlayerSystem::ClearEmptyPlayerInfo() {
    HOTFIX(ClearEmptyPlayerInfo);
    // RequestPlayerInfo answers null for a name marked as empty without asking. Clearing the marks
    // lets such names be asked about again.
    _queries->profiles.ClearEmptyList();
}

// Portraits.

PlayerSystem::Request<PlayerHeadInfo> PlayerSystem::RequestOtherHeadInfo(const std::string& playerName) {
    HOTFIX(RequestOtherHeadInfo, playerName);
    constexpr double FreshSeconds = 1800;
    Request<PlayerHeadInfo> request = _queries->portraits.Add(playerName);
    // A portrait 1700 seconds old is reused, one 1900 seconds old is queued for RequestPhotos, and
    // exactly 1800 still counts as fresh. Add must return a request that already has an Info,
    // since it is read at once.
    if ((Core::DateTime::UtcNow() - request->Info()->updateTime).TotalSeconds() > FreshSeconds)
        _queries->reqPhotoList.push_back(playerName);
    else
        request->Update(request->Info());
    return request;
}

void PlayerSystem::RequestPhotos() {
    // While there is no connection the names stay in the list and go out with a later call.
    if (_queries->reqPhotoList.empty() || !IsConnected()) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_QUERY_PLAYER_PHOTO_REQUEST>();
    // Taking the names also empties the list, so the next call does not ask for them again.
    request->playerNames = std::exchange(_queries->reqPhotoList, {});
    Inquire(request, false);
}

void PlayerSystem::OnPlayerPhotos(const Wire::MSG_GS2CL_QUERY_PLAYER_PHOTO_RESPONSE& response) {
    HOTFIX(OnPlayerPhotos, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Entries that are null or have no photo are passed over, and their waiting requests are not
    // updated.
    for (const auto& entry : response.phtots)
        if (entry && entry->photo) _queries->portraits.Update(entry->name, *entry->photo);
}

// Boards and the search.

PlayerSystem::Request<PlayerRankBoardInfoList> PlayerSystem::RequestPlayerRankInfo(ENormalRankBoardType type,
                                                                                   int kingdomId) {
    HOTFIX(RequestPlayerRankInfo, type, kingdomId);
    Inquire(BoardRequest<Wire::MSG_CL2GS_LOAD_PLAYER_RANK_BOARD_REQUEST>(type, kingdomId));
    return _queries->playerBoards.Add(type);
}

PlayerSystem::Request<GuildRankBoardInfoList> PlayerSystem::RequestGuildRankInfo(ENormalRankBoardType type,
                                                                                 int kingdomId) {
    HOTFIX(RequestGuildRankInfo, type, kingdomId);
    Inquire(BoardRequest<Wire::MSG_CL2GS_LOAD_GUILD_RANK_BOARD_REQUEST>(type, kingdomId));
    return _queries->guildBoards.Add(type);
}

void PlayerSystem::OnPlayerRankBoard(const Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE& response) {
    HOTFIX(OnPlayerRankBoard, response);
    UpdateBoard(_queries->playerBoards, response);
}

void PlayerSystem::OnGuildRankBoard(const Wire::MSG_GS2CL_LOAD_GUILD_RANK_BOARD_RESPONSE& response) {
    HOTFIX(OnGuildRankBoard, response);
    UpdateBoard(_queries->guildBoards, response);
}

void PlayerSystem::RequestSearchPlayer(const std::string& keyword, const std::string& mark) {
    HOTFIX(RequestSearchPlayer, keyword, mark);
    const auto request = std::make_shared<Wire::MSG_CL2GS_QUERY_PLAYER_REQUEST>();
    request->keyworks = keyword;
    // An empty mark is not written at all, so the field stays unset in the request.
    if (!mark.empty()) request->mark = mark;
    Inquire(request);
}

void PlayerSystem::OnSearchPlayer(const Wire::MSG_GS2CL_QUERY_PLAYER_RESPONSE& response) {
    HOTFIX(OnSearchPlayer, response);
    if (response.nResult != EErrorCode::eEC_Success) return Debug::LogError("query player response failed !!");
    // The response is only borrowed for this call, so the event gets its own copy, which may live
    // longer.
    usedEventSystem().SendEvent(
        SearchPlayerRecvEvent::Allocate(std::make_shared<Wire::MSG_GS2CL_QUERY_PLAYER_RESPONSE>(response)));
}

// Statistics.

void PlayerSystem::RequestStatistics() {
    HOTFIX(RequestStatistics);
    Load<Wire::MSG_CL2GS_QUERY_STATISTICS_REQUEST>();
}

void PlayerSystem::OnStatistics(const Wire::MSG_GS2CL_QUERY_STATISTICS_RESPONSE& response) {
    HOTFIX(OnStatistics, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    _statisticsInfo = response.statisticsData;
    AnnounceStatistics();
}

void PlayerSystem::OnStatisticsNotify(const Wire::MSG_GS2CL_UPDATE_STATISTICS_NOTIFY& notify) {
    HOTFIX(OnStatisticsNotify, notify);
    using Utility::SocialCenter::SocialCenterData;
    const auto& news = notify.statisticsData;
    if (!_statisticsInfo) {
        // The first news becomes the base for later merges. No score is sent in this case, and if
        // the news is null the statistics stay null.
        _statisticsInfo = news;
    } else if (news) {
        // The news is encoded and merged into the present record, so _statisticsInfo keeps
        // pointing to the same object, unlike in OnStatistics, which replaces it.
        Protocol::Merge(*_statisticsInfo, Protocol::Encode(*news));
        // The score is sent only if this notify carries sinkShip, and it is the number from the
        // notify itself.
        if (news->sinkShip.Specified())
            EventSystem::Instance().SendEvent(SocialScoreEvent::Allocate(
                SocialCenterData::GetLeaderBoard(SocialCenterData::LeaderBoardType::SinkShip), news->sinkShip));
    }
    AnnounceStatistics();
}

void PlayerSystem::AnnounceStatistics() {
    // Both callers store the statistics first, so listeners find the new state when the event
    // reaches them.
    usedEventSystem().SendEvent(OnStatisticsUpdated::Alloc());
    OrvSdk::AppsFlyerEvent::CheckStatisticsInfoAppsFlyerEvent();
}

/*
 * Keeps a local copy of the player's tutorial flags and quests in step with the server. A
 * connection requests both, and the answers fill _newbieFlag and _newbieQuests, on which
 * DoInitProcess waits. Finished flags are queued and go out from OnUpdate, and they stay in
 * _unconfirmed until a later load shows that the server has them. Quest rewards are matched to
 * their callbacks by order. A chapter's reward leads through the reward window and a film to
 * OnChapterMovieEnd, which announces the next chapter.
 */
#include "tutorial/NewbieSystem.h"

#include "account/sdk/AppsFlyerEvent.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/web/MovieViewUI.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/TutorialEvents.h"
#include "events/properties/PropertyManager.h"
#include "net/ConnectionInfo.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Store.h"
#include "services/input/LocalPmCmdEvent.h"
#include "store/StoreSystem.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieWindowData.h"
#include "tutorial/perform/PerformController.h"
#include "ui/windows/UIManager.h"

using Utility::Scene::SceneBundle;
using Utility::Scene::SceneType;

REGISTER_SUBSYSTEM(NewbieSystem);

namespace {

/// No table has so many flags; the copy does not grow beyond it.
constexpr int MostFlags = 1 << 16;

constexpr std::chrono::seconds LongestSilence{30};  ///< as long as he sees that an answer is awaited

}  // namespace

NewbieSystem::NewbieSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
}

void NewbieSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&NewbieSystem::OnFlags);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_NEWBIE_SET_MARK_RESPONSE);
    Handle(&NewbieSystem::OnQuestInfo);
    Handle(&NewbieSystem::OnQuestReward);
    Handle(&NewbieSystem::OnChapterReward);
    Handle(&NewbieSystem::OnQuestNotify);
    Handle(&NewbieSystem::OnQuestBattle);
    usedPropertyManager().AddProperty(PropertyKey::AnyNewbieQuestFinished, _anyNewbieQuestFinished);
    SetReady(true);

    // Entering the first scene past the login asks for the quests, and the finish of that scene
    // change removes the listener, so later changes ask nothing. A change that ends in the login
    // scene leaves _hasRequestQuest false and the listener in place.
    _listener.OnEnterTargetScene = {this, [this](SceneType, SceneType to, const SceneBundle&) {
                                        if (to == SceneType::InitialScene || to == SceneType::LoginScene) return;
                                        RequestNewbieQuestInfo();
                                        _hasRequestQuest = true;
                                    }};
    _listener.OnFinish = {this, [this](bool, SceneType, SceneType, const SceneBundle&) {
                              if (_hasRequestQuest) StopListeningToScenes();
                          }};
    SceneManager::Instance()->AddSceneChangeListener(_listener);

    EventSystem& bus = usedEventSystem();
    bus.RegisterListenerWithObject<OnSpaceInfoChanged>(&NewbieSystem::OnBuildingsChanged, this);
    bus.RegisterListenerWithObject<OnReceiveSpaceInfo>(&NewbieSystem::OnBuildingsChanged, this);
    bus.RegisterListenerWithTagAndObject<LocalPmCmdEvent>(&NewbieSystem::ClearAllFlags, this, "clearallnewbieflag");
}

// Takes back what OnAttached registered elsewhere: the bus and the scene manager hold callbacks
// into this object, and the property manager was given one of its fields.
void NewbieSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
    usedPropertyManager().RemoveProperty(PropertyKey::AnyNewbieQuestFinished);
    StopListeningToScenes();
}

void NewbieSystem::StopListeningToScenes() {
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
}

void NewbieSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Whatever was asked before this connection gets no answer on it, so its callbacks hear false
    // now.
    EndRewardRequests();
    const std::uint64_t playerId = ConnectionInfo().PlayerId;
    // Another player must not inherit these flags, or OnFlags would set them for him. The same
    // player keeps them, so that they can be sent again.
    if (std::exchange(_playerId, playerId) != playerId) _unconfirmed.clear();
    SetReady(false);
    RequestNewbieFlag();
    RequestNewbieQuestInfo();
}

void NewbieSystem::OnDisconnected(NetSystem::DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    // Without the copy OnUpdate holds back new requests, and OnFlags accepts the next answer.
    _newbieFlag.reset();
    // These never went out. With 0 losses they join the flags that OnFlags sends after the next
    // load.
    for (const int id : std::exchange(_allRequests, {})) _unconfirmed[id] = 0;
    EndRewardRequests();
}

void NewbieSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

bool NewbieSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // Nothing sets _areQuestsLoaded back, so after a reconnection only the flags are waited for.
    return HasNewbieFlags() && _areQuestsLoaded;
}

void NewbieSystem::OnUpdate() {
    HOTFIX(OnUpdate);
    DropOverdueRewardRequests();
    ShowChapterReward();
    if (!_newbieFlag) return;
    // The queue is emptied before the loop, so a request made meanwhile waits for the next frame
    // and does not disturb the iteration.
    for (const int id : std::exchange(_allRequests, {})) {
        SetFlag(id, true);
        Debug::LogFormat("完成新手標記[{0}]", id);
    }
}

// Flags.

void NewbieSystem::RequestNewbieFlag() {
    HOTFIX(RequestNewbieFlag);
    Load<Wire::MSG_CL2GS_NEWBIE_LOAD_REQUEST>();
}

void NewbieSystem::OnFlags(const Wire::MSG_GS2CL_NEWBIE_LOAD_RESPONSE& response) {
    HOTFIX(OnFlags, response);
    // A slow server is asked twice. Its second answer does not know the flags that were set after the first.
    if (response.nResult != EErrorCode::eEC_Success || _newbieFlag) return;
    // A success without newbieInfo still counts as loaded, with an empty set of marks. The new
    // copy must stand before the loop below compares against it.
    _newbieFlag.emplace(response.newbieInfo ? std::span(response.newbieInfo->mark) : std::span<std::uint64_t>());
    // Flags that the server now reports drop out of the list; the others are set here again and
    // stay in it with one more loss. A flag set with 0 is stored as 1 by the first load that lacks
    // it, and 0 is compared with QuietRefusals; the next such load stores 2 and compares 1. Once
    // the limit is reached the flag is set only in the local copy.
    for (const auto& [id, losses] : std::exchange(_unconfirmed, {})) {
        if (GetNewbieFlagState(id)) continue;
        SetLocalFlag(id, true);
        _unconfirmed[id] = losses + 1;
        // It may be what breaks each connection, and that must not keep the player out.
        if (losses < QuietRefusals) SendMark(id, true);
    }
    OrvSdk::AppsFlyerEvent::CheckChapterAppsFlyerEvent();
}

bool NewbieSystem::GetNewbieFlagState(int flagId) const {
    HOTFIX(GetNewbieFlagState, flagId);
    // The copy may be shorter than the ids in use, so an id beyond its count reads as not set.
    return _newbieFlag && flagId >= 0 && flagId < _newbieFlag->Count() && _newbieFlag->Get(flagId);
}

void NewbieSystem::RequestFinishNewbie(int id) {
    HOTFIX(RequestFinishNewbie, id);
    _allRequests.push_back(id);
}

void NewbieSystem::RequestResetFlag(int id) {
    HOTFIX(RequestResetFlag, id);
    SetFlag(id, false);
    Debug::LogFormat("重置新手標記[{0}]", id);
}

// Sends the change and applies it here without waiting for an answer. A cleared flag must leave
// _unconfirmed, otherwise the next load, which lacks it, would set it again.
void NewbieSystem::SetFlag(int id, bool isSet) {
    SendMark(id, isSet);
    SetLocalFlag(id, isSet);
    if (isSet)
        _unconfirmed[id] = 0;
    else
        _unconfirmed.erase(id);
}

void NewbieSystem::SendMark(int id, bool isSet) {
    const auto request = std::make_shared<Wire::MSG_CL2GS_NEWBIE_SET_MARK_REQUEST>();
    request->bitIndex = id;
    request->bitValue = isSet ? 1 : 0;
    Load(request);
}

void NewbieSystem::SetLocalFlag(int id, bool isSet) {
    // Before the load there is no copy to change. Ids run from 0 to 65535 here; others leave the
    // copy as it is, though SendMark has already sent them.
    if (!_newbieFlag || id < 0 || id >= MostFlags) return;
    // The copy must hold the id before it is set: id 70 needs 71 flags.
    _newbieFlag->GrowTo(id + 1);
    _newbieFlag->Set(id, isSet);
}

void NewbieSystem::ClearAllFlags() {
    HOTFIX(ClearAllFlags);
    if (!_newbieFlag) return;
    for (int id = 0; id < _newbieFlag->Count(); ++id)
        if (_newbieFlag->Get(id)) SendMark(id, false);
    // OnFlags ignores an answer while a copy exists, so it has to go before the new request.
    // _unconfirmed goes too, or the answer would bring the cleared flags back.
    _newbieFlag.reset();
    _unconfirmed.clear();
    RequestNewbieFlag();
}

// Quests.

void NewbieSystem::RequestNewbieQuestInfo() {
    HOTFIX(RequestNewbieQuestInfo);
    Load<Wire::MSG_CL2GS_NEWBIE_QUEST_INFO_REQUEST>();
}

void NewbieSystem::OnQuestInfo(const Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE& response) {
    HOTFIX(OnQuestInfo, response);
    // After a failure the quests known so far stay, and a first login goes on waiting.
    if (response.nResult != EErrorCode::eEC_Success) return;
    _areQuestsLoaded = true;
    _newbieQuests.Update(response.chapterQuestState, response.questState);
    AnnounceQuests();
}

void NewbieSystem::OnQuestNotify(const Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_NOTIFY& notify) {
    HOTFIX(OnQuestNotify, notify);
    _newbieQuests.UpdateModifiedChapters(notify.chapterQuestState);
    _newbieQuests.UpdateModifiedQuests(notify.questState);
    AnnounceQuests();
}

// A chapter's condition can depend on the buildings, so the recommendation is worked out anew from
// the known quests, without asking the server.
void NewbieSystem::OnBuildingsChanged() {
    HOTFIX(OnBuildingsChanged);
    _newbieQuests.UpdateOutsideQuest();
}

void NewbieSystem::RefreshAnyQuestFinished() {
    HOTFIX(RefreshAnyQuestFinished);
    // IsChapterComplete is also true without a chapter. Without the check of the id the property
    // would stay true once all chapters are awarded.
    const bool isChapterDue = _newbieQuests.CurrentChapterId() != 0 && _newbieQuests.IsChapterComplete();
    _anyNewbieQuestFinished.SetValue(isChapterDue || _newbieQuests.QuestRewardCount() > 0);
}

// The property changes first, so that listeners of the event already read the new value.
void NewbieSystem::AnnounceQuests() {
    RefreshAnyQuestFinished();
    usedEventSystem().SendEvent(NewbieQuestEvent::Allocate(NewbieQuestEventKind::QuestUpdated));
}

void NewbieSystem::RequestGetNewbieReward(int questId, RewardCallback onAnswered) {
    HOTFIX(RequestGetNewbieReward, questId, onAnswered);
    _rewardRequests.push_back({std::move(onAnswered), {}});
    const auto request = std::make_shared<Wire::MSG_CL2GS_NEWBIE_QUEST_GET_REWARD_REQUEST>();
    request->questId = questId;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_NEWBIE_QUEST_GET_REWARD_RESPONSE);
}

void NewbieSystem::OnQuestReward(const Wire::MSG_GS2CL_NEWBIE_QUEST_GET_REWARD_RESPONSE& response) {
    HOTFIX(OnQuestReward, response);
    const bool isGiven = response.nResult == EErrorCode::eEC_Success;
    if (isGiven) {
        // The quests are brought up to date before the callback runs, so it sees the new states.
        _newbieQuests.UpdateModifiedQuests(response.questState);
        AnnounceQuests();
    }
    // The request may have ended already, as overdue or with its connection.
    if (!_rewardRequests.empty()) EndFirstRewardRequest(isGiven);
}

void NewbieSystem::EndFirstRewardRequest(bool isGiven) {
    // The callback is taken out and its entry removed before the call, because it may ask for
    // another reward and so change the queue.
    const RewardCallback onAnswered = std::move(_rewardRequests.front().onAnswered);
    _rewardRequests.pop_front();
    onAnswered(isGiven);
}

void NewbieSystem::DropOverdueRewardRequests() {
    // Requests are appended, so the oldest is in front and the loop can stop at the first young
    // one. With ages of 40, 31 and 5 seconds two end with false and the third stays.
    while (!_rewardRequests.empty() && _rewardRequests.front().age.Elapsed() > LongestSilence)
        EndFirstRewardRequest(false);
}

void NewbieSystem::EndRewardRequests() {
    HOTFIX(EndRewardRequests);
    // Requests that a callback adds go into the emptied queue and are not ended by this loop.
    for (const auto& request : std::exchange(_rewardRequests, {})) request.onAnswered(false);
}

void NewbieSystem::RequestNewbieQuestPVP(int questId) {
    HOTFIX(RequestNewbieQuestPVP, questId);
    // The id of an earlier battle must not pass for the new one; after a refusal there is none.
    _questBattleId.reset();
    const auto request = std::make_shared<Wire::MSG_CL2GS_NEWBIE_QUEST_PVP_REQUEST>();
    request->questId = questId;
    SendAndShowLoadingMask(request);
}

void NewbieSystem::OnQuestBattle(const Wire::MSG_GS2CL_NEWBIE_QUEST_PVP_RESPONSE& response) {
    HOTFIX(OnQuestBattle, response);
    if (response.nResult == EErrorCode::eEC_Success) _questBattleId = response.n64BattleId;
}

// The end of a chapter: its reward, its film, and then the next one.

void NewbieSystem::RequestChapterReward() {
    HOTFIX(RequestChapterReward);
    const auto request = std::make_shared<Wire::MSG_CL2GS_NEWBIE_CHAPTER_QUEST_GET_REWARD_REQUEST>();
    // The id is remembered because the answer updates the chapters, after which CurrentChapterId
    // may already name the next one.
    request->chapterQuestId = _chapterId = _newbieQuests.CurrentChapterId();
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_NEWBIE_CHAPTER_QUEST_GET_REWARD_RESPONSE);
}

void NewbieSystem::OnChapterReward(const Wire::MSG_GS2CL_NEWBIE_CHAPTER_QUEST_GET_REWARD_RESPONSE& response) {
    HOTFIX(OnChapterReward, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    _newbieQuests.UpdateModifiedChapters(response.chapterQuestState);
    RefreshAnyQuestFinished();
    // With lockShow set only the data change: no window closes or opens, and OnNewbieChapterEnd is
    // not sent.
    if (NewbieManager::Instance()->lockShow) return;
    UIManager::Instance()->DestroyUI(UIName::NewbieQuestUI, false, true);
    _rewardedChapterId = _chapterId;
    ShowChapterReward();
    usedEventSystem().SendEvent(OnNewbieChapterEnd::Allocate(_chapterId));
    OrvSdk::AppsFlyerEvent::CheckChapterAppsFlyerEvent();
}

void NewbieSystem::ShowChapterReward() {
    HOTFIX(ShowChapterReward);
    // During a lesson the window manager takes no windows that follow each other.
    if (_rewardedChapterId == 0 || NewbieManager::Instance()->PerformController().IsBusy()) return;
    // Taking the id out makes the reward appear once, though OnUpdate calls this each frame. An id
    // without a row in the table is used up as well, and no window or film follows.
    const auto* const chapter = TableManager::NewbieSettings::Get(std::exchange(_rewardedChapterId, 0));
    if (!chapter) return;
    const NewbieRewardInfo reward{chapter->RewardIndex,
                                  {this, [this, chapter] { ShowChapterMovie(chapter->AnimateID); }}};
    UIManager::Instance()->ShowSeqence(UIName::NewbieRewardUI, Engine::MakeData(reward));
}

void NewbieSystem::ShowChapterMovie(int movieId) {
    HOTFIX(ShowChapterMovie, movieId);
    const auto film = std::make_shared<MovieViewInitData>();
    film->movieFileId = movieId;
    film->onVideoEnd = {this, &NewbieSystem::OnChapterMovieEnd};
    UIManager::Instance()->ShowSeqence(UIName::MovieViewUI, film);
}

void NewbieSystem::OnChapterMovieEnd() {
    HOTFIX(OnChapterMovieEnd);
    // Only now do listeners hear of the new chapter; OnChapterReward refreshed the property
    // without an event.
    usedEventSystem().SendEvent(NewbieQuestEvent::Allocate(NewbieQuestEventKind::ChapterUpdated));
    // The windows below get their turn only when this returns false.
    if (NewbieManager::Instance()->CheckNewbieChapter(true)) return;
    if (auto* const player = GetOtherSystem<PlayerSystem>()) {
        player->CheckShowVip();
        player->EnableShowLevel = true;
        player->CheckShowLevelUp();
    }
    if (auto* const store = GetOtherSystem<StoreSystem>(); store && store->CheckWaitingLimitPackage())
        UIManager::Instance()->ShowSeqence(UIName::StorePopUI);
}

/*
 * Keeps the player's progress in the stages as the server reports it, and takes a stage battle
 * through its exchange with the server. After each connection it loads the stage records and the
 * star rewards into two dictionaries, which the queries read, and it announces changes by events.
 * A battle goes through scouting, preparing and reporting its result: the scout answer brings the
 * battle id that preparing needs. The report is kept until the server's verdict or a new scout
 * answer arrives, and while a verdict is due no new stage is scouted.
 */
#include "battle/stage/BattleSystem.h"

#include <algorithm>
#include <stdexcept>

#include "account/sdk/AppsFlyerEvent.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SubsystemClasses.h"
#include "battle/driver/armies/BattleInfoResponse.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleType.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/StageEvents.h"
#include "events/properties/PropertyManager.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "services/input/LocalPmCmdEvent.h"
#include "social/mail/MailSystem.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/StageSettings.h"
#include "ui/hints/HintManager.h"

using TableManager::PVEStageSetting;
using TableManager::PVEStageSettings;

REGISTER_SUBSYSTEM(BattleSystem);

namespace {

// Each name serves as the tag under which the listener is registered and as the key by which
// HandlePmCmd tells the commands apart.
constexpr const char* ShowShipCount = "showshipcount";
constexpr const char* ShowShipPower = "showshippower";

void NoteRequest(const std::string& name) {
    Engine::Runtime::Current().GetLog().Write(Engine::LogLevel::Warning, "[戰鬥相關訊息]" + name);
}

void EnterStage(const PVEStageSetting& stage, const Wire::MSG_GS2CL_STAGE_SCOUT_RESPONSE& response, bool force) {
    using Engine::MakeData;
    // One key made of chapter and unit names the unit mapping, the navigation mesh and the
    // terrain, so the three files of a stage have to share it.
    const std::string name = GameLogic::StageFileKey(stage.Chapter, stage.Unit);
    SceneManager::Instance()->LoadScene(
        Utility::Scene::SceneType::BattleScene,
        Utility::Scene::MakeSceneBundle({
            {"RandomSeed", MakeData(response.nRandomSeed.Value())},
            {"BattleId", MakeData(response.n64BattleId.Value())},
            {"StaticBattleInfo", MakeData(Core::Format(BattleSystem::PATH_UNITMAPPING, name))},
            {"NavMeshData", MakeData(Core::Format(BattleSystem::PATH_NAVMESH_DATA, name))},
            {"Terrain", MakeData(Core::Format(BattleSystem::PATH_TERRAIN_TEMPLATE, name))},
            {"StageName", MakeData(name)},
            {std::string(ConstantDefine::BattleKeyType), MakeData(BattleType::Stage)},
            {std::string(ConstantDefine::BattleKeyStageId), MakeData(stage.StageId)},
            {std::string(ConstantDefine::BattleKeyWaitForResponse), MakeData(1)},
        }),
        force);
}

// An item that the table lacks is logged and skipped, and the rest of the goods are still shown.
void TellReward(const auto& goods) {
    for (const auto& reward : goods) {
        if (const auto* const item = TableManager::ItemSettings::Get(reward->id))
            HintManager::PushHintMessage(HintType::Mission,
                                         Core::Format("{0} x {1}", item->FullName(), reward->amount.Value()));
        else
            Debug::LogErrorFormat("A reward of the stages names the unknown item {0}", reward->id.Value());
    }
}

/// As the player sees it, who attacks.
EBattleResult OnTheWire(GameLogic::BattleResult result) {
    switch (result) {
        case GameLogic::BattleResult::Defender:
            return EBattleResult::eBattleResult_Lose;
        case GameLogic::BattleResult::Attacker:
            return EBattleResult::eBattleResult_Win;
        case GameLogic::BattleResult::Draw:
            return EBattleResult::eBattleResult_TimeOut;
    }
    // Reached by a value outside the three cases. The switch has no default, so that a compiler
    // can point out an enumerator that was added and not handled.
    return EBattleResult::eBattleResult_Exception;
}

}  // namespace

BattleSystem::BattleSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

void BattleSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&BattleSystem::RcvScoutResponse);
    Handle(&BattleSystem::RcvStageLoad);
    Handle(&BattleSystem::RcvStagePrepare);
    Handle(&BattleSystem::RcvStageFinish);
    Handle(&BattleSystem::RcvSweepResult);
    Handle(&BattleSystem::RcvStarReward);
    Handle(&BattleSystem::OnStarRewardLoaded);
    Handle(&BattleSystem::RcvStageInfoNotify);
    // Published under a key, so that others can follow the count without knowing this subsystem.
    usedPropertyManager().AddProperty(PropertyKey::PVEItemCount, _usePVEItemCount);
    for (const std::string command : {ShowShipCount, ShowShipPower})
        usedEventSystem().RegisterListenerWithTagAndObject(&BattleSystem::HandlePmCmd, this, command);
}

// Takes back the property and the listeners, which refer to this object and must not outlive it.
void BattleSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedPropertyManager().RemoveProperty(PropertyKey::PVEItemCount);
    usedEventSystem().UnregisterAll(this);
}

void BattleSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Lets DoInitProcess load everything again, as the records may have changed while the client
    // was away.
    _requsetDone = false;
    _sinceConnection.Restart();
    // Counted since the last report, for IsVerdictDue to recognise a connection that keeps
    // breaking.
    ++_connectionsSinceReport;
}

bool BattleSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The exchange sends the two requests once per connection, however often this is called.
    // Returning true means only that they are out; RcvStageLoad reports readiness.
    if (std::exchange(_requsetDone, true)) return true;
    RequestStageLoad();
    RequestLoadStarReward();
    return true;
}

void BattleSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

// Null for a stage of which the server has sent no record.
std::shared_ptr<Wire::StageInfo> BattleSystem::GetStageInfo(int stagId) const {
    HOTFIX(GetStageInfo, stagId);
    const auto found = _dicStageInfo.find(stagId);
    return found != _dicStageInfo.end() ? found->second : nullptr;
}

// A stage without a record counts as one with no stars, so the queries built on this need no null
// check.
int BattleSystem::GetStageProgress(int stageId) const {
    HOTFIX(GetStageProgress, stageId);
    const auto info = GetStageInfo(stageId);
    return info ? info->stars.Value() : 0;
}

bool BattleSystem::IsStageCompleted(int stageId) const {
    HOTFIX(IsStageCompleted, stageId);
    return GetStageProgress(stageId) != 0;
}

// Sweeping takes the full three stars, whereas one star is enough to complete a stage.
bool BattleSystem::IsStageCanSweep(int stageId) const {
    HOTFIX(IsStageCanSweep, stageId);
    return GetStageProgress(stageId) == 3;
}

// A stage whose precondition is 0 is open from the start, and one that the table lacks stays
// locked.
bool BattleSystem::IsStageUnlock(int stageId) const {
    HOTFIX(IsStageUnlock, stageId);
    const auto* const stage = PVEStageSettings::Get(stageId);
    return stage && (stage->Precondition == 0 || GetStageProgress(stage->Precondition) > 0);
}

int BattleSystem::GetLatestStageId() const {
    HOTFIX(GetLatestStageId);
    // Searches from the highest id down, which relies on the dictionary being sorted by id.
    const auto highest = std::find_if(_dicStageInfo.rbegin(), _dicStageInfo.rend(),
                                      [](const auto& entry) { return entry.second->stars > 0; });
    if (highest == _dicStageInfo.rend()) return 1;
    // With stars up to stage 7 the answer is 8, or 7 if the table has no stage 8. A player without
    // stars gets stage 1.
    return PVEStageSettings::Has(highest->first + 1) ? highest->first + 1 : highest->first;
}

// Without the player subsystem the table's limit stands alone.
int BattleSystem::GetStageLimit(const PVEStageSetting& stageSetting) {
    HOTFIX(GetStageLimit, stageSetting);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    return stageSetting.Limit + (player ? player->StageLimitBonus().Value() : 0);
}

// With a limit of 5 and 2 plays recorded, 3 are left. A limit of NoPlayLimit or more means that
// plays are not counted, and is returned as it is.
int BattleSystem::GetStageLimitTime(int stageId) {
    HOTFIX(GetStageLimitTime, stageId);
    const auto* const stage = PVEStageSettings::Get(stageId);
    if (!stage) return 0;
    const int limit = GetStageLimit(*stage);
    const auto info = GetStageInfo(stageId);
    // He may have played more often under a bonus that has ended.
    return limit >= NoPlayLimit || !info ? limit : std::max(0, limit - info->limit);
}

int BattleSystem::GetMaxPlayTime(int stageId) {
    HOTFIX(GetMaxPlayTime, stageId);
    const auto* const stage = PVEStageSettings::Get(stageId);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    if (!stage || !player) return 0;
    const int playsLeft = GetStageLimitTime(stageId);
    // The scarcer of plays and stamina decides: 50 stamina at 12 each allow 4 plays, but with 3
    // plays left the answer is 3. A stage that costs nothing must skip the division.
    return stage->Stamina > 0 ? std::min(playsLeft, player->Stamina().Value() / stage->Stamina) : playsLeft;
}

// A chapter opens with its first stage, so the precondition of that stage governs the whole
// chapter.
bool BattleSystem::IsChapterUnlock(int chapter) const {
    HOTFIX(IsChapterUnlock, chapter);
    return TableManager::ChapterSettings::Has(chapter) &&
           IsStageUnlock(PVEStageSettings::GetChapterFirstStageId(chapter));
}

// Needs no null check, because UpdateStageInfo lets no empty record into the dictionary.
int BattleSystem::GetChapterProgress(int chapter) const {
    HOTFIX(GetChapterProgress, chapter);
    int stars = 0;
    for (const auto& [id, info] : _dicStageInfo)
        if (info->chapter == chapter) stars += info->stars;
    return stars;
}

// Counts the rewards that are reached but not yet claimed. With 25 stars the first two are
// reached, and if the first has been claimed the count is 1.
int BattleSystem::GetChapterRewardCount(int chapter, int progress) const {
    HOTFIX(GetChapterRewardCount, chapter, progress);
    constexpr int Rewards = 3, StarsPerReward = 10;
    int count = 0;
    for (int index = 1; index <= Rewards && index * StarsPerReward <= progress; ++index)
        if (!HasGotChapterReward(chapter, index)) ++count;
    return count;
}

// An index other than 1 to 3 counts as not claimed. The record needs no null check, since
// GetStarRewardInfo makes up a blank one.
bool BattleSystem::HasGotChapterReward(int chapter, int index) const {
    HOTFIX(HasGotChapterReward, chapter, index);
    const auto info = GetStarRewardInfo(chapter);
    return (index == 1 && info->star10 != 0) || (index == 2 && info->star20 != 0) || (index == 3 && info->star30 != 0);
}

std::shared_ptr<Wire::StarRewardInfo> BattleSystem::GetStarRewardInfo(int chapter) const {
    HOTFIX(GetStarRewardInfo, chapter);
    if (const auto found = _dicStarReward.find(chapter); found != _dicStarReward.end()) return found->second;
    // The blank record is not stored, so a query leaves the dictionary unchanged.
    const auto unclaimed = std::make_shared<Wire::StarRewardInfo>();
    unclaimed->chapter = chapter;
    return unclaimed;
}

void BattleSystem::RequestStageLoad() {
    HOTFIX(RequestStageLoad);
    Load<Wire::MSG_CL2GS_STAGE_LOAD_REQUEST>();
}

// Serves both the full load and the later notices. Stamina countdown and item count are taken only
// if the message specifies them, so an absent field does not overwrite a known value with a
// default.
void BattleSystem::TakeProgress(const auto& message) {
    const auto* const player = GetOtherSystem<PlayerSystem>();
    if (message.addStaminaCountdown.Specified() && player && player->StaminaState())
        player->StaminaState()->SetServerRemainSec(message.addStaminaCountdown);
    if (message.usePVEItemCount.Specified()) _usePVEItemCount.SetValue(message.usePVEItemCount);
    for (const auto& info : message.stageInfo) UpdateStageInfo(info);
}

void BattleSystem::RcvStageLoad(const Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE& response) {
    HOTFIX(RcvStageLoad, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        // Only a successful answer clears the old records. It has to happen before TakeProgress,
        // which adds and replaces records but removes none.
        _dicStageInfo.clear();
        TakeProgress(response);
        usedEventSystem().SendEvent(BattleSceneEvent::Alloc(BattleSceneEvent::BattleEventType::OnStageInfoLoaded));
    }
    // Set after a failure too, so that a refused load does not hold up the start of the client.
    SetReady(true);
}

// Merges the records into those at hand; stages that the notice does not name keep theirs.
void BattleSystem::RcvStageInfoNotify(const Wire::MSG_GS2CL_STAGE_INFO_NOTIFY& notify) {
    HOTFIX(RcvStageInfoNotify, notify);
    TakeProgress(notify);
    usedEventSystem().SendEvent(BattleSceneEvent::StageInfoUpdated());
}

void BattleSystem::UpdateStageInfo(const std::shared_ptr<Wire::StageInfo>& stageInfo) {
    HOTFIX(UpdateStageInfo, stageInfo);
    // Refuses a record that is null or names an unknown stage, which is what lets the queries use
    // the entries unchecked.
    if (!stageInfo || !PVEStageSettings::Has(stageInfo->id))
        return Debug::LogError("The server's record of a stage is missing or names an unknown one");
    // Replaces the whole record, so stars and plays always stem from the same message.
    _dicStageInfo[stageInfo->id] = stageInfo;
}

void BattleSystem::RequestLoadStarReward() {
    HOTFIX(RequestLoadStarReward);
    Load<Wire::MSG_CL2GS_STAGE_STAR_REWARD_LOAD_REQUEST>();
}

void BattleSystem::OnStarRewardLoaded(const Wire::MSG_GS2CL_STAGE_STAR_REWARD_LOAD_RESPONSE& response) {
    HOTFIX(OnStarRewardLoaded, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The answer lists the claims in full, so a chapter that it leaves out falls back to a blank
    // record.
    _dicStarReward.clear();
    for (const auto& info : response.rewardInfo) _dicStarReward[info->chapter] = info;
    usedEventSystem().SendEvent(BattleSceneEvent::Alloc(BattleSceneEvent::BattleEventType::OnStarRewardLoaded));
    usedEventSystem().SendEvent(OnChapterRewardUpdated::Allocate());
}

void BattleSystem::RequestStarReward(int chapter, int star) {
    HOTFIX(RequestStarReward, chapter, star);
    const auto request = std::make_shared<Wire::MSG_CL2GS_STAGE_STAR_REWARD_REQUEST>();
    request->chapter = chapter;
    request->star = star;
    SendAndShowLoadingMask(request);
}

void BattleSystem::RcvStarReward(const Wire::MSG_GS2CL_STAGE_STAR_REWARD_RESPONSE& response) {
    HOTFIX(RcvStarReward, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The claim itself is not noted here. The list is loaded afresh, and OnStarRewardLoaded then
    // tells the listeners.
    RequestLoadStarReward();
    TellReward(response.reward);
}

void BattleSystem::RequestSweepStage(int stageId, int count) {
    HOTFIX(RequestSweepStage, stageId, count);
    const auto request = std::make_shared<Wire::MSG_CL2GS_STAGE_WIPE_OUT_REQUEST>();
    request->stageId = stageId;
    request->count = count;
    SendAndShowLoadingMask(request);
}

void BattleSystem::RcvSweepResult(const Wire::MSG_GS2CL_STAGE_WIPE_OUT_RESPONSE& response) {
    HOTFIX(RcvSweepResult, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Comes before the event, so that a listener who asks for the plays left gets the number after
    // the sweep.
    UpdateStageInfo(response.stageInfo);
    usedEventSystem().SendEvent(BattleSceneEvent::Initialize(response));
}

void BattleSystem::RequestScoutStage(int stageId) {
    HOTFIX(RequestScoutStage, stageId);
    const auto* const stage = PVEStageSettings::Get(stageId);
    if (!stage) return;
    if (IsVerdictDue()) return AwaitLateResult();  // the server would forget the run that it has yet to judge
    NoteRequest("RequestScoutStage");
    const auto request = std::make_shared<Wire::MSG_CL2GS_STAGE_SCOUT_REQUEST>();
    request->stageId = stage->StageId;
    // A second answer tells that the first was a late one, to an earlier request, and the server has forgotten its run.
    _onScoutResponse = [stage, hasBegun = false](const auto& response) mutable {
        // The exchange yields false for the first answer and true for later ones, so only a
        // repeated answer forces the scene to load again.
        EnterStage(*stage, response, std::exchange(hasBegun, true));
    };
    // The callback is in place before the request leaves. It replaces that of an earlier request,
    // so an answer still on its way to that one would enter the stage chosen last.
    SendAndShowLoadingMask(request);
}

void BattleSystem::RcvScoutResponse(const Wire::MSG_GS2CL_STAGE_SCOUT_RESPONSE& response) {
    HOTFIX(RcvScoutResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Stored before the callback enters the scene, because RequestPrepareStage sends this id.
    _battleId = response.n64BattleId;
    // A new run ends the wait for an older verdict. The player is told of the loss only if a
    // report was still open.
    if (std::exchange(_stageFinishReq, nullptr)) {
        _isResultLate = false;
        HintManager::PushHintMessage("{Stage_ResultLost}");
    }
    if (_onScoutResponse) _onScoutResponse(response);
}

void BattleSystem::RequestPrepareStage(const std::vector<std::shared_ptr<Wire::ShipInfo>>& ships,
                                       const std::vector<int>& captains) {
    HOTFIX(RequestPrepareStage, ships, captains);
    // An id of 0 means that no stage has been scouted, so there is no run to prepare.
    if (_battleId == 0) return;
    NoteRequest("RequestPrepareStage");
    const auto request = std::make_shared<Wire::MSG_CL2GS_STAGE_PREPARE_REQUEST>();
    request->n64BattleId = _battleId;
    request->member = std::make_shared<Wire::TroopMemberInfo>();
    request->member->captains = captains;
    request->member->fleet = ships;
    request->fleetCount = {1, 1, 1, 1};
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_STAGE_PREPARE_RESPONSE);
}

void BattleSystem::RcvStagePrepare(const Wire::MSG_GS2CL_STAGE_PREPARE_RESPONSE& response) {
    // Two of the errors mean that this run cannot go on from here, and they share one event. Any
    // other failure raises none.
    HOTFIX(RcvStagePrepare, response);
    // The second: an answer was lost with the connection, and the server does not repeat it.
    if (response.nResult == EErrorCode::eEC_Stage_ScoutFirst ||
        response.nResult == EErrorCode::eEC_Stage_AlreadyPrepare)
        EventSystem::Instance().SendEvent(OnBattlePrepareErrorEvent::Allocate());
    else if (response.nResult == EErrorCode::eEC_Success)
        usedEventSystem().SendEvent(BattleSceneEvent::Initialize(response));
}

void BattleSystem::RequestStageFinishResult(std::int64_t battleId, int randomSeed, int battleTime,
                                            GameLogic::BattleResult result,
                                            const std::vector<std::shared_ptr<Wire::UserInputData>>& inputRecord,
                                            const std::shared_ptr<Wire::BattleResult>& battleResult) {
    HOTFIX(RequestStageFinishResult, battleId, randomSeed, battleTime, result, inputRecord, battleResult);
    NoteRequest("RequestStageFinishResult");
    const auto request = std::make_shared<Wire::MSG_CL2GS_STAGE_FINISH_REQUEST>();
    request->n64BattleId = battleId;
    request->nRandomSeed = randomSeed;
    request->nBattleResult = int(OnTheWire(result));
    request->userInputData = std::make_shared<Wire::AllUserInputData>();
    request->userInputData->battleTime = battleTime;
    request->userInputData->userInputData = inputRecord;
    request->battleResult = battleResult;
    // Kept for two purposes: it marks that a verdict is outstanding, and AwaitLateResult can send
    // the same report again.
    _stageFinishReq = request;
    _isResultLate = false;
    // The clock and the count of connections both start with this report, and IsVerdictDue
    // measures its patience by them.
    _sinceReport.Restart();
    _connectionsSinceReport = 0;
    Inquire(request);
}

/// A server that was out of reach has another minute, unless the connection breaks again and again.
bool BattleSystem::IsVerdictDue() const {
    HOTFIX(IsVerdictDue);
    using std::chrono::minutes;
    constexpr int MostConnections = 10;
    // No verdict is due without a kept report. One sent 7 minutes ago still counts if the
    // connection is 30 seconds old and at most the tenth since then; with the eleventh the wait is
    // over.
    return _stageFinishReq && (_sinceReport.Elapsed() < minutes(5) ||
                               (_sinceConnection.Elapsed() < minutes(1) && _connectionsSinceReport <= MostConnections));
}

void BattleSystem::AwaitLateResult() {
    HOTFIX(AwaitLateResult);
    // Guards callers who have not asked IsVerdictDue first, as there would be nothing to send
    // again.
    if (!_stageFinishReq) return;
    // Makes RcvStageFinish show the outcome by hints, for by then the player has left the battle.
    _isResultLate = true;
    HintManager::PushHintMessage("{Stage_ResultOnItsWay}");
    // Repeats the old report without restarting its clock, so asking again and again does not
    // extend the five minutes.
    Inquire(_stageFinishReq, false);
}

void BattleSystem::RcvStageFinish(const Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE& response) {
    HOTFIX(RcvStageFinish, response);
    // Dropped before anything else, so that a listener who scouts the next stage in response to
    // the events below is not sent back to wait.
    _stageFinishReq = nullptr;
    // The exchange clears the mark along with the check, so one verdict is announced as late at
    // most once.
    if (std::exchange(_isResultLate, false)) TellLateResult(response);
    if (response.nResult == EErrorCode::eEC_Success) {
        // Stored ahead of both events, whose listeners may query the new stars. The first event
        // carries the result, the second only says that records have changed.
        UpdateStageInfo(response.stageInfo);
        usedEventSystem().SendEvent(BattleSceneEvent::Initialize(response));
        usedEventSystem().SendEvent(BattleSceneEvent::StageInfoUpdated());
    } else {
        usedEventSystem().SendEvent(OnBattleResponseErrorEvent::Allocate());
    }
    OrvSdk::AppsFlyerEvent::CheckStageAppsFlyerEvent();
}

/// The battle scene no longer shows it.
void BattleSystem::TellLateResult(const Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE& response) {
    HOTFIX(TellLateResult, response);
    // A refused report has no goods to show, so the player gets a single message and the method
    // ends.
    if (response.nResult != EErrorCode::eEC_Success) return HintManager::PushHintMessage("{Stage_ServerShutdown}");
    HintManager::PushHintMessage("{Stage_ResultArrived}");
    TellReward(response.reward);
}

// Asks no server: it passes the caller's own data on as a successful answer, so that listeners
// take it like any other.
void BattleSystem::RequestBattleInfo(const std::shared_ptr<BattleInfoResponse>& response) {
    HOTFIX(RequestBattleInfo, response);
    usedEventSystem().SendEvent(BattleInitDataEvent::Allocate(int(EErrorCode::eEC_Success), response));
}

// The recording comes through the mail subsystem. Each of its army records is sent on as an event
// of its own, in the order of the recording.
void BattleSystem::RequestBattleUpdateData(std::int64_t battleId) {
    HOTFIX(RequestBattleUpdateData, battleId);
    auto* const mail = GetOtherSystem<MailSystem>();
    if (!mail) return Debug::LogErrorFormat("Battle {0} cannot be replayed without the mail subsystem", battleId);
    mail->BattlePlayBack(
        battleId, {this, [this](const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE& response) {
                       // Without a recording no event is sent.
                       if (!response.playback) return;
                       for (const auto& armies : response.playback->allArmy)
                           usedEventSystem().SendEvent(BattleUpdateDataEvent::Allocate(Protocol::Encode(*armies)));
                   }});
}

void BattleSystem::HandlePmCmd(const LocalPmCmdEvent& evt) {
    HOTFIX(HandlePmCmd, evt);
    // A command without a parameter counts as 0 and switches the display off. The check below
    // therefore fails only for text that is not a number, not for the number 0.
    const auto value = evt.paramList.empty() ? 0 : Core::ParseInteger<int>(evt.paramList.front());
    if (!value) throw std::invalid_argument(Core::Format("{0} takes a whole number", evt.cmdKey));
    // Any number but 0 switches on. Each command changes its own flag, and the event carries both,
    // so the other display keeps its state.
    if (evt.cmdKey == ShowShipCount) _shipCountOpen = *value != 0;
    if (evt.cmdKey == ShowShipPower) _shipPowerOpen = *value != 0;
    usedEventSystem().SendEvent(BattleDebugInfoEvent::Allocate(_shipCountOpen, _shipPowerOpen), true);
}

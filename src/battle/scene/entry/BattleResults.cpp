/*
 * Carries a decided battle through its end: reporting a win, showing the result and leaving the
 * scene. TransitToShowResult asks the server to confirm a won stage, TakeStageResult stores the
 * answer in _serverResponse, and ShowStageResult shows it, or a result made up here after a
 * defeat. _isResultRequested ties an answer or a failure to a request that is still open, while
 * _hasShowStageResult keeps the window from opening twice. The file also collects the simulator's
 * log and writes it out.
 */
#include "battle/scene/entry/BattleResults.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/samples/FileWriter.h"
#include "battle/samples/SimulatorLogEvent.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/screens/hud/BattleWindowData.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/PVEResultInitData.h"
#include "battle/stage/StageUtility.h"
#include "core/debug/Profiler.h"
#include "core/types/DateTime.h"
#include "core/types/Format.h"
#include "engine/loop/Log.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "protocol/messages/Battles.h"
#include "tables/world/StageSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/perform/PerformController.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace {

/// What the tables say of it, for want of an answer.
std::shared_ptr<Wire::StageInfo> UnratedStage(int stageId) {
    auto record = std::make_shared<Wire::StageInfo>();
    // For a stage that the tables do not know, the record keeps its default chapter and id, but it
    // is never null.
    if (const auto* const stage = TableManager::PVEStageSettings::Get(stageId)) {
        record->chapter = stage->Chapter;
        record->id = stage->StageId;
    }
    return record;
}

}  // namespace

void BattleResults::TransitToShowResult() {
    HOTFIX(TransitToShowResult);
    _closeups.DropCutscene();
    _fight.UpdateFightForceChange();
    _fight.UpdateTacticsPoint(true);
    // Only a win is reported. A defeat goes straight to EndStory, and ShowStageResult later builds
    // its result without the server.
    if (_fight.IsWon()) RequestBattleResult();
    _battleState.Transit(_fight.IsWon() ? BattleState::MainTargetExplosion : BattleState::EndStory);
}

void BattleResults::RequestBattleResult() {
    HOTFIX(RequestBattleResult);
    // The old result is cleared before the early return, so nothing is left of it even when no
    // request follows.
    _hasShowStageResult = false;
    _serverResponse = nullptr;
    auto* const stages = GetSubsystem<BattleSystem>();
    if (!_battleModuleDriver->IsPVE() || !stages) return;
    auto& driver = *_battleModuleDriver;
    // Set before the request goes out, so that an answer or a failure arriving during the call
    // still counts as asked for.
    _isResultRequested = true;
    _sinceReport.Restart();
    stages->RequestStageFinishResult(driver.BattleID(), driver.RandomSeed(), driver.GetBattleTimeLimit(),
                                     _fight.Result(), driver.InputRecord(), driver.DumpCurrentBattleInfoToResult());
}

// Returns true only in the call that opens the window. It can be called again and again: while the
// answer is missing it lets EndSilence decide, and once the window has been shown it does nothing.
bool BattleResults::ShowStageResult() {
    HOTFIX(ShowStageResult);
    if (_hasShowStageResult) return false;
    if (!_fight.IsWon()) {
        _serverResponse = std::make_shared<PVEResultInitData>();
        _serverResponse->Stage = UnratedStage(_entry.GetStageId());
        _serverResponse->Rewards = std::make_shared<Wire::StageReward>();
    }
    if (!_serverResponse) {
        EndSilence();
        return false;
    }
    _hasShowStageResult = true;
    UIManager::Instance()->Show(UIName::PVEResultUI, _serverResponse);
    return true;
}

/// The stages are the way on when the server says nothing; its verdict is told there. Without a connection the wait
/// begins anew, since the next one asks again, but not for ever.
void BattleResults::EndSilence() {
    HOTFIX(EndSilence);
    constexpr double longestSilence = 30;  // seconds; as long as the screen is covered for an answer
    if (!Subsystems::SystemManager::Instance()->IsGameConnected()) {
        // _sinceReport runs on from the request, so these ten minutes cover all the renewed waits
        // together. After that the state is no longer renewed and its own time grows, so the first
        // call with a connection and more than 30 seconds in the state leads to the menu.
        if (_sinceReport.Elapsed() < std::chrono::minutes(10)) _battleState.Transit(BattleState::WaitForResponse);
    } else if (_battleState.Elapsed() > longestSilence) {
        GoToStageMenu();
        if (auto* const stages = GetSubsystem<BattleSystem>()) stages->AwaitLateResult();
    }
}

/// A win that was cut off by a lost connection is reported again later, perhaps while another battle runs.
void BattleResults::TakeStageResult(const BattleSceneEvent& event) {
    HOTFIX(TakeStageResult, event);
    // Takes the flag and clears it in one go, so each request accepts one answer. A second one, or
    // one that was not asked for here, is dropped.
    if (!std::exchange(_isResultRequested, false)) return;
    _serverResponse = std::make_shared<PVEResultInitData>();
    _serverResponse->Stage = event.StageInfo ? event.StageInfo : UnratedStage(_entry.GetStageId());
    _serverResponse->Stars = event.Stars;
    _serverResponse->BattleResult = event.BattleResult;
    _serverResponse->BattleResultInfo = event.BattleResultInfo;
    _serverResponse->Captains = event.Captains;
    _serverResponse->CaptainExp = event.CaptainExp;
    // Only the first of the rewards is taken. An empty list gives a blank record instead of a null
    // pointer.
    _serverResponse->Rewards = event.Rewards.empty() ? std::make_shared<Wire::StageReward>() : event.Rewards.front();
}

void BattleResults::OnRequestFailed() {
    HOTFIX(OnRequestFailed);
    // A failure without an open request is ignored. Clearing the flag also means that an answer
    // which still comes after the failure is dropped.
    if (std::exchange(_isResultRequested, false)) OnBattleResponseError();
}

void BattleResults::OnBattleResponseError() {
    HOTFIX(OnBattleResponseError);
    // Leaves the course of the battle first, even if the stage menu is already open and no message
    // is needed.
    _battleState.Transit(BattleState::None);
    if (UIManager::Instance()->IsShow(UIName::StageMenuUI)) return;
    const auto toTheMenu = [this](auto&&...) {
        UIManager::Instance()->DestroyUI(UIName::BattleVictoryUI);
        GoToStageMenu();
        NewbieManager::Instance()->PerformController().Dispose();
    };
    auto box = MessageBoxRequest::CreateSingleButton("{UI_Stage_Retreat}", "{Stage_ServerShutdown}",
                                                     "{UI_PlayerInfo_Confirm}", {&_entry, toTheMenu});
    box.IsTouchOutsideCancelable = false;  // its button is the only way out
    MessageBoxManager::Instance()->Show(box);
}

void BattleResults::GoToStageMenu() {
    HOTFIX(GoToStageMenu);
    // The entry is switched off before the menu of the stages is opened over it.
    _entry.SetEnabled(false);
    StageUtility::SelectStage(_entry.GetStageId(), false);
}

// The log of the battle.

void BattleResults::OnLogEvent(int frameCount, const std::shared_ptr<GameLogic::Simulator::EventLog>& log) {
    HOTFIX(OnLogEvent, frameCount, log);
    if (!_isSimulator) return;
    // The frame number is written before BuildLog runs, and the finished entry is both kept for
    // the file and sent out as an event.
    log->frameID = frameCount;
    log->BuildLog();
    _allLogs.push_back(log);
    SendEvent(SimulatorLogEvent::Allocate(frameCount, Core::EnumText(log->type), log));
}

void BattleResults::WriteAllFile() {
    HOTFIX(WriteAllFile);
    std::vector<std::string> lines;
    for (const auto& log : _allLogs) lines.push_back(log->ToString());
    // The file is named by the clock's ticks at the time of writing, so a later log does not
    // replace an earlier one.
    FileWriter::WriteFile(Core::Format("{0}", Core::DateTime::Now().Ticks()), lines);
}

void BattleResults::CloseLog() {
    HOTFIX(CloseLog);
    if (_isSimulator) WriteAllFile();
    // The log can be closed when there is no driver, for instance after a loading that ended
    // early.
    if (_battleModuleDriver) _battleModuleDriver->ReleaseLogEvent();
}

void BattleResults::ShowBattleResult() {
    HOTFIX(ShowBattleResult);
    const auto data = std::make_shared<BattleVictoryUIData>();
    if (const bool* const reported = Utility::Scene::FindInBundle<bool>(_bundles, "WinOrLose")) {
        const auto* const reader = Utility::Scene::FindInBundle<GameLogic::CampType>(_bundles, "ReaderCamp");
        const bool isForPlayer = !reader || *reader == _mainPlayerCamp;  // an enemy may have shared it
        data->StaticResultSpecified = true;
        // A reported win stays a win if the reader stood on the player's side, or if the bundle
        // names no reader. Otherwise it is turned round: an enemy's win gives true == false, a
        // defeat, and an enemy's loss gives false == false, a victory.
        data->StaticResult = *reported == isForPlayer;
    }
    data->MainPlayerCampType = _mainPlayerCamp;
    data->BattleResult = _fight.Result();
    if (const auto* const advice = Utility::Scene::FindInBundle<std::string>(_bundles, "DefeatAdvice"))
        data->DefeatAdvice = *advice;
    data->OnClose = {&_entry, [this](auto&&...) { OnVictoryClosed(); }};
    UIManager::Instance()->Show(UIName::BattleVictoryUI, data);
    SendEvent(OnShowVictoryEvent::Allocate());
    if (auto* const profiler = Utility::Log::Profiler::Instance()) profiler->EndProfiling();
}

void BattleResults::OnVictoryClosed() {
    HOTFIX(OnVictoryClosed);
    // A stage does not leave the scene here but goes on to wait for the server's result.
    if (Battlefield().isPve) return _battleState.Transit(BattleState::WaitForResponse);
    Utility::Scene::SceneValues values;
    // The scene that the battle came from gets back what it needs to open at the same place: the
    // editor's template if there is one, otherwise the id of the battle.
    if (_simulatorEditorTemplate)
        values["editorWindowTemplate"] = _simulatorEditorTemplate;
    else
        values["mailBattleID"] = Engine::MakeData(_entry.GetBattleId());
    SceneManager::Instance()->LoadScene(_fromSceneType, Utility::Scene::MakeSceneBundle(std::move(values)));
    _battleState.Transit(BattleState::BattleFinish);
}

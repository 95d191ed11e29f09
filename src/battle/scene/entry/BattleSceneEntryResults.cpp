/*
 * Takes a battle from its end to the result window, and answers the stage events around it.
 * DoBattleFinish keeps the outcome, and TransitToShowResult asks the server about a win through
 * RequestBattleResult. TakeStageResult turns the answer into _serverResponse, for which
 * ShowStageResult waits; any other outcome gets an unrated result without the server. Before the
 * fight, StartStage gives the player's fleet to the driver. In a simulator, OnLogEvent gathers the
 * logs that CloseLog writes out at the end.
 */
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/samples/FileWriter.h"
#include "battle/samples/SimulatorLogEvent.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/PVEResultInitData.h"
#include "battle/stage/StageUtility.h"
#include "core/log/Debug.h"
#include "core/types/DateTime.h"
#include "core/types/Format.h"
#include "engine/loop/Log.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "tables/world/StageSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/perform/PerformController.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

// The end of the battle, and what the stage subsystem tells of a stage.

namespace {

/// What the tables say of it, for want of an answer.
std::shared_ptr<Wire::StageInfo> UnratedStage(int stageId) {
    // A stage that the tables do not know still gives a record, with its fields as constructed, so
    // callers need no null check.
    auto record = std::make_shared<Wire::StageInfo>();
    if (const auto* const stage = TableManager::PVEStageSettings::Get(stageId)) {
        record->chapter = stage->Chapter;
        record->id = stage->StageId;
    }
    return record;
}

}  // namespace

// The simulation repeats its end with every later step; only the first counts.
void BattleSceneEntry::DoBattleFinish(GameLogic::BattleResult result) {
    HOTFIX(DoBattleFinish, result);
    // The flag is set before the event goes out, so a listener that brings on a further end while
    // handling it is turned away here as well.
    if (std::exchange(_isTriggerFinish, true)) return;
    SendEvent(OnStageBattleEnd::AllocateSelf());
    _battleResult = result;
    UpdateFightForceChange();
    UpdateTacticsPoint(true);
    // What follows is for a battle that ended while the player was still in AerialView, that is,
    // when the scouting time ran out. The input window goes and the stage is selected anew.
    if (_battleState.Current() != BattleState::AerialView) return;
    UIManager::Instance()->Hide(UIName::BattleInputUI);
    HintManager::PushHintMessage("{UI_Stage_ScoutTimeOut}");
    StageUtility::SelectStage(GetStageId(), false);
    _battleState.Transit(BattleState::None);
}

void BattleSceneEntry::TransitToShowResult() {
    HOTFIX(TransitToShowResult);
    DropCutscene();
    UpdateFightForceChange();
    UpdateTacticsPoint(true);
    const bool isWon = _battleResult == GameLogic::BattleResult::Attacker;
    // Asked before the transition, so the answer can already be on its way during
    // MainTargetExplosion. Other outcomes skip the request and go straight to EndStory.
    if (isWon) RequestBattleResult();
    _battleState.Transit(isWon ? BattleState::MainTargetExplosion : BattleState::EndStory);
}

void BattleSceneEntry::RequestBattleResult() {
    HOTFIX(RequestBattleResult);
    // Clears what an earlier battle left, or ShowStageResult would refuse to open the window or
    // would show the old answer.
    _hasShowStageResult = false;
    _serverResponse = nullptr;
    auto* const stages = GetSubsystem<BattleSystem>();
    if (!_battleModuleDriver->IsPVE() || !stages) return;
    auto& driver = *_battleModuleDriver;
    // Raised before the request goes out, so that an answer arriving within the call is accepted
    // too.
    _isResultRequested = true;
    stages->RequestStageFinishResult(driver.BattleID(), driver.RandomSeed(), driver.GetBattleTimeLimit(), _battleResult,
                                     driver.InputRecord(), driver.DumpCurrentBattleInfoToResult());
}

// Made to be called repeatedly: true comes just from the call that opens the window, false both
// while the answer is awaited and after the window was shown.
bool BattleSceneEntry::ShowStageResult() {
    HOTFIX(ShowStageResult);
    if (_hasShowStageResult) return false;
    // Without a win nothing was requested, so the result is built on the spot, with a stage record
    // from the tables and an empty reward.
    if (_battleResult != GameLogic::BattleResult::Attacker) {
        _serverResponse = std::make_shared<PVEResultInitData>();
        _serverResponse->Stage = UnratedStage(GetStageId());
        _serverResponse->Rewards = std::make_shared<Wire::StageReward>();
    }
    if (!_serverResponse) return false;
    _hasShowStageResult = true;
    UIManager::Instance()->Show(UIName::PVEResultUI, _serverResponse);
    return true;
}

void BattleSceneEntry::OnBattleSceneEvent(const BattleSceneEvent& event) {
    HOTFIX(OnBattleSceneEvent, event);
    using enum BattleSceneEvent::BattleEventType;
    switch (event.battleEventType) {
        case OnStageTeamResponse:
            return StartStage(event);
        case OnStageFinishResponse:
            return TakeStageResult(event);
        case AfterCloseResultUI:
            _battleState.Transit(BattleState::BattleFinish);
            return CloseLog();
        default:
            return;
    }
}

void BattleSceneEntry::StartStage(const BattleSceneEvent& event) {
    HOTFIX(StartStage, event);
    const BattleState state = _battleState.Current();
    // An answer that comes after the player has left the aerial view is dropped.
    if (state != BattleState::AerialViewStory && state != BattleState::AerialView) return;
    if (_waitForStageInit) return;  // once more would give the fleets other ids than on the server
    auto& driver = *_battleModuleDriver;
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const stage = TableManager::PVEStageSettings::Get(GetStageId());
    // A stage missing from the tables allows no fleets at all.
    driver.SetSpawnUnitCount(stage ? stage->MaxFleetCount : 0);
    try {
        Wire::AllArmy army;
        if (event.UserArmy) {
            // The id is written into a copy, because the event's own army is passed on to
            // OnStageBattleStart below.
            army.army = std::make_shared<Wire::Army>(*event.UserArmy);
            army.army->u64PlayerId = player ? player->PlayerId().Value() : 1;
        }
        driver.SetSpawnUnits(army);
    } catch (const std::exception&) {
        // Nobody can fight with this fleet, though the server has accepted it.
        Debug::LogError(Engine::ExceptionText());
        // Returning here leaves _waitForStageInit false and sends no start of the battle.
        return OnBattleResponseError();
    }
    driver.SetTacticsPoint(UNLIMIT_TACTICS_POINT ? std::numeric_limits<int>::max() : event.TacticsPoint);
    // Read back from the driver instead of the event, so that both hold the same number, also when
    // points are unlimited.
    _tacticsPoint.SetValue(driver.TacticsPoint());
    // Set once the driver has taken the units, and from then on a repeated answer is ignored.
    _waitForStageInit = true;
    SendEvent(OnStageBattleStart::Create(event.UserArmy));
    SendEvent(MoveToStageSpotLight::Alloc(MoveToStageSpotLight::MoveType::EndPoint));
}

/// A win that was cut off by a lost connection is reported again later, perhaps while another battle runs.
void BattleSceneEntry::TakeStageResult(const BattleSceneEvent& event) {
    HOTFIX(TakeStageResult, event);
    // One request admits one answer: the exchange lowers the flag, so a second answer finds it
    // false and is dropped.
    if (!std::exchange(_isResultRequested, false)) return;
    _serverResponse = std::make_shared<PVEResultInitData>();
    _serverResponse->Stage = event.StageInfo ? event.StageInfo : UnratedStage(GetStageId());
    _serverResponse->Stars = event.Stars;
    _serverResponse->BattleResult = event.BattleResult;
    _serverResponse->BattleResultInfo = event.BattleResultInfo;
    _serverResponse->Captains = event.Captains;
    _serverResponse->CaptainExp = event.CaptainExp;
    // Just the first reward is kept: of a list of two, the second is not shown. An empty list
    // gives an empty record, not null.
    _serverResponse->Rewards = event.Rewards.empty() ? std::make_shared<Wire::StageReward>() : event.Rewards.front();
}

void BattleSceneEntry::OnBattleResponseError() {
    HOTFIX(OnBattleResponseError);
    _battleState.Transit(BattleState::None);
    // With the stage menu already open there is nowhere to lead the player back to, so the state
    // is reset without a message.
    if (UIManager::Instance()->IsShow(UIName::StageMenuUI)) return;
    const auto toTheMenu = [this](auto&&...) {
        UIManager::Instance()->DestroyUI(UIName::BattleVictoryUI);
        GoToStageMenu();
        NewbieManager::Instance()->PerformController().Dispose();
    };
    auto box = MessageBoxRequest::CreateSingleButton("{UI_Stage_Retreat}", "{Stage_ServerShutdown}",
                                                     "{UI_PlayerInfo_Confirm}", {this, toTheMenu});
    box.IsTouchOutsideCancelable = false;  // its button is the only way out
    MessageBoxManager::Instance()->Show(box);
}

void BattleSceneEntry::GoToStageMenu() {
    HOTFIX(GoToStageMenu);
    SetEnabled(false);
    StageUtility::SelectStage(GetStageId(), false);
}

// The log of the battle.

void BattleSceneEntry::OnLogEvent(int frameCount, const std::shared_ptr<GameLogic::Simulator::EventLog>& log) {
    HOTFIX(OnLogEvent, frameCount, log);
    if (!_isSimulator) return;
    log->frameID = frameCount;
    log->BuildLog();
    // The list shares the log with its sender and does not copy it. Its text is made in
    // WriteAllFile, so changes until then still reach the file.
    _allLogs.push_back(log);
    SendEvent(SimulatorLogEvent::Allocate(frameCount, Core::EnumText(log->type), log));
}

void BattleSceneEntry::WriteAllFile() {
    HOTFIX(WriteAllFile);
    std::vector<std::string> lines;
    for (const auto& log : _allLogs) lines.push_back(log->ToString());
    // The current ticks name the file, so a later log gets a file of its own.
    FileWriter::WriteFile(Core::Format("{0}", Core::DateTime::Now().Ticks()), lines);
}

void BattleSceneEntry::CloseLog() {
    HOTFIX(CloseLog);
    if (_isSimulator) WriteAllFile();
    // The log is written whether or not there is still a driver; just the release needs one.
    if (_battleModuleDriver) _battleModuleDriver->ReleaseLogEvent();
}

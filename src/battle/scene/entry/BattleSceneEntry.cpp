#include "battle/scene/entry/BattleSceneEntry.h"

#include <algorithm>
#include <cmath>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/StaticGameSetting.h"
#include "battle/UserInputEvent.h"
#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/camera/CameraController.h"
#include "battle/scene/camera/CameraModeController.h"
#include "battle/scene/camera/CutsceneQueueData.h"
#include "battle/scene/stage/StageBattleInputModule.h"
#include "battle/scene/stage/StageSpotLightController.h"
#include "battle/scene/views/units/TransformBinder.h"
#include "battle/screens/hud/BattleInputUI.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/BattleType.h"
#include "battle/units/factories/ClientUnitCreateEvent.h"
#include "core/debug/Profiler.h"
#include "core/text/ORVUtility.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/time/TimeManager.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/world/StageSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/perform/PerformController.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"

using Utility::Scene::FindInBundle;

ENGINE_COMPONENT(BattleSceneEntry);

namespace {

Utility::Newbie::PerformController* Lessons() {
    auto* const tutorial = NewbieManager::Instance();
    return tutorial ? &tutorial->PerformController() : nullptr;
}

}  // namespace

// The set-up, within the first step of loading.

void BattleSceneEntry::SetUp(const SceneBundle& bundle) {
    HOTFIX(SetUp, bundle);
    ListenToScenes();  // first, since it also leads the player back when the rest fails
    if (!bundle) throw std::invalid_argument("A battle needs the bundle that describes it");
    _bundles = bundle;
    const auto* const type = FindInBundle<BattleType>(bundle, "BattleType");
    if (type && *type == BattleType::Stage && !TableManager::PVEStageSettings::Has(GetStageId()))
        throw std::invalid_argument(Core::Format("There is no stage {0}", GetStageId()));
    _isSimulator = bundle->contains("SimulateEditor");
    if (_isSimulator) SetUpSimulator();
    SetUpDriver();
    PropertyManager::Instance().AddProperty(PropertyKey::TacticsPoint, _tacticsPoint);
    PropertyManager::Instance().AddProperty(PropertyKey::BattleElapsedTime, _elapsedTime);
    PropertyManager::Instance().AddProperty(PropertyKey::BattleTimeCountdown, _remainTime);
    UpdateCountdown();
    if (const auto* const callback = FindInBundle<Engine::Callback<void()>>(bundle, "Callback")) _callback = *callback;
    AddProperty(PropertyKey::AttackerDynamicForce, _attackerDynamicForce);
    AddProperty(PropertyKey::DefenderDynamicForce, _defenderDynamicForce);
    AddProperty(PropertyKey::FortressDynamicForce, _defenderBaseDynamicForce);
    AddProperty(PropertyKey::AttackerForce, _attackerForce);
    AddProperty(PropertyKey::DefenderForce, _defenderForce);
    ListenToBattle();
}

void BattleSceneEntry::SetUpSimulator() {
    HOTFIX(SetUpSimulator);
    const auto* const tool = FindInBundle<Engine::Template>(_bundles, "usedTemplate");
    if (tool && !Utility::StaticGameSetting::InstanceOrDefault().DebugSetting().HideDebugUI()) tool->Instantiate();
    if (const auto window = _bundles->find("editorWindowTemplate"); window != _bundles->end())
        _simulatorEditorTemplate = std::dynamic_pointer_cast<Engine::Template>(window->second);
}

void BattleSceneEntry::SetUpDriver() {
    HOTFIX(SetUpDriver);
    constexpr int longestBattle = 6000;
    GameLogic::Simulator::LOG_BATTLE = Utility::StaticGameSetting::InstanceOrDefault().DebugSetting().ExportBattleLog();
    const int* const timeLimit = FindInBundle<int>(_bundles, "BattleTimeLimit");
    const int* const waveTime = FindInBundle<int>(_bundles, "BattleWaveTime");
    _battleModuleDriver = GameLogic::BattleModuleClientDriver::AllocateSelf();
    _battleModuleDriver->InitBattleModule(
        waveTime ? *waveTime : TableManager::BattleParameterSettings::SingleSetting().TimeAttackCD_InBattle,
        timeLimit ? *timeLimit : longestBattle, pvpFps, pvpAithink);
    if (_isSimulator) _battleModuleDriver->Module().Context().switches.LOG_BATTLE = true;
    _battleModuleDriver->SetClientBeforeUpdate([this] { HandUserInput(); });
    _battleModuleDriver->ModuleUsedEventSystem().RegisterListenerWithObject<GameLogic::ClientUnitCreateEvent>(
        [this](auto& event) { OnClientUnitCreateEvent(event); }, this);
    if (const auto& configuration = BattleModule::ModuleConfiguration::SharedInstance) {
        _battleModuleDriver->SetConfiguration(*configuration, configuration->caMode);
        _isServerInstanceMode = configuration->serverInstanceMode;
    }
    // Units write records even as they end, when this entry has already let go of the driver.
    auto& driver = *_battleModuleDriver;
    driver.InitEvent([this](GameLogic::BattleResult result) { DoBattleFinish(result); },
                     [this, &driver](int frameCount, std::shared_ptr<GameLogic::Simulator::EventLog> log) {
                         driver.OnLogEvent(frameCount, log);
                         OnLogEvent(frameCount, log);
                     });
}

void BattleSceneEntry::ListenToScenes() {
    HOTFIX(ListenToScenes);
    _listener.OnFinish = {this, [this](bool isSuccess, SceneType, SceneType to, const SceneBundle&) {
                              if (!isSuccess || to != SceneType::BattleScene) return;
                              if (_hasFailedToLoad)
                                  LeaveAfterFailure();
                              else if (_battleState.Current() == BattleState::None)
                                  _battleState.Transit(BattleState::InitBattle);
                          }};
    _listener.OnTransitionCloseAfter = {this, [this](SceneType, SceneType to, const SceneBundle&) {
                                            if (to == SceneType::BattleScene && bgAudioPlayer)
                                                bgAudioPlayer->PlayAudioSingle();
                                        }};
    _listener.OnStart = {this, [this](auto&&...) {
                             LeaveCutscene();
                             SceneManager::Instance()->RemoveSceneChangeListener(_listener);
                             _battleState.Transit(BattleState::BattleFinish);
                         }};
    SceneManager::Instance()->AddSceneChangeListener(_listener);
}

void BattleSceneEntry::ListenToBattle() {
    HOTFIX(ListenToBattle);
    RegisterListener<BattleSystem::BattleInitDataEvent>([this](const BattleSystem::BattleInitDataEvent& event) {
        _battleInfoResult = event._result;
        _battleInfo = event.response;
    });
    RegisterListener<BattleSystem::BattleUpdateDataEvent>([this](const BattleSystem::BattleUpdateDataEvent& event) {
        if (_battleModuleDriver) _battleModuleDriver->UpdateBattleInfo(event.armies, true);
    });
    RegisterListener(&BattleSceneEntry::OnBattleUnitEvent);
    RegisterListener(&BattleSceneEntry::OnRecvSwitchCutscene);
    RegisterListener(&BattleSceneEntry::OnRecvBlockCutscene);
    RegisterListener(&BattleSceneEntry::OnUserInput);
    RegisterListener(&BattleSceneEntry::OnBattleSceneEvent);
    RegisterListener(&BattleSceneEntry::OnClientUnitCreateEvent_Pass);
    RegisterListener<GiveUpStageBattle>([this] {
        if (IsBattling() || _battleState.Current() == BattleState::AerialView) GoToStageMenu();
    });
    RegisterListener<OnBattleResponseErrorEvent>([this] {
        if (std::exchange(_isResultRequested, false)) OnBattleResponseError();
    });
    RegisterListener<OnBattlePrepareErrorEvent>([this] {
        if (_battleState.Current() == BattleState::AerialView && !_waitForStageInit) OnBattleResponseError();
    });
}

void BattleSceneEntry::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    DisposeBattleModule();
    SceneEntry::OnDestroyFromBase();
    if (auto* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
    for (const PropertyKey key :
         {PropertyKey::BattleTimeCountdown, PropertyKey::TacticsPoint, PropertyKey::BattleElapsedTime})
        PropertyManager::Instance().RemoveProperty(key);
}

// The state machine.

void BattleSceneEntry::OnFrame() {
    HOTFIX(OnFrame);
    const BattleState state = _battleState.Tick();
    if (!RunState(state, _battleState.Entering())) return;
    TransformBinder::UpdateTransformBinders();
    UpdateCamController();
}

bool BattleSceneEntry::RunState(BattleState state, bool isEntering) {
    HOTFIX(RunState, state, isEntering);
    using enum BattleState;
    // In the states of the end the frame's own work comes before that of the entry.
    switch (state) {
        case None:
        case BattleTutorial:
        case CloseupCamera:
            return true;
        case InitBattle:
            if (isEntering) BeginBattle();
            return true;
        case BeginStory:
            if (isEntering) PlayStory(StoryTiming::BeforeAerial, {this, &BattleSceneEntry::OpenBattle});
            return true;
        case AerialViewStory:
            if (isEntering) BeginAerialView();
            return true;
        case AerialView:
            PlanBattle(isEntering);
            return true;
        case StartBattle:
            if (isEntering) BeginFight();
            UpdateCountdown();
            SendEvent(BattleField::BattleStartEvent::Allocate());
            _battleState.Transit(Battling);
            return true;
        case Battling:
            Fight();
            return true;
        case EndStory:
            UpdateFinishedBattle();
            if (isEntering) TellEnding();
            return true;
        case MainTargetExplosion:
            UpdateFinishedBattle();
            return WatchMainTarget(isEntering);
        case ShowResult:
            if (auto* const lessons = Lessons(); lessons && lessons->IsBusy()) lessons->Dispose();
            UpdateFinishedBattle();
            UpdateCountdown();
            if (!isEntering) return true;
            ShowBattleResult();
            CloseLog();
            return true;
        case WaitForResponse:
            UpdateFinishedBattle();
            return ShowStageResult();
        case BattleFinish:
            if (!isEntering) return true;
            onbattleFinish.Raise();
            _callback();
            return true;
    }
    return true;
}

void BattleSceneEntry::BeginBattle() {
    HOTFIX(BeginBattle);
    _isTriggerFinish = false;
    _timeGroup = TimeManager::Instance()->GetOrCreateTimeGroup(BattleFieldTimeGroup);
    _timeGroup->SetTimeScale(1);
    _attackerForce.SetValue(int(_battleModuleDriver->CurrentForce().AttackerForce));
    _defenderForce.SetValue(int(_battleModuleDriver->CurrentForce().DefenderForce));
    if (auto* const profiler = Utility::Log::Profiler::Instance()) profiler->StartProfiling();
    _battleState.Transit(BattleState::BeginStory);
}

void BattleSceneEntry::OpenBattle() {
    HOTFIX(OpenBattle);
    InitUI();
    UpdateFightForceChange();
    UpdateTacticsPoint(false);
    _battleState.Transit(_battleModuleDriver->IsPVE() ? BattleState::AerialViewStory : BattleState::StartBattle);
}

void BattleSceneEntry::BeginAerialView() {
    HOTFIX(BeginAerialView);
    _waitForStageInit = false;
    PlayStory(StoryTiming::OnAerialStart, {this, [this] { _battleState.Transit(BattleState::AerialView); }});
}

void BattleSceneEntry::PlanBattle(bool isEntering) {
    HOTFIX(PlanBattle, isEntering);
    if (isEntering) {
        SwitchInput(InputModule::AerialView);
        _battleModuleDriver->SetBattleTimeLimit(battleSetting.Get()->aerialTimeLimit);
    }
    // The fleet may have been accepted in the last moment.
    if (_waitForStageInit)
        _battleState.Transit(BattleState::StartBattle);
    else
        UpdateBattle(BattleStep());
}

void BattleSceneEntry::BeginFight() {
    HOTFIX(BeginFight);
    if (!_battleModuleDriver->IsPVE()) return SwitchInput(InputModule::None);
    SwitchInput(InputModule::Stage);
    const float end = _battleModuleDriver->GetBattleModuleElapsedTime() + float(battleSetting.Get()->stageTimeLimit);
    _battleModuleDriver->SetBattleTimeLimit(Core::RoundUp(end));
    _stageBattleInputModule->SetSpawnRegions(Battlefield().staticSpawnRegion);
    PlayStory(StoryTiming::BattleBegin, {});
}

void BattleSceneEntry::Fight() {
    HOTFIX(Fight);
    if (_isTriggerFinish) {
        TransitToShowResult();
        SendEvent(OnBattleEndEvent::Allocate(), true);
        return;
    }
    UpdateCountdown();
    UpdateBattle(BattleStep());
    SwitchToCloseupCamera();
}

void BattleSceneEntry::TellEnding() {
    HOTFIX(TellEnding);
    const Engine::Callback<void()> showResult(this, [this] { _battleState.Transit(BattleState::ShowResult); });
    if (PlayStory(StoryTiming::BeforeShowResult, showResult, false)) return;
    const bool isWon = _battleResult == GameLogic::BattleResult::Attacker;
    PlayStory(isWon ? StoryTiming::BeforeShowResultAndPlayerWin : StoryTiming::BeforeShowResultAndPlayerLose,
              showResult);
}

bool BattleSceneEntry::WatchMainTarget(bool isEntering) {
    HOTFIX(WatchMainTarget, isEntering);
    constexpr double secondsOfExplosion = 2.5;
    if (_battleState.Elapsed() > secondsOfExplosion) _battleState.Transit(BattleState::EndStory);
    if (!isEntering) return true;
    if (const auto* const target = _battleModuleDriver->GetMainTarget()) {
        const Engine::Vector3 place(target->unitPosition());
        SendEvent(CameraFocusEvent::Allocate(place + BattleMapOffsets::SStageCameraOffset, true));
        SendEvent(ResetCamTransRatioEvent::Allocate());
    } else {
        _battleState.Transit(BattleState::EndStory);
    }
    return false;
}

bool BattleSceneEntry::PlayStory(StoryTiming timing, const Engine::Callback<void()>& onEnd, bool invokeEndEvent) {
    HOTFIX(PlayStory, timing, onEnd, invokeEndEvent);
    auto* const tutorial = NewbieManager::Instance();
    // A story that must wait for a window comes later, when the battle has gone on without it.
    const auto goOn = [this, onEnd, state = _battleState.Current()] {
        if (_battleState.Current() == state) onEnd();
    };
    if (!tutorial || !tutorial->CheckNewbieTeach(NewbieSourceType::Stage, GetStageId(), int(timing), {this, goOn})) {
        if (invokeEndEvent) onEnd();
        return false;
    }
    MessageBoxManager::Instance()->CancelByName(BattleInputUI::RetreatBox);
    return true;
}

// The battle's time.

float BattleSceneEntry::BattleStep() const {
    HOTFIX(BattleStep);
    return _timeGroup->TimeScale() * GetRuntime().Time().delta;
}

void BattleSceneEntry::UpdateBattle(float step) {
    HOTFIX(UpdateBattle, step);
    if (step > 0 && _battleModuleDriver) _battleModuleDriver->OnBattleUpdate(step);
    onUpdate.Raise(step);
    _updateForceDuration += GetRuntime().Time().delta;
    if (_updateForceDuration < battleSetting.Get()->updateForceInterval) return;
    UpdateFightForceChange();
    UpdateTacticsPoint(true);
    _updateForceDuration = 0;
}

void BattleSceneEntry::UpdateFinishedBattle() {
    HOTFIX(UpdateFinishedBattle);
    if (_battleModuleDriver) _battleModuleDriver->OnBattleFinishUpdate(GetRuntime().Time().delta);
}

void BattleSceneEntry::UpdateCountdown() {
    HOTFIX(UpdateCountdown);
    _remainTime.SetValue(ORVUtility::SecondsToRemainingTimeString(GetRemainingTime()));
    _elapsedTime.SetValue(_battleModuleDriver ? _battleModuleDriver->GetBattleModuleElapsedTime() : 0);
}

void BattleSceneEntry::UpdateFightForceChange() {
    HOTFIX(UpdateFightForceChange);
    if (!_battleModuleDriver) return;
    auto& driver = *_battleModuleDriver;
    BattleModule::FightingForce& force = driver.CurrentForce();
    if (driver.CalculateForce(force.AttackerForce, force.DefenderForce, force.AttackerMaxForce,
                              force.DefenderMaxForce)) {
        _modifyPlayer.clear();
        driver.GetModifyPlayer(_modifyPlayer);
        SendEvent(BattleField::FightPlayerChangeEvent::Allocate(_modifyPlayer));
    }
    const auto publish = [this](GameLogic::CampType camp, auto& shown, std::int64_t left) {
        // More ships may be on their way. Otherwise the result tells it.
        if (left == 0 && shown.Value() > 0 && !_isTriggerFinish) SendEvent(ArmyDestroyEvent::Allocate(camp));
        shown.SetValue(int(left));
    };
    publish(GameLogic::CampType::Attacker, _attackerDynamicForce, force.AttackerForce);
    publish(GameLogic::CampType::Defender, _defenderDynamicForce, force.DefenderForce);
    _defenderBaseDynamicForce.SetValue(int(force.DefenderBaseForce));
    SendEvent(BattleField::FightForceChangeEvent::Allocate(force));

    if (driver.nextDefenderPool.empty()) return;
    const auto event = BattleDefenderPoolUpdateEvent::Allocate();
    event->UnitList = std::exchange(driver.nextDefenderPool, {});
    event->WarPlayers = std::exchange(driver.nextDefenderMapping, {});
    SendEvent(event);
}

void BattleSceneEntry::UpdateTacticsPoint(bool check) {
    HOTFIX(UpdateTacticsPoint, check);
    if (!_battleModuleDriver) return;
    if (!check || _tacticsPoint.Value() != _battleModuleDriver->TacticsPoint())
        _tacticsPoint.SetValue(_battleModuleDriver->TacticsPoint());
}

// The player's input.

void BattleSceneEntry::SwitchInput(InputModule module) {
    HOTFIX(SwitchInput, module);
    _inputModuleSwitch->Switch(int(module));
}

void BattleSceneEntry::OnUserInput(const UserInputEvent& event) {
    HOTFIX(OnUserInput, event);
    if (!IsBattling()) return;
    const std::lock_guard guard(_battleModuleDriver->InputLock());
    // A tactic that waits cools down once it is used, so a second tap means the same.
    const auto isSameTactic = [&order = event.InputData](const CachedInput& waiting) {
        return order.type == GameLogic::UserInputType::UseSkill && waiting.data.type == order.type &&
               waiting.data.index == order.index;
    };
    if (std::ranges::any_of(_cachedUserInput, isSameTactic)) return;
    _cachedUserInput.push_back({event.InputData, GameLogic::Handle<GameLogic::IUnit>(event.InputData.targetUnit)});
}

/// The simulation takes one input a frame and refuses further ones, so these wait for the next.
void BattleSceneEntry::HandUserInput() {
    HOTFIX(HandUserInput);
    const std::lock_guard guard(_battleModuleDriver->InputLock());
    if (_cachedUserInput.empty()) return;
    const CachedInput input = std::move(_cachedUserInput.front());
    _cachedUserInput.pop_front();
    _battleModuleDriver->UserInput(input.data);
}

// What others ask.

bool BattleSceneEntry::IsBattling() const {
    HOTFIX(IsBattling);
    return _battleState.Current() == BattleState::Battling;
}

int BattleSceneEntry::GetRemainingTime() const {
    HOTFIX(GetRemainingTime);
    return _battleModuleDriver ? _battleModuleDriver->RemainingSeconds() : 0;
}

int BattleSceneEntry::GetStageId() const {
    HOTFIX(GetStageId);
    const int* const stage = FindInBundle<int>(_bundles, "StageId");
    return stage ? *stage : -1;
}

std::uint64_t BattleSceneEntry::AddUpdateFunc(UpdateFunc update) {
    HOTFIX(AddUpdateFunc, update);
    return onUpdate.Add(std::move(update));
}

void BattleSceneEntry::RemoveUpdateFunc(std::uint64_t id) {
    HOTFIX(RemoveUpdateFunc, id);
    onUpdate.Remove(id);
}

std::int64_t BattleSceneEntry::GetBattleId() const {
    HOTFIX(GetBattleId);
    return _battleModuleDriver ? _battleModuleDriver->BattleID() : 0;
}

int BattleSceneEntry::GetBattleModuleElapsedFrame() const {
    HOTFIX(GetBattleModuleElapsedFrame);
    return _battleModuleDriver ? _battleModuleDriver->GetBattleModuleElapsedFrame() : 0;
}

GameLogic::BattleModule::FightingForce BattleSceneEntry::GetCurrentForce() const {
    HOTFIX(GetCurrentForce);
    return _battleModuleDriver ? _battleModuleDriver->CurrentForce() : BattleModule::FightingForce();
}

void BattleSceneEntry::GetAllUnits(Units& units) const {
    HOTFIX(GetAllUnits, units);
    units.clear();
    if (_battleModuleDriver) _battleModuleDriver->GetAllUnits(units);
}

GameLogic::IUnit* BattleSceneEntry::GetUnitByIndex(int index) const {
    HOTFIX(GetUnitByIndex, index);
    return _battleModuleDriver ? _battleModuleDriver->GetUnitByIndex(index) : nullptr;
}

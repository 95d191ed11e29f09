/*
 * Takes a battle from the loading of its scene to the moment the player leaves it. InitProcess
 * steps the loading, whose first step, SetUp, reads the bundle, creates the driver of the
 * simulation and registers the listeners. Once the scene change has finished, the state machine
 * starts, and OnFrame runs the current state's work. The phase objects do most of that work and
 * share the driver, the bundle and the state machine through _phase. Stories, server answers and
 * player events move the states on as well. DisposeBattleModule takes the battle down, after which
 * the queries at the end answer with empty values.
 */
#include "battle/scene/entry/BattleSceneEntry.h"

#include <algorithm>
#include <cmath>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/tables/TableSystem.h"
#include "battle/UserInputEvent.h"
#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/camera/CameraController.h"
#include "battle/scene/stage/StageBattleInputModule.h"
#include "battle/scene/views/units/TransformBinder.h"
#include "battle/screens/hud/BattleInputUI.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/BattleType.h"
#include "core/config/ConstantDefine.h"
#include "core/debug/Profiler.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/world/StageSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/perform/PerformController.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/switches/SceneObjectSwitch.h"

using Utility::Scene::FindInBundle;

ENGINE_COMPONENT(BattleSceneEntry);

namespace {

// Null while there is no tutorial manager, so callers test the pointer before they use it.
Utility::Newbie::PerformController* Lessons() {
    auto* const tutorial = NewbieManager::Instance();
    return tutorial ? &tutorial->PerformController() : nullptr;
}

}  // namespace

// Loading.

float BattleSceneEntry::InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(InitProcess, from, to, bundle);
    // A scene named in the bundle wins over the one the player came from. Coming from None or from
    // another battle changes nothing, so the way out does not lead back into a battle; without an
    // earlier value it stays MainScene.
    if (const auto* const end = FindInBundle<SceneType>(bundle, "BattleEndSceneType"))
        _fromSceneType = *end;
    else if (from != SceneType::None && from != SceneType::BattleScene)
        _fromSceneType = from;
    // The set-up looks up stages and battle parameters in the tables, so no step is taken before
    // they are ready. Until then the progress stays at 0.
    const auto* const tables = GetSubsystem<TableSystem>();
    if (!tables || !tables->IsReady()) return 0;
    return _loading.Step(bundle);
}

void BattleSceneEntry::LeaveAfterFailure() {
    HOTFIX(LeaveAfterFailure);
    // Takes whatever arguments the box passes and ignores them. The simulator gets its window
    // template back in the new bundle; every other battle leaves with a null one.
    const auto leave = [this](auto&&...) {
        SceneManager::Instance()->LoadScene(
            _fromSceneType, _simulatorEditorTemplate
                                ? Utility::Scene::MakeSceneBundle({{"editorWindowTemplate", _simulatorEditorTemplate}})
                                : nullptr);
    };
    auto box = MessageBoxRequest::CreateSingleButton(
        MessageBoxRequest::GetMessageBoxText(MessageBoxText::Notify), "{Battle_LoadFailed}",
        MessageBoxRequest::GetMessageBoxText(MessageBoxText::Confirm), {this, leave});
    box.IsTouchOutsideCancelable = false;  // its button is the only way out
    MessageBoxManager::Instance()->Show(box);
}

// The set-up, within the first step of loading.

void BattleSceneEntry::SetUp(const SceneBundle& bundle) {
    HOTFIX(SetUp, bundle);
    ListenToScenes();  // first, since it also leads the player back when the rest fails
    if (!bundle) throw std::invalid_argument("A battle needs the bundle that describes it");
    // Has to come before the stage check, since GetStageId reads _bundles and not the parameter.
    _bundles = bundle;
    // Only a stage battle is checked against the table. If its bundle has no stage id, GetStageId
    // gives -1, and that is the number looked up and named in the message.
    const auto* const type = FindInBundle<BattleType>(bundle, ConstantDefine::BattleKeyType);
    if (type && *type == BattleType::Stage && !TableManager::PVEStageSettings::Has(GetStageId()))
        throw std::invalid_argument(Core::Format("There is no stage {0}", GetStageId()));
    // The presence of the key decides; its value is not read. SetUpDriver needs the flag, so it is
    // set before the driver is made.
    _isSimulator = bundle->contains("SimulateEditor");
    if (_isSimulator) SetUpSimulator();
    SetUpDriver();
    _fight.PublishValues();
    if (const auto* const callback = FindInBundle<Engine::Callback<void()>>(bundle, "Callback")) _callback = *callback;
    // Comes last, so that the handlers find a driver and the callback in place.
    ListenToBattle();
}

void BattleSceneEntry::SetUpSimulator() {
    HOTFIX(SetUpSimulator);
    const auto* const tool = FindInBundle<Engine::Template>(_bundles, "usedTemplate");
    // The designers' tool appears only if the bundle brings one and the debug interface is not
    // hidden.
    if (tool && !Utility::StaticGameSetting::InstanceOrDefault().DebugSetting().HideDebugUI()) tool->Instantiate();
    // An entry of another type gives null here, and LeaveAfterFailure then leaves without a
    // bundle, as for an ordinary battle.
    if (const auto window = _bundles->find("editorWindowTemplate"); window != _bundles->end())
        _simulatorEditorTemplate = std::dynamic_pointer_cast<Engine::Template>(window->second);
}

void BattleSceneEntry::SetUpDriver() {
    HOTFIX(SetUpDriver);
    // Stands in when the bundle sets no limit. In a stage it does not last: PlanBattle sets the
    // limit of the planning and BeginFight that of the fight.
    constexpr int longestBattle = 6000;
    GameLogic::Simulator::LOG_BATTLE = Utility::StaticGameSetting::InstanceOrDefault().DebugSetting().ExportBattleLog();
    const int* const timeLimit = FindInBundle<int>(_bundles, "BattleTimeLimit");
    const int* const waveTime = FindInBundle<int>(_bundles, "BattleWaveTime");
    _battleModuleDriver = GameLogic::BattleModuleClientDriver::AllocateSelf();
    _battleModuleDriver->InitBattleModule(
        waveTime ? *waveTime : TableManager::BattleParameterSettings::SingleSetting().TimeAttackCD_InBattle,
        timeLimit ? *timeLimit : longestBattle, pvpFps, pvpAithink);
    // A simulator run turns the log on in its own module, whatever the debug setting above says.
    if (_isSimulator) _battleModuleDriver->Module().Context().switches.LOG_BATTLE = true;
    _battleModuleDriver->SetClientBeforeUpdate([this] { _fight.HandUserInput(); });
    _views.Listen(*_battleModuleDriver);
    // Applied only if a shared configuration exists; otherwise the driver keeps what
    // InitBattleModule gave it.
    if (const auto& configuration = BattleModule::ModuleConfiguration::SharedInstance)
        _battleModuleDriver->SetConfiguration(*configuration, configuration->caMode);
    // Units write records even as they end, when this entry has already let go of the driver.
    auto& driver = *_battleModuleDriver;
    driver.InitEvent([this](GameLogic::BattleResult result) { _fight.DoBattleFinish(result); },
                     [this, &driver](int frameCount, std::shared_ptr<GameLogic::Simulator::EventLog> log) {
                         driver.OnLogEvent(frameCount, log);
                         _results.OnLogEvent(frameCount, log);
                     });
}

void BattleSceneEntry::ListenToScenes() {
    HOTFIX(ListenToScenes);
    // Starts the state machine once the change into this scene has succeeded. A failed loading
    // also ends up here, and then the player gets the message box instead of a battle. The test
    // for None keeps a later finish from starting a running battle again.
    _listener.OnFinish = {this, [this](bool isSuccess, SceneType, SceneType to, const SceneBundle&) {
                              if (!isSuccess || to != SceneType::BattleScene) return;
                              if (_loading.HasFailed())
                                  LeaveAfterFailure();
                              else if (_battleState.Current() == BattleState::None)
                                  _battleState.Transit(BattleState::InitBattle);
                          }};
    // The music waits until the transition has closed. The player is an optional field, so a scene
    // without one stays silent.
    _listener.OnTransitionCloseAfter = {this, [this](SceneType, SceneType to, const SceneBundle&) {
                                            if (to == SceneType::BattleScene && bgAudioPlayer)
                                                bgAudioPlayer->PlayAudioSingle();
                                        }};
    // The next scene change to start ends the battle, whoever asked for it. The cutscene is left
    // first, and the listener takes itself out so that it hears nothing of the change that
    // follows.
    _listener.OnStart = {this, [this](auto&&...) {
                             _closeups.LeaveCutscene();
                             SceneManager::Instance()->RemoveSceneChangeListener(_listener);
                             _battleState.Transit(BattleState::BattleFinish);
                         }};
    SceneManager::Instance()->AddSceneChangeListener(_listener);
}

void BattleSceneEntry::ListenToBattle() {
    HOTFIX(ListenToBattle);
    RegisterListener<BattleSystem::BattleInitDataEvent>([this](const BattleSystem::BattleInitDataEvent& event) {
        _loading.TakeBattleInfo(event._result, event.response);
    });
    RegisterListener<BattleSystem::BattleUpdateDataEvent>([this](const BattleSystem::BattleUpdateDataEvent& event) {
        // An update may arrive after DisposeBattleModule has let go of the driver; it is dropped
        // then.
        if (_battleModuleDriver) _battleModuleDriver->UpdateBattleInfo(event.armies, true);
    });
    RegisterListener<BattleUnitEvent>([this](const auto& event) { _closeups.OnBattleUnitEvent(event); });
    RegisterListener<SwitchCutsceneEvent>([this](const auto& event) { _closeups.OnRecvSwitchCutscene(event); });
    RegisterListener<BlockCutsceneEvent>([this](const auto& event) { _closeups.OnRecvBlockCutscene(event); });
    RegisterListener<UserInputEvent>([this](const auto& event) { _fight.OnUserInput(event); });
    RegisterListener(&BattleSceneEntry::OnBattleSceneEvent);
    RegisterListener<GiveUpStageBattle>([this] {
        // Giving up counts only while the player plans or fights. During stories, results or the
        // wait for the server the event is ignored.
        if (IsBattling() || _battleState.Current() == BattleState::AerialView) _results.GoToStageMenu();
    });
    RegisterListener<OnBattleResponseErrorEvent>([this] { _results.OnRequestFailed(); });
    RegisterListener<OnBattlePrepareErrorEvent>([this] {
        // A refused preparation matters only while the planning still lacks a fleet. With a fleet
        // accepted, PlanBattle starts the fight, and a late error must not break it off.
        if (_battleState.Current() == BattleState::AerialView && !_planning.HasFleet())
            _results.OnBattleResponseError();
    });
}

void BattleSceneEntry::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // The player may have left before the result was shown.
    if (auto* const profiler = Utility::Log::Profiler::Instance()) profiler->EndProfiling();
    // Goes before the base class is torn down, because it still works with the camera module and
    // the views.
    DisposeBattleModule();
    SceneEntry::OnDestroyFromBase();
    // The scene manager may already be gone when the game shuts down. The removal is also needed
    // when this object is destroyed without a scene change that made the listener remove itself.
    if (auto* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
    _fight.WithdrawValues();
}

void BattleSceneEntry::OnBattleSceneEvent(const BattleSceneEvent& event) {
    HOTFIX(OnBattleSceneEvent, event);
    using enum BattleSceneEvent::BattleEventType;
    switch (event.battleEventType) {
        case OnStageTeamResponse:
            return _planning.StartStage(event);
        case OnStageFinishResponse:
            return _results.TakeStageResult(event);
        case AfterCloseResultUI:
            // Closing the result window leads to BattleFinish, where the end is announced to the
            // listeners and to the bundle's callback.
            _battleState.Transit(BattleState::BattleFinish);
            return _results.CloseLog();
        default:
            return;
    }
}

void BattleSceneEntry::DisposeBattleModule() {
    HOTFIX(DisposeBattleModule);
    // Whatever names an object of the battle goes before the battle.
    _fight.ForgetOrders();
    _closeups.ForgetUnits();
    if (cameraModule) {
        cameraModule->RemoveCutscene();
        // An empty list replaces the units that InitCameraModule handed over, so the camera holds
        // none of a battle that ends.
        cameraModule->Init({});
    }
    // The views need the living driver to give their objects back, so it is released only
    // afterwards. The test lets this method run a second time, as it does when the scene is
    // destroyed after an earlier call.
    if (_battleModuleDriver) _views.GiveBack(*_battleModuleDriver);
    _battleModuleDriver = nullptr;
}

// The state machine.

void BattleSceneEntry::OnFrame() {
    HOTFIX(OnFrame);
    const BattleState state = _battleState.Tick();
    // On false the frame ends here: the bound transforms and the camera's input lock stay as they
    // were.
    if (!RunState(state, _battleState.Entering())) return;
    TransformBinder::UpdateTransformBinders();
    UpdateCamController();
}

bool BattleSceneEntry::RunState(BattleState state, bool isEntering) {
    HOTFIX(RunState, state, isEntering);
    using enum BattleState;
    // In the states of the end the frame's own work comes before that of the entry.
    switch (state) {
        // Nothing here leads out of these three states. None, for example, ends when the scene
        // listener moves to InitBattle.
        case None:
        case BattleTutorial:
        case CloseupCamera:
            return true;
        case InitBattle:
            if (isEntering) BeginBattle();
            return true;
        case BeginStory:
            // The story is asked for once, on entering. The state then lasts until OpenBattle is
            // called, which happens at once if there is no story.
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
            _fight.UpdateCountdown();
            // This state moves on in the same pass, so the start is announced once per battle.
            SendEvent(BattleField::BattleStartEvent::Allocate());
            _battleState.Transit(Battling);
            return true;
        case Battling:
            Fight();
            return true;
        case EndStory:
            _fight.UpdateFinishedBattle();
            if (isEntering) TellEnding();
            return true;
        case MainTargetExplosion:
            _fight.UpdateFinishedBattle();
            return WatchMainTarget(isEntering);
        case ShowResult:
            // A lesson still running would get in the way of the result, so it is ended. The test
            // runs in every frame of this state and so catches one that begins late.
            if (auto* const lessons = Lessons(); lessons && lessons->IsBusy()) lessons->Dispose();
            _fight.UpdateFinishedBattle();
            _fight.UpdateCountdown();
            if (!isEntering) return true;
            _results.ShowBattleResult();
            _results.CloseLog();
            return true;
        case WaitForResponse:
            _fight.UpdateFinishedBattle();
            // Passes on whether the window has opened in this frame. While the answer is still
            // awaited, transforms and camera input are therefore not updated.
            return _results.ShowStageResult();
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
    _fight.Begin();
    if (auto* const profiler = Utility::Log::Profiler::Instance()) profiler->StartProfiling();
    _battleState.Transit(BattleState::BeginStory);
}

void BattleSceneEntry::OpenBattle() {
    HOTFIX(OpenBattle);
    _planning.InitUI();
    _fight.UpdateFightForceChange();
    _fight.UpdateTacticsPoint(false);
    // Only a stage has a planning phase. Any other battle goes straight from its opening story to
    // the fight.
    _battleState.Transit(_battleModuleDriver->IsPVE() ? BattleState::AerialViewStory : BattleState::StartBattle);
}

void BattleSceneEntry::BeginAerialView() {
    HOTFIX(BeginAerialView);
    // The wait for the fleet begins before the story, so an answer that comes while the story is
    // told is not missed.
    _planning.AwaitFleet();
    PlayStory(StoryTiming::OnAerialStart, {this, [this] { _battleState.Transit(BattleState::AerialView); }});
}

void BattleSceneEntry::PlanBattle(bool isEntering) {
    HOTFIX(PlanBattle, isEntering);
    if (isEntering) {
        SwitchInput(InputModule::AerialView);
        // The simulation already runs while the player plans, as the update below shows, so the
        // planning needs a time limit of its own.
        _battleModuleDriver->SetBattleTimeLimit(battleSetting.Get()->aerialTimeLimit);
    }
    // The fleet may have been accepted in the last moment.
    if (_planning.HasFleet())
        _battleState.Transit(BattleState::StartBattle);
    else
        _fight.Update();
}

void BattleSceneEntry::BeginFight() {
    HOTFIX(BeginFight);
    // In a battle that is not a stage the player gives no orders. Input is switched off, and the
    // time limit from SetUpDriver stays.
    if (!_battleModuleDriver->IsPVE()) return SwitchInput(InputModule::None);
    SwitchInput(InputModule::Stage);
    // The limit counts from the start of the simulation, so the time spent on planning has to be
    // added. With 12.5 elapsed and a stage limit of 180 the end lies at 192.5, which is then
    // rounded up so that the player loses nothing.
    const float end = _battleModuleDriver->GetBattleModuleElapsedTime() + float(battleSetting.Get()->stageTimeLimit);
    _battleModuleDriver->SetBattleTimeLimit(Core::RoundUp(end));
    _stageBattleInputModule->SetSpawnRegions(_phase.Battlefield().staticSpawnRegion);
    // Nothing waits for this story: its end callback is empty, and the state goes on to Battling.
    PlayStory(StoryTiming::BattleBegin, {});
}

void BattleSceneEntry::Fight() {
    HOTFIX(Fight);
    // Asked before the update, so a battle decided in one frame is ended in the next and takes no
    // further step here.
    if (_fight.IsDecided()) {
        _results.TransitToShowResult();
        SendEvent(OnBattleEndEvent::Allocate(), true);
        return;
    }
    _fight.UpdateCountdown();
    _fight.Update();
    // Follows the update, so the choice of a close-up rests on the units as they stand after this
    // frame's step.
    _closeups.SwitchToCloseupCamera();
}

void BattleSceneEntry::TellEnding() {
    HOTFIX(TellEnding);
    const Engine::Callback<void()> showResult(this, [this] { _battleState.Transit(BattleState::ShowResult); });
    // Passing false keeps a missing story from leading to the result before the one for victory or
    // defeat has been tried. If there is a common story, it is the only one told. The second call
    // keeps the default, so with no story at all showResult still runs and the state cannot hang.
    if (PlayStory(StoryTiming::BeforeShowResult, showResult, false)) return;
    PlayStory(_fight.IsWon() ? StoryTiming::BeforeShowResultAndPlayerWin : StoryTiming::BeforeShowResultAndPlayerLose,
              showResult);
}

bool BattleSceneEntry::WatchMainTarget(bool isEntering) {
    HOTFIX(WatchMainTarget, isEntering);
    constexpr double secondsOfExplosion = 2.5;
    // The explosion is watched until more than 2.5 seconds have passed: at exactly 2.5 the state
    // stays.
    if (_battleState.Elapsed() > secondsOfExplosion) _battleState.Transit(BattleState::EndStory);
    if (!isEntering) return true;
    if (const auto* const target = _battleModuleDriver->GetMainTarget()) {
        const Engine::Vector3 place(target->unitPosition());
        SendEvent(
            CameraFocusEvent::Allocate(place + BattleMapOffsets::Turned(BattleMapOffsets::SStageCameraOffset), true));
        SendEvent(ResetCamTransRatioEvent::Allocate());
    } else {
        // Without a main target there is nothing to watch, so the ending follows without the wait.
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
        // Runs within this call, so the state may already have changed when PlayStory returns.
        if (invokeEndEvent) onEnd();
        return false;
    }
    // A question about retreating that is still open is withdrawn, so that it does not stand in
    // the way of the story.
    MessageBoxManager::Instance()->CancelByName(BattleInputUI::RetreatBox);
    return true;
}

void BattleSceneEntry::SwitchInput(InputModule module) {
    HOTFIX(SwitchInput, module);
    // The numbers of InputModule are what the switch takes, so they must keep matching its setup
    // in the scene.
    _inputModuleSwitch->Switch(int(module));
}

void BattleSceneEntry::UpdateCamController() {
    HOTFIX(UpdateCamController);
    const auto* const tutorial = NewbieManager::Instance();
    const BattleState state = _battleState.Current();
    // The player moves the camera only while planning or fighting and while no lesson is busy.
    // Without a tutorial manager the camera stays locked. A focus target locks it too, so that the
    // player's input does not pull against it.
    const bool canMove = tutorial && !tutorial->PerformController().IsBusy() &&
                         (state == BattleState::Battling || state == BattleState::AerialView);
    camController->IgnoreInput = !canMove || camController->HasFocusTarget();
}

// What others ask.

bool BattleSceneEntry::IsBattling() const {
    // False during the aerial view, although the simulation is already running then.
    HOTFIX(IsBattling);
    return _battleState.Current() == BattleState::Battling;
}

int BattleSceneEntry::GetRemainingTime() const {
    HOTFIX(GetRemainingTime);
    return _battleModuleDriver ? _battleModuleDriver->RemainingSeconds() : 0;
}

int BattleSceneEntry::GetStageId() const {
    HOTFIX(GetStageId);
    const int* const stage = FindInBundle<int>(_bundles, ConstantDefine::BattleKeyStageId);
    // PlayStory passes this number on for every kind of battle, so outside a stage the tutorial is
    // asked about -1.
    return stage ? *stage : -1;
}

std::uint64_t BattleSceneEntry::AddUpdateFunc(UpdateFunc update) {
    HOTFIX(AddUpdateFunc, update);
    // The id returned is the only handle for RemoveUpdateFunc, so the caller has to keep it.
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
    // Cleared even without a battle, so the caller never goes on with units from an earlier one.
    units.clear();
    if (_battleModuleDriver) _battleModuleDriver->GetAllUnits(units);
}

GameLogic::IUnit* BattleSceneEntry::GetUnitByIndex(int index) const {
    HOTFIX(GetUnitByIndex, index);
    // The unit belongs to the battle. A caller must not keep the pointer beyond
    // DisposeBattleModule.
    return _battleModuleDriver ? _battleModuleDriver->GetUnitByIndex(index) : nullptr;
}

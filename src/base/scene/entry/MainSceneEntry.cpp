/*
 * Runs the start-up of the home port as a state machine that is polled for progress, and shows,
 * hides or releases its parts as scenes change. InitProcess starts a routine that loads the
 * environment, controllers and openings, then opens the windows one after another, waits for the
 * buildings and finally acts on the bundle. References in a process-wide record let a later entry
 * take over parts that outlived an earlier one. Handlers for full screen, teleport and shop offers
 * do nothing until the state is Ready.
 */
#include "base/scene/entry/MainSceneEntry.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/SendFromBundle.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/CameraMoveEvents.h"
#include "base/model/MainUIEvents.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "base/scene/entry/MainSceneSwitcher.h"
#include "base/scene/entry/MainSceneUiController.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/device/Sound.h"
#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "events/catalogue/WindowEvents.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/environment/QualityInForce.h"
#include "render/post/RenderSystem.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/localisation/LanguageDataManager.h"
#include "social/mail/ReopenBattleReport.h"
#include "store/StoreSystem.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"

using Utility::Scene::FindInBundle;

ENGINE_COMPONENT(MainSceneEntry);

namespace {

// Asked anew at each use, so a change of quality takes effect at the next start-up.
bool KeepsPortParts() {
    return QualityInForce() >= GameConfig::QuilityLevel::Simple;
}

// Lets a part that was not made stand as null in the lists of parts below.
Engine::SceneObject* ObjectOf(const Engine::Component* component) {
    return component ? &component->GetObject() : nullptr;
}

}  // namespace

MainSceneEntry::ProcessWide& MainSceneEntry::Shared() {
    return Engine::Service<ProcessWide>();
}

void MainSceneEntry::OnAwake() {
    RegisterListener(&MainSceneEntry::OnFullScreen);
    RegisterListener(&MainSceneEntry::OnPlayerWorldPositionChanged);
    RegisterListener(&MainSceneEntry::OnNewbieChapterUIPlay);
    RegisterListener<Utility::UI::ShowMainUIOnlyEvent>([this](const Utility::UI::ShowMainUIOnlyEvent& event) {
        if (event.IsOnly) OnMainUIOnly();
    });
    // Opens the ocean of the port again on command, without the rest of the start-up.
    RegisterListenerWithTag<LocalPmCmdEvent>([this] { StartRoutine(LoadEnviroment()); }, "changemainsceneevn");
    RegisterListenerWithTag(&MainSceneEntry::OnChangeCutscene, "cutscene");
    RegisterListenerWithTag<LocalPmCmdEvent>(&MainSceneEntry::OnClearCutscene, "clearcutscene");

    _listener.OnTransitionOpenAfter = {this, [this](SceneType from, SceneType, const SceneBundle&) {
                                           if (from == SceneType::MainScene) OnLeaveScene();
                                       }};
    _listener.OnTransitionCloseBefore = {this, &MainSceneEntry::OnTransitionCloseBefore};
    _listener.OnTransitionCloseAfter = {this, &MainSceneEntry::OnTransitionCloseAfter};
    SceneManager::Instance()->AddSceneChangeListener(_listener);

    // The game may start anew from a scene in which there is no entry.
    auto& restart = Shared().restartListener;
    // The handler itself marks the listener as registered, so later entries do not add it a second
    // time. It is static and bound to no entry, and therefore stays registered when this one is
    // destroyed.
    if (restart.OnStart) return;
    restart.OnStart = decltype(restart.OnStart)::Unowned(&MainSceneEntry::OnSceneChangeStart);
    SceneManager::Instance()->AddSceneChangeListener(restart);
}

void MainSceneEntry::OnDestroyFromBase() {
    SceneEntry::OnDestroyFromBase();
    areaControllerWrap->Unload();
    spaceControllerWrap->Unload();
    folkManagerWrap->Unload();
    // Those that are kept wait for the next visit; the others end with the scene.
    for (Engine::SceneObject* const part : {ObjectOf(_areaController), ObjectOf(_spaceController), folkManagerObject()})
        SceneObjectExtensionMethods::SetActiveSafe(part, false);
    if (audioPlayer) audioPlayer->PlayAudioByIndex(1);
    // The listener's handlers point to this entry, so it must not stay registered beyond it.
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
}

// The start-up.

float MainSceneEntry::InitProcess(SceneType, SceneType to, const SceneBundle& bundle) {
    // Other destinations need nothing from this entry and count as finished at once.
    if (to != SceneType::MainScene) return 1;
    using enum MainSceneInitState;
    // Each call handles one state. Work that spans several calls is started on entering the state,
    // and the later calls look whether it is done.
    const MainSceneInitState state = _initState.Tick();
    const bool isEntering = _initState.Entering();
    if (isEntering) InitProcessTimer.Restart();
    switch (state) {
        case None:
            GetObject().SetActive(true);
            // Cleared before Init, which would otherwise take the result of an earlier start-up
            // for its own.
            _isInitialized = false;
            _loadingCount = 0;
            _initState.Transit(Init);
            break;
        case Init:
            // The routine runs on between the calls and raises _isInitialized as its last act.
            if (isEntering) StartTask(Initialze());
            if (!_isInitialized) break;
            LogStep("Init");
            _initState.Transit(LoadUi);
            break;
        case LoadUi:
            if (isEntering) {
                _loadingUiIndex = 0;
                _isLoading = false;
            }
            OpenNextWindow(bundle);
            if (_loadingUiIndex < loadUiWhenEnterScene.Size()) break;
            // Sent after the last window has been counted, so that those which opened can hear it.
            SendEvent(MainUIActiveEvent::Allocate(true), true);
            LogStep("LoadUi");
            _initState.Transit(LoadBuilding);
            break;
        case LoadBuilding:
            LoadBuildings();
            break;
        case Ready:
            OnReady(bundle);
            LogStep("Ready");
            return 1;
    }
    // Capped so that a large count cannot pass for the end: 120 becomes 99 and reports 0.99, and 1
    // comes from Ready alone.
    _loadingCount = std::min(_loadingCount, 99);
    return float(_loadingCount) / 100;
}

// The order matters: the camera needs its root active, the switcher and the UI controller need the
// space controller, and the scene is shown when all of it is in place. A controller that fails to
// load stays null and its steps are passed over.
Engine::Routine MainSceneEntry::Initialze() {
    co_await LoadAmbience();
    InitProcessTimer.Restart();
    co_await LoadEnviroment();
    ++_loadingCount;
    LogStep("Load Enviroment");

    co_await Provide(areaControllerWrap.Get(), Shared().s_areaController, _areaController);
    if (_areaController) _areaController->cameraController = cameraController.Get();
    // On a return the camera is still hidden, and would not be found.
    SceneObjectExtensionMethods::SetActiveSafe(cameraRoot, true);
    cameraController->ConnectToPostRenderManager();
    RenderSystem::ChangeMainCamera(cameraController->mainCamera);
    LogStep("Load Area Controler");

    co_await Provide(spaceControllerWrap.Get(), Shared().s_spaceController, _spaceController);
    if (_spaceController) {
        _spaceController->sceneEntry = this;
        // The UI controller sits on the same object as the space controller, so it is kept and
        // lost together with it.
        _uiController = _spaceController->Get<MainSceneUiController>();
    }
    if (auto* const switcher = Get<MainSceneSwitcher>()) switcher->_buildingPosition = _spaceController.Get();
    LogStep("Load BuildingSpace Controler");
    if (_areaController) co_await _areaController->Initialize();
    ++_loadingCount;
    LogStep("Init Area Controler");
    if (_uiController) co_await _uiController->Initialize();
    ++_loadingCount;
    LogStep("Init UI Controler");

    co_await LoadCutscenes();
    // The languages may be ready from an earlier visit; the step is then neither repeated nor
    // counted.
    if (LanguageDataManager& languages = LanguageDataManager::Instance(); !languages.IsInitialized()) {
        co_await languages.Initialize();
        ++_loadingCount;
    }
    LogStep("Init Language");
    ShowScene(true);
    // Set last, because InitProcess leaves Init as soon as it sees this.
    _isInitialized = true;
}

// The process-wide reference holds the ambience at any quality; the quality decides whether the
// object outlives the scene. If the template yields nothing, the port goes on without it.
Engine::Routine MainSceneEntry::LoadAmbience() {
    Engine::Ref<Engine::SceneObject>& ambience = Shared().folkManagerObject;
    if (!ambience) {
        co_await folkManagerWrap->UntilLoaded();
        const auto loaded = folkManagerWrap->GetData();
        if (!loaded) co_return;
        ambience = loaded->Instantiate();
    }
    if (KeepsPortParts()) ambience->SurviveSceneLoads();
    ambience->SetActive(true);
}

Engine::Routine MainSceneEntry::LoadEnviroment() {
    // The instance is used after this wait and not before, as the environment may still be
    // starting.
    co_await Engine::Until([] { return GlobalEnvironment::IsInitialized(); });
    Engine::Routine opening =
        GlobalEnvironment::Instance()->OpenOcean(EnvionmentSceneType::MainScene, GlobalEnvironment::STAGE_NAME_DEFAULT);
    co_await std::move(opening);
}

// Fills controller from the kept one if that still exists, else from a copy of the loaded
// original. A new copy is kept and counted from the quality Simple on; below that it belongs to
// this entry and dies with the scene. A failed load is logged and leaves controller null, which
// callers have to check.
template <class Controller>
Engine::Routine MainSceneEntry::Provide(Utility::ObjectFieldSaveAsString<Controller>& wrap,
                                        Engine::Ref<Controller>& kept, Engine::Ref<Controller>& controller) {
    // What was made at another level of quality serves as long as it lasts.
    if (kept) controller = kept;
    if (!controller) {
        co_await wrap.UntilLoaded();
        const auto original = wrap.GetData();
        if (!original) {
            Debug::LogErrorFormat("load controller failed, path: {0}", wrap.Path());
            co_return;
        }
        controller = original->GetObject().Clone().template Get<Controller>();
    }
    if (KeepsPortParts() && !kept) {
        controller->GetObject().SurviveSceneLoads();
        kept = controller;
        ++_loadingCount;
    }
    // A kept controller comes back inactive, since leaving the port hid it.
    controller->GetObject().SetActive(true);
    controller->SetEnabled(true);  // a window with a scene of its own may have switched it off
}

// Opens at most one window per call and waits for its answer before the next. A window that is
// already open, hidden by the bundle or not meant to show is counted at once, so with three
// windows of which the second is hidden, the index still goes 1, 2, 3.
void MainSceneEntry::OpenNextWindow(const SceneBundle& bundle) {
    if (_isLoading || _loadingUiIndex >= loadUiWhenEnterScene.Size()) return;
    const UISceneLoadData& window = *loadUiWhenEnterScene[_loadingUiIndex];
    UIManager* const windows = UIManager::Instance();
    const auto* const hidden = FindInBundle<UIName>(bundle, "HideUI");
    if (!windows || windows->IsShow(window.uiName) || (hidden && *hidden == window.uiName) || !window.showUI)
        return CountWindow();
    // Set before Show, because an answer that came during the call would clear it first and leave
    // the queue waiting for good.
    _isLoading = true;
    const auto onCompleted = [this, name = window.uiName.Get()](bool isOK, const std::string& path, auto) {
        if (!isOK) Debug::LogErrorFormat("load ui failed, path: {0}", path.empty() ? Core::EnumText(name) : path);
        // A failure counts as well, or one missing window would hold up the whole start-up.
        CountWindow();
    };
    windows->Show(window.uiName, nullptr, {this, onCompleted});
}

void MainSceneEntry::CountWindow() {
    ++_loadingUiIndex;
    ++_loadingCount;
    _isLoading = false;
}

// Repeated until no space is loading. The buildings loaded so far are a total, so they are added
// to the count from before: with 8 steps done and 5 buildings loaded the progress is 0.13, however
// often this runs.
void MainSceneEntry::LoadBuildings() {
    if (_initState.Entering()) {
        if (_spaceController) _spaceController->Initialize();
        _loadingTemp = _loadingCount;
    }
    if (_spaceController && _spaceController->IsAnySpaceLoadingBuilding()) {
        _loadingCount = _loadingTemp + _spaceController->BuildingLoadedCount();
        return;
    }
    LogStep("LoadBuilding");
    _initState.Transit(MainSceneInitState::Ready);
}

// Announces the port first, then chooses where to look. Without a bundle the camera goes to the
// first available space of the headquarters, if there is one; with a bundle its entries alone
// decide, and several of them may apply.
void MainSceneEntry::OnReady(const SceneBundle& bundle) {
    SendEvent(MainSceneReadyEvent::Allocate(this));
    if (!bundle) {
        int spaceId = 0;
        if (TableManager::AvailableBuildingSettings::GetMinAvailableSpaceId(ConstantDefine::HeadquarterId, spaceId))
            SendEvent(MoveCameraToBuildingSpaceEvent::Allocate(spaceId, false, true, std::nullopt));
        return;
    }
    if (const auto* const tool = FindInBundle<Engine::Template>(bundle, "editorWindowTemplate")) tool->Instantiate();
    if (const auto* const battleId = FindInBundle<std::int64_t>(bundle, "mailBattleID")) ReopenBattleReport(*battleId);
    if (const auto* const window = FindInBundle<UIName>(bundle, "UIName")) {
        // A window without InitData is opened with null.
        const auto data = bundle->find("InitData");
        UIManager::Instance()->Show(*window, data == bundle->end() ? nullptr : data->second);
    }
    Utility::Scene::SendFromBundle<MoveCameraToBuildingSpaceEvent>(bundle, MoveCameraToBuildingSpaceEventName);
    Utility::Scene::SendFromBundle<MoveToCityWallTowerEvent>(bundle, MoveCameraToCityWallTowerEvent);
}

// Restarts the watch, so the log shows the seconds since the previous step and not since the
// beginning.
void MainSceneEntry::LogStep(std::string_view label) {
    const double seconds = std::chrono::duration<double>(InitProcessTimer.Elapsed()).count();
    Debug::LogFormat("[MainsceneEntry] {0}:{1}", label, seconds, LogTagEx::Loading);
    InitProcessTimer.Restart();
}

// Coming and going.

void MainSceneEntry::OnSceneChangeStart(SceneType, SceneType to, const SceneBundle&) {
    // Other changes leave the kept parts alone for the next visit.
    if (to != SceneType::InitialScene) return;
    ProcessWide& shared = Shared();
    for (Engine::SceneObject* const part :
         {folkManagerObject(), ObjectOf(shared.s_areaController), ObjectOf(shared.s_spaceController)})
        if (part) part->Destroy();
    // Emptied at once, so that the next start-up makes new parts instead of taking up destroyed
    // ones.
    shared.folkManagerObject = nullptr;
    shared.s_areaController = nullptr;
    shared.s_spaceController = nullptr;
}

// Without the tutorial system the answer is false, the same as for a new player.
bool MainSceneEntry::HasPlayedNewbieStart() {
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    return tutorial && tutorial->GetNewbieFlagState(NewbieFlag::HasPlayedNewbieStart);
}

void MainSceneEntry::OnTransitionCloseBefore(SceneType, SceneType to, const SceneBundle&) {
    if (to != SceneType::MainScene) return;
    // The bank is requested before the check below, which may begin the opening that uses it.
    if (!HasPlayedNewbieStart() && !soundBank->empty()) Engine::Service<Engine::SoundEngine>().LoadBank(soundBank, {});
    LoadVideoEndCheck();
}

void MainSceneEntry::OnTransitionCloseAfter(SceneType, SceneType to, const SceneBundle& bundle) {
    // For a new player the delay and the music wait for the end of the opening, where DoPlay sees
    // to both.
    if (to != SceneType::MainScene || !HasPlayedNewbieStart()) return;
    LiftLoadDelay();
    const auto* const window = FindInBundle<UIName>(bundle, "UIName");
    // With this window in the bundle the port's music is not started.
    if (!window || *window != UIName::ShipyardEquipUI) PlayBackgroundMusic(0);
}

void MainSceneEntry::OnLeaveScene() {
    _initState.Init();
    // The focus ends before ShowScene switches the space controller off.
    if (_spaceController) _spaceController->EndFocus();
    ShowScene(false);
}

// Switches the environment, the parts, the camera and this entry's own object together. The
// start-up calls it with true at its end, leaving the port with false.
void MainSceneEntry::ShowScene(bool show) {
    if (GlobalEnvironment::IsInitialized()) GlobalEnvironment::Instance()->SetActive(show);
    for (Engine::SceneObject* const part : {ObjectOf(_areaController), ObjectOf(_spaceController), folkManagerObject(),
                                            eventSystem.Get(), cameraRoot.Get(), &GetObject()})
        SceneObjectExtensionMethods::SetActiveSafe(part, show);
}

// The flag is turned round: a covering window raises false and switches the environment off, as
// nobody sees it. While the environment shows the shipyard it is left alone.
void MainSceneEntry::OnFullScreen(const FullScreenEvent& event) {
    if (_initState.Current() != MainSceneInitState::Ready) return;
    doWhenFullScreenUiShow.Raise(!event.IsFullScreen);
    GlobalEnvironment* const environment = GlobalEnvironment::Instance();
    if (environment && environment->NowSceneType() != EnvionmentSceneType::Shipyard)
        environment->SetActive(!event.IsFullScreen);
}

// Follows the player to the world after a random teleport and no other. The size of the capital
// goes along with the position; without its settings the camera stays.
void MainSceneEntry::OnPlayerWorldPositionChanged(const PlayerWorldPositionChangedEvent& event) {
    if (_initState.Current() != MainSceneInitState::Ready || event.Reason != ETeleportResaon::eTELEPORT_REASON_RANDOM)
        return;
    if (const auto* const capital = TableManager::WorldBuildingSettings::CapitalSetting())
        WorldSceneUtility::MoveCameraToWorldScenePosition(event.Position, capital->Size);
}

void MainSceneEntry::OnMainUIOnly() {
    if (_initState.Current() != MainSceneInitState::Ready) return;
    // The pop-up opens when the store reports a waiting package, at a moment when the main windows
    // stand alone.
    if (auto* const store = GetSubsystem<StoreSystem>(); store && store->CheckWaitingLimitPackage())
        UIManager::Instance()->Show(UIName::StorePopUI, false);
}

/*
 * Drives a visit to the world scene from the callbacks of the scene manager and from game events.
 * During a scene change InitProcess steps _start and, on the step that completes it, hands over to
 * WorldSceneArrival. From then on the handlers for full-screen windows, position changes and
 * time-outs take effect; before that they return at once. Leaving the scene resets _start and
 * hides the objects, so a scene that stayed loaded goes through the start again on the next visit.
 * Destruction also withdraws the listener and, at low quality, ends the shared resources.
 */
#include "world/scene/entry/WorldSceneEntry.h"

#include "alliance/flags/FlagManager.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/WindowEvents.h"
#include "player/system/PlayerSystemEvents.h"
#include "render/environment/GlobalEnvironment.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/settings/QualitySettingDB.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/messages/MessageBoxRequester.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/StaticObjectInWorldController.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneArrival.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/marches/MarchManager.h"
#include "world/scene/marches/WorldMapShipFactory.h"
#include "world/scene/placing/FollowCameraGridsProcessor.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapTouchEventHandler.h"
#include "world/scene/weapons/WorldMapWeaponDisplayController.h"
#include "world/sync/WorldMapSystem.h"
#include "world/sync/WorldMapSystemEvents.h"

ENGINE_COMPONENT(WorldSceneEntry);

int WorldSceneEntry::CapitalSize() {
    HOTFIX_STATIC(WorldSceneEntry, CapitalSize);
    return TableManager::WorldBuildingSettings::CapitalSize();
}

void WorldSceneEntry::OnAwake() {
    HOTFIX(OnAwake);
    RegisterListener(&WorldSceneEntry::OnFullScreenUiEvent);
    RegisterListener(&WorldSceneEntry::OnPlayerSystemFly);
    RegisterListener(&WorldSceneEntry::OnPlayerPositionChange);
    // This handler takes no argument, so the event's type has to be named here; the other three
    // get theirs from the handler's parameter.
    RegisterListener<WorldMapTimeOutEvent>(&WorldSceneEntry::OnTimeOut);

    // Without the reset, the next visit to a scene that stayed loaded would find the start already
    // finished and would skip both the loading and the arrival.
    _listener.OnTransitionOpenAfter = {this, [this](SceneType from, SceneType, const SceneBundle&) {
                                           if (from != SceneType::WorldScene) return;
                                           _start.Reset();
                                           _currentKingdomId = 0;  // nothing is asked for before the next arrival
                                           ShowScene(false);
                                       }};
    _listener.OnTransitionCloseBefore = {this, [this](SceneType, SceneType to, const SceneBundle&) {
                                             if (to == SceneType::WorldScene) ShowScene(true);
                                         }};
    _listener.OnTransitionCloseAfter = {this, [this](SceneType, SceneType to, const SceneBundle&) {
                                            if (to == SceneType::WorldScene && audioPlayer)
                                                audioPlayer->PlayAudioByIndex(0);
                                        }};
    _listener.OnFinish = {this, &WorldSceneEntry::OnSceneEntered};
    SceneManager::Instance()->AddSceneChangeListener(_listener);
    _sharedRes = WorldSceneSharedResourceManager::Instance();
}

// Does one step of the start per call and reports how far it is. A change to another scene needs
// nothing from this entry, so it counts as complete at once.
float WorldSceneEntry::InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(InitProcess, from, to, bundle);
    if (to != SceneType::WorldScene) return 1;
    // Step has to run before HasFailed is read, because a step may be the one that ends a failed
    // start. Step returns true only once per visit, so the errands in the bundle aren't carried
    // out twice. After a failure there is no arrival, as there may be no camera to move.
    if (_start.Step() && !_start.HasFailed()) WorldSceneArrival::Arrive(*this, bundle);
    return _start.IsOver() ? 1 : _start.Progress();
}

void WorldSceneEntry::ShowScene(bool show) {
    HOTFIX(ShowScene, show);
    for (Engine::SceneObject* const object : managedObjects) SceneObjectExtensionMethods::SetActiveSafe(object, show);
    ShowSceneObjects(show);
}

// Switches the shared objects and this entry's own object, but not managedObjects, which ShowScene
// adds. Parts that were never loaded are passed over, so it can also be called after a start that
// failed halfway.
void WorldSceneEntry::ShowSceneObjects(bool show) {
    HOTFIX(ShowSceneObjects, show);
    if (!_sharedRes) return;
    const auto showOwner = [show](const Engine::Component* component) {
        if (component) component->GetObject().SetActive(show);
    };
    SceneObjectExtensionMethods::SetActiveSafe(_sharedRes->empireObject, show);
    if (GlobalEnvironment::IsInitialized()) GlobalEnvironment::Instance()->SetActive(show);
    if (const auto& camera = _sharedRes->worldMapCameraController) showOwner(camera->cameraTranslateTransform);
    showOwner(_sharedRes->shipFactory);
    showOwner(_sharedRes->staticObjectInWorldController);
    GetObject().SetActive(show);
}

// Undoes the ties to things that live longer than the entry. The shared objects are hidden first
// and destroyed last, if at all, because the steps between still use _sharedRes.
void WorldSceneEntry::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    SceneEntry::OnDestroyFromBase();
    if (auto* const map = GetSubsystem<WorldMapSystem>()) map->RequestLeaveWorldMap();
    ShowSceneObjects(false);
    // The tiles may go before it is shown again.
    if (_sharedRes && _sharedRes->cameraGridProcessor) _sharedRes->cameraGridProcessor->worldMapInfo = nullptr;
    if (FlagManager* const flags = FlagManager::Instance()) flags->ClearUnusedFlag();
    // The listener is a member and its callbacks hold this, so it must be withdrawn before the
    // entry is gone. The instance is checked because the manager may have ended first.
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
    // At Fast and below, memory matters more than a quick return: the shared objects go now and
    // the next visit loads them again. At higher levels they stay, hidden.
    const auto* const qualities = QualitySettingDB::Instance();
    if (_sharedRes && qualities && qualities->GetNowQualityLevel() <= GameConfig::QuilityLevel::Fast)
        _sharedRes->GetObject().Destroy();
}

// What happens during the visit.

void WorldSceneEntry::OnFullScreenUiEvent(const FullScreenEvent& event) {
    // The flag is turned round on its way out: a window with IsFullScreen true raises the event
    // with false and switches the environment off.
    HOTFIX(OnFullScreenUiEvent, event);
    if (!_start.IsOver()) return;
    doWhenFullScreenUiShow.Raise(!event.IsFullScreen);
    // The environment is shared with other scenes, so it is switched only while it shows the big
    // map.
    GlobalEnvironment* const environment = GlobalEnvironment::IsInitialized() ? GlobalEnvironment::Instance() : nullptr;
    if (environment && environment->NowSceneType() == EnvionmentSceneType::BigMap)
        environment->SetActive(!event.IsFullScreen);
}

void WorldSceneEntry::OnPlayerSystemFly(const PlayerSystemFlyEvent& event) {
    HOTFIX(OnPlayerSystemFly, event);
    if (systemFlyMsgBox) systemFlyMsgBox->RequestMessageBox();
}

void WorldSceneEntry::OnPlayerPositionChange(const PlayerWorldPositionChangedEvent& event) {
    HOTFIX(OnPlayerPositionChange, event);
    // Elsewhere it would tear the player away from what he is doing, such as a battle.
    if (!_start.IsOver()) return;
    // With kingdom 3 on the map, a move to a place with k = 3 only needs the camera event; a place
    // with k = 5, or a missing map system, takes the way through WorldSceneUtility. Windows are
    // closed in both cases.
    const auto* const map = GetSubsystem<WorldMapSystem>();
    if (map && map->CurrentKingdom() == event.Position.k)
        SendEvent(MoveWorldCameraToEvent::Allocate(event.Position, CapitalSize(), false));
    else
        WorldSceneUtility::MoveCameraToWorldScenePosition(event.Position, CapitalSize());
    UIManager::Instance()->CloseAllUIScene();
}

void WorldSceneEntry::OnTimeOut() {
    HOTFIX(OnTimeOut);
    if (_start.IsOver()) ShowWayBack("{Message_100092}");
}

// A failed start still runs on to its last state, so the scene change can end. The player is told
// only here, once he has arrived in a scene that isn't usable.
void WorldSceneEntry::OnSceneEntered(bool isSuccess, SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(OnSceneEntered, isSuccess, from, to, bundle);
    if (isSuccess && to == SceneType::WorldScene && _start.HasFailed()) ShowWayBack("{MainUI_MapFailed}");
}

void WorldSceneEntry::ShowWayBack(const std::string& reason) {
    HOTFIX_STATIC(WorldSceneEntry, ShowWayBack, reason);
    // Captures nothing, so it can be passed without an owner and may be run after the entry has
    // gone. The current scene is asked at the press, because the player may have left the map
    // while the box was open.
    const auto goBack = [](const auto&) {
        SceneManager& scenes = *SceneManager::Instance();
        if (scenes.CurrentSceneType() == SceneType::WorldScene) scenes.LoadScene(SceneType::MainScene);
    };
    auto request = Utility::MessageBoxRequest::CreateSingleButton(
        "{Message_100011}", reason, "{Message_100001}", Utility::MessageBoxRequest::Callback::Unowned(goBack));
    request.Name = "WorldMapWayBack";
    request.IsTouchOutsideCancelable = false;
    MessageBoxManager::Instance()->Show(request);
}

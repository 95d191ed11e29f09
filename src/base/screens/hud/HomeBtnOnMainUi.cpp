/*
 * Keeps an arrow and a distance pointed at the player's home while a camera moves. Camera,
 * position and scene events feed two paths, PointAtHeadquarters for the port and PointAtCapital
 * for the world map, and both end in OnCameraMoved, which measures from the last looked-at ground
 * point and turns the arrow. Two flags decide together whether the button shows: the HUD's
 * permission in _active and the distance test in _selfState. Events are still handled while the
 * button is hidden, so ShowAll has a point to work from when it brings the button back.
 */
#include "base/screens/hud/HomeBtnOnMainUi.h"

#include <utility>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/CameraMoveEvents.h"
#include "base/camera/MainSceneUtility.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/BuildingSpaceController.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "base/scene/entry/MainSceneEntry.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "engine/view/Colliders.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/catalogue/WorldMapEvents.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"

using Utility::Scene::SceneManagerUtility;
using Utility::Scene::SceneType;

ENGINE_COMPONENT(HomeBtnOnMainUi);

namespace {

constexpr int HeadquartersSpaceId = 1;
/// Nearer than this the camera is at home.
constexpr float AtHomeDistance = 0.01f;

}  // namespace

void HomeBtnOnMainUi::OnCreated() {
    HOTFIX(OnCreated);
    ListenToCameras();
}

void HomeBtnOnMainUi::ListenToCameras() {
    HOTFIX(ListenToCameras);
    // OnCreated, ShowAll and HideAll all come through here, in whatever order they run. The
    // exchange lets just the first call register, so no handler runs twice for one event.
    if (std::exchange(_isListening, true)) return;
    RegisterListener(&HomeBtnOnMainUi::OnWorldMapCameraMoved);
    RegisterListener(&HomeBtnOnMainUi::OnPlayerPositionChanged);
    // ShowAll cannot find the capital without the PlayerSystem, so on the map it runs again once
    // the systems are ready. ShowAll sets _active, hence the test here, without which a button
    // that the HUD has hidden would come back.
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([this] {
        if (_active && SceneManagerUtility::SceneAhead() == SceneType::WorldScene) ShowAll();
    });
    RegisterListener(&HomeBtnOnMainUi::OnMainSceneCameraMoved);
    RegisterListener(&HomeBtnOnMainUi::OnMainSceneEntryReady);
}

void HomeBtnOnMainUi::OnHomeClick() {
    HOTFIX(OnHomeClick);
    if (!_active) return;
    const SceneType scene = SceneManager::Instance()->CurrentSceneType();
    if (scene == SceneType::MainScene)
        MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(ConstantDefine::HeadquarterId, false, false,
                                                                UIName::BuildingFocusUI);
    else if (const auto* const player = GetSubsystem<PlayerSystem>(); player && scene == SceneType::WorldScene)
        WorldSceneUtility::MoveCameraToWorldScenePosition(player->PlayerPosition().Value(),
                                                          TableManager::WorldBuildingSettings::CapitalSize());
}

// Gives the permission back and works the direction out afresh. On the map the looked-at point is
// read from the camera itself; in the port the stored one is used. When neither can be had, the
// last distance test decides whether the button comes back.
void HomeBtnOnMainUi::ShowAll() {
    HOTFIX(ShowAll);
    _active = true;
    ListenToCameras();
    // What it pointed at may lie in the other scene, and hiding it has emptied the distance.
    const bool isOnMap = SceneManagerUtility::SceneAhead() == SceneType::WorldScene;
    const auto* const map = WorldSceneSharedResourceManager::Instance();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (isOnMap && map && map->worldMapCameraController && player) {
        _currentCameraForwardPos = map->worldMapCameraController->CameraForwardHitSeaLevelPosition();
        PointAtCapital(player->PlayerPosition().Value());
    } else if (!isOnMap && _currentCameraForwardPos) {
        const Engine::Vector3 home = _headquarterPos.value_or(Engine::Vector3());
        OnCameraMoved(home.x, home.z);
    } else if (_selfState) {
        ShowAllChild();
    }
}

void HomeBtnOnMainUi::HideAll() {
    HOTFIX(HideAll);
    // Registers before hiding, so that a button hidden from the start still follows the camera.
    ListenToCameras();
    _active = false;
    HideAllChild();
}

Engine::Vector3 HomeBtnOnMainUi::TopDir() const {
    HOTFIX(TopDir);
    const bool isInPort = SceneManagerUtility::SceneAhead() == SceneType::MainScene;
    return isInPort ? Engine::Vector3{-1, 0, -1} : Engine::Vector3{1, 0, 1};
}

void HomeBtnOnMainUi::SetDistance(int distance) {
    HOTFIX(SetDistance, distance);
    distanceText->SetText(ORVUtility::DistanceString(distance));
}

void HomeBtnOnMainUi::OnWorldMapCameraMoved(const WorldMapCameraMoveEvent& event) {
    HOTFIX(OnWorldMapCameraMoved, event);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Both ends of the line are needed: the camera gives the point looked at, the player his
    // capital.
    if (!event.CameraController || !player) return;
    _currentCameraForwardPos = event.CameraController->CameraForwardHitSeaLevelPosition();
    PointAtCapital(player->PlayerPosition().Value());
}

void HomeBtnOnMainUi::OnPlayerPositionChanged(const PlayerWorldPositionChangedEvent& event) {
    HOTFIX(OnPlayerPositionChanged, event);
    // In the port the stored point belongs to the port, and measuring it against a capital on the
    // map would give a meaningless arrow.
    if (SceneManagerUtility::SceneAhead() == SceneType::WorldScene) PointAtCapital(event.Position);
}

void HomeBtnOnMainUi::OnMainSceneCameraMoved(const MainSceneCameraMoveEvent& event) {
    HOTFIX(OnMainSceneCameraMoved, event);
    if (event.CameraController) PointAtHeadquarters(*event.CameraController);
}

void HomeBtnOnMainUi::OnMainSceneEntryReady(const MainSceneReadyEvent& event) {
    HOTFIX(OnMainSceneEntryReady, event);
    auto* const spaces = event.MainSceneEntry ? event.MainSceneEntry->SpaceController() : nullptr;
    const BuildingSpace* const headquarters = spaces ? spaces->GetBuildingSpace(HeadquartersSpaceId) : nullptr;
    // This also guards the lines below: a headquarters can only have been found through a
    // MainSceneEntry that is not null.
    if (!headquarters) return;
    // What the camera looks at when it is right over the space.
    _headquarterPos = headquarters->touchRange->GetTransform().Position();
    PointAtHeadquarters(*event.MainSceneEntry->cameraController);
}

void HomeBtnOnMainUi::PointAtHeadquarters(const MainSceneCameraController& camera) {
    HOTFIX(PointAtHeadquarters, camera);
    const Engine::Vector3 home = _headquarterPos.value_or(Engine::Vector3());
    // The view is cut at the height of the headquarters, so that the point is right for a camera
    // that looks down at a slant. Then the height is dropped, because OnCameraMoved measures on
    // the ground with a y of 0.
    _currentCameraForwardPos = camera.GetCameraForwordAtY(home.y);
    _currentCameraForwardPos->y = 0;
    OnCameraMoved(home.x, home.z);
}

void HomeBtnOnMainUi::PointAtCapital(const WorldMapPosition& capital) {
    HOTFIX(PointAtCapital, capital);
    const Engine::Vector3 home = WorldSceneUtility::WorldMapIndexToVector3(
        capital.x, capital.y, TableManager::WorldBuildingSettings::CapitalSize(), 0);
    OnCameraMoved(home.x, home.z);
}

void HomeBtnOnMainUi::OnCameraMoved(float homeX, float homeZ) {
    HOTFIX(OnCameraMoved, homeX, homeZ);
    // Without a looked-at point there is nothing to measure from, and the button stays as it is.
    if (!_currentCameraForwardPos) return;
    const Engine::Vector3 way = Engine::Vector3{homeX, 0, homeZ} - *_currentCameraForwardPos;
    // Kept in a field since ShowAll needs the answer later. Returning early here also spares the
    // code below from normalising a way of nearly no length, which has no direction.
    _selfState = Length(way) >= AtHomeDistance;
    if (!_selfState) return HideAllChild();
    ShowAllChild();
    // A way of 2.5 units becomes 2500; fractions are cut off, not rounded.
    SetDistance(Core::Truncate(Length(way) * 1000));
    // The turn is the angle about the vertical axis from the arrow's resting direction to the way
    // home. On the map a way of (3, 0, 3) runs along TopDir, (1, 0, 1), so the turn is 0 and the
    // arrow rests. The image lies in the screen plane, so the angle goes to its z axis, with the
    // sign reversed.
    const float turn = Engine::Quaternion::FromTo(Normalized(TopDir()), Normalized(way)).EulerAngles().y;
    arrowImageTransform->SetEulerAngles({0, 0, -turn});
}

void HomeBtnOnMainUi::ShowAllChild() {
    HOTFIX(ShowAllChild);
    if (_active) ShowObjects(true);
}

void HomeBtnOnMainUi::HideAllChild() {
    HOTFIX(HideAllChild);
    // The text object is passed over by ShowObjects, so it is emptied instead. OnCameraMoved fills
    // it again.
    distanceText->SetText("");
    ShowObjects(false);
}

void HomeBtnOnMainUi::ShowObjects(bool show) {
    HOTFIX(ShowObjects, show);
    for (Engine::Transform* const child : GetTransform().Children())
        if (child != &distanceText->GetTransform()) child->GetObject().SetActive(show);
    GetObject().SetActive(show);
}

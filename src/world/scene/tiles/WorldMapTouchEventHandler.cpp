/*
 * Turns fingers on the world map into taps on tiles and moves of the build mode interface, and
 * camera moves into requests for map data. A tap is cast as a ray: a hit on the sea becomes a tile
 * index in OnOceanClick, while a hit on a model goes straight to its tile object. Camera moves
 * lead to SendReq, which replaces a waiting request by a new one, and OnFrame measures the
 * camera's speed to choose how long that one waits. The handlers added in OnEnabled are removed in
 * OnDisableFromBase.
 */
#include "world/scene/tiles/WorldMapTouchEventHandler.h"

#include <charconv>
#include <cmath>
#include <utility>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "engine/view/Colliders.h"
#include "events/catalogue/WorldMapEvents.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/ocean/BaseOceanRTTManager.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/input/LocalPmCmdEvent.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/map/MapInfo.h"
#include "world/map/TileTapInitData.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapCollisionObject.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/sync/WorldMapSystem.h"

using Engine::Vector3;

ENGINE_COMPONENT(WorldMapTouchEventHandler);

Engine::Routine WorldMapTouchEventHandler::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    if (!clickOceanEffectTemplate->Path().empty()) co_await clickOceanEffectTemplate->UntilLoaded();
    // Back to the origin, so the next camera move is measured from there and not from an earlier
    // place.
    _lastCameraPos = {};
}

void WorldMapTouchEventHandler::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<WorldMapCameraMoveEvent>(&WorldMapTouchEventHandler::OnWorldMapCameraMoved);
    RegisterListener(&WorldMapTouchEventHandler::OnShowOceanClickEffectEvent);
    RegisterListenerWithTag(&WorldMapTouchEventHandler::ReceievePmCmdEvent, "world");
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onTap.Add(this, &WorldMapTouchEventHandler::OnFingerTap);
    fingers.onHeld.Add(this, &WorldMapTouchEventHandler::OnFingerSet);
    // On later visits the camera takes its place while the map is still hidden.
    OnWorldMapCameraMoved();
}

void WorldMapTouchEventHandler::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onTap.RemoveOwnedBy(this);
    fingers.onHeld.RemoveOwnedBy(this);
    HideOceanEffect();
}

bool WorldMapTouchEventHandler::IsMapSeen() const {
    HOTFIX(IsMapSeen);
    return cameraController && cameraController->mainCamera->GetObject().IsActive();
}

// Taps.

void WorldMapTouchEventHandler::OnFingerTap(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerTap, finger);
    // Both the start and the present place count, so a finger that began on a button and slid off
    // it does not tap the map.
    if (finger->IsOverInterface() || finger->StartedOverInterface()) return;
    if (!IsMapSeen() || !cameraController->mainCamera->IsEnabled()) return;
    if (audioPlayer) audioPlayer->PlayAudioSingle();

    const Engine::Vector2 place = finger->Position();
    // In the two modes below a tap only chooses a place, so the ray cast and the tile objects are
    // passed over. Build mode goes first if both are on.
    if (uiController && uiController->IsBuildMode())
        return OnOceanClick(cameraController->GetPositionOnOceanFromScreenPosition(place));
    if (uiController && uiController->IsWeaponTargetSelectMode())
        return uiController->WarWeaponTargetTapAt(cameraController->GetPositionOnOceanFromScreenPosition(place));

    const auto hit = Engine::Service<Engine::Colliders>().RayCast(cameraController->mainCamera->ScreenPointToRay(place),
                                                                  rayCastMaxDistance);
    if (!hit) return;
    // What is tapped now takes the place of what was found before.
    HideOceanEffect();
    if (auto* const windows = Utility::UI::UIManager::Instance(); windows->IsShow(UIName::WorldMapSearchUI))
        windows->Hide(UIName::WorldMapSearchUI);
    // Each level of quality has a sea of its own, and the player may have changed it on the map.
    if (GlobalEnvironment::IsInitialized())
        if (auto* const sea = GlobalEnvironment::Instance()->NowBaseOceanRTT()) oceanPlane = sea->GetObject();
    const Engine::SceneObject& object = hit->collider->GetObject();
    // The sea and the models end the camera's following and hide the troop interface. A hit on
    // another collider changes neither.
    if (&object == oceanPlane || object.Get<WorldMapCollisionObject>()) {
        cameraController->CancelFollowTarget();
        if (uiController) uiController->HideTroopUI();
    }
    if (&object == oceanPlane) return OnOceanClick(hit->point);
    const auto* const model = object.Get<WorldMapCollisionObject>();
    // A model that was given back has no worldMapObject, and a tap on it goes no further.
    if (model && model->worldMapObject) model->worldMapObject->OnClick();
}

void WorldMapTouchEventHandler::OnOceanClick(Vector3 point) {
    HOTFIX(OnOceanClick, point);
    // Both ends belong to the map: with a KingdomLength of 100, the places 0 and 100 pass, while
    // -0.1 and 100.1 do not. NaN fails too, since its comparisons are false.
    const auto isOnMap = [](float place) { return place >= 0 && place <= float(KingdomLength); };
    if (!isOnMap(point.x) || !isOnMap(point.z) || !IsMapSeen()) return;
    if (uiController && uiController->IsBuildMode()) return uiController->MoveBuildModeUiTo(point);
    if (!worldSceneEntry || !worldSceneEntry->worldMapInfo) return;

    const MapInfo& map = *worldSceneEntry->worldMapInfo;
    const WorldMapPosition tapped = WorldSceneUtility::Vector3ToWorldMapIndex(point);
    // Outside the view port no tile is looked up and the place counts as empty. ShowEmptyTile then
    // gets its record through GetOrQuerryTileInfo.
    const TileInfo* tile = map.IsInViewPort(tapped.x, tapped.y) ? map.GetTileInfoAt(tapped.x, tapped.y) : nullptr;
    if (!tile || tile->IsEmpty()) return ShowEmptyTile(tapped.x, tapped.y);
    // A covered tile leads to the one that the thing belongs to, because the object is looked up
    // by that tile's index.
    if (tile->IsOccupiedByOtherTile()) tile = tile->RelativeTileInfo;
    if (!tile || !worldSceneEntry->dynamicObjectController) return;
    auto* const object = worldSceneEntry->dynamicObjectController->GetWorldMapObject(tile->X(), tile->Y());
    if (object) object->OnClick();
}

// The caller must have made sure of cameraController, worldSceneEntry and its worldMapInfo, as
// OnOceanClick does; they are used here without a test.
void WorldMapTouchEventHandler::ShowEmptyTile(int indexX, int indexY) {
    HOTFIX(ShowEmptyTile, indexX, indexY);
    cameraController->MoveWorldPositionToCenterSmoothly({-1, indexX, indexY}, 1);
    const auto tapped = std::make_shared<TileTapInitData>();
    tapped->tappedTileInfo = worldSceneEntry->worldMapInfo->GetOrQuerryTileInfo(indexX, indexY, false);
    tapped->onUiHideCallback = {this, &WorldMapTouchEventHandler::HideOceanEffect};
    ShowOceanEffect(indexX, indexY, 1);
    // The ripple goes away with the window. The callback above serves a window that opened and was
    // hidden, and this one serves a window that failed to open.
    const auto onOpened = [this](bool isOk, auto&&...) {
        if (!isOk) HideOceanEffect();
    };
    Utility::UI::UIManager::Instance()->Show(UIName::EmptyTileTapUI, tapped, {this, onOpened});
}

// The ripple.

void WorldMapTouchEventHandler::ShowOceanEffect(int indexX, int indexY, int size) {
    HOTFIX(ShowOceanEffect, indexX, indexY, size);
    // The ripple is created on first use and then moved from tile to tile. While the template is
    // not loaded there is none, and the next call tries again.
    if (!_clickOceanEffect && clickOceanEffectTemplate->IsLoaded())
        if (const auto ripple = clickOceanEffectTemplate->GetData())
            _clickOceanEffect = ripple->Instantiate(&GetObject());
    if (!_clickOceanEffect) return;
    Engine::Transform& place = _clickOceanEffect->GetTransform();
    place.SetPosition(WorldSceneUtility::WorldMapIndexToVector3(indexX, indexY, size, 0));
    place.SetLocalScale(Vector3::One() * float(size));
    _clickOceanEffect->SetActive(false);  // so that it begins anew
    _clickOceanEffect->SetActive(true);
}

void WorldMapTouchEventHandler::HideOceanEffect() {
    HOTFIX(HideOceanEffect);
    if (_clickOceanEffect) _clickOceanEffect->SetActive(false);
}

void WorldMapTouchEventHandler::OnShowOceanClickEffectEvent(const ShowOceanClickEffectEvent& event) {
    HOTFIX(OnShowOceanClickEffectEvent, event);
    ShowOceanEffect(event.X, event.Y, event.Size);
}

// Placing a building.

void WorldMapTouchEventHandler::OnFingerSet(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerSet, finger);
    const BuildModeUi* const placing = uiController ? uiController->BuildModeUi() : nullptr;
    // Only a finger on the range image drags the building; without this test other drags would
    // move it too.
    if (!placing || !placing->isFingerOnRangeImage() || !IsMapSeen()) return;
    const Engine::Vector2 place = finger->Position();
    const Vector3 point = cameraController->GetPositionOnOceanFromScreenPosition(place);
    uiController->MoveBuildModeUiTo(point);

    const Engine::Vector2 screen = cameraController->mainCamera->TargetSize();
    // With a screenEdge of 50 and a screen 1000 wide, an x below 50 or above 950 moves the camera,
    // and y works the same way. The direction runs from the point of the sea that the camera looks
    // at to the finger, and normalizing it keeps the length of the move independent of their
    // distance.
    const float edge = screenEdge, step = edgeMoveMultiplier;
    if (place.x < edge || place.y < edge || place.x > screen.x - edge || place.y > screen.y - edge)
        cameraController->MoveDelta(Normalized(point - cameraController->CameraForwardHitSeaLevelPosition()) * step);
}

// The server's view.

Vector3 WorldMapTouchEventHandler::CameraPosition() const {
    HOTFIX(CameraPosition);
    return cameraController->cameraTranslateTransform->Position();
}

void WorldMapTouchEventHandler::OnFrame() {
    HOTFIX(OnFrame);
    if (!cameraController) return;
    // Speed is the straight distance between two samples divided by the time between them, so
    // single frames don't sway it. With a speedSampleRate of 0.5, a way of 30 in a time of 0.6
    // gives 50, and with a speedThreshold of 40 that selects the delay for high speed.
    _deltaTime += GetRuntime().Time().delta;
    if (_deltaTime <= speedSampleRate) return;
    const float speed = Distance(CameraPosition(), _lastSamplePos) / _deltaTime;
    _currentDelay = speed > speedThreshold ? sendDelayWhenHighSpeed : sendDelayWhenLowSpeed;
    _lastSamplePos = CameraPosition();
    _deltaTime = 0;
}

void WorldMapTouchEventHandler::OnWorldMapCameraMoved() {
    HOTFIX(OnWorldMapCameraMoved);
    // Small moves add up, because the distance runs from the place of the last request and not
    // from the last move. With a threshold of 10, two moves of 6 in the same direction send on the
    // second, at 12.
    if (cameraController && Distance(CameraPosition(), _lastCameraPos) >= sendReqThreshold) SendReq();
}

void WorldMapTouchEventHandler::SendReq() {
    HOTFIX(SendReq);
    // A request that still waits is dropped, so while long moves follow each other faster than the
    // delay, only the latest centre is asked for.
    _delayTask.Stop();
    _lastCameraPos = CameraPosition();
    _delayTask = StartTask(SendReqDelay(cameraController->CameraForwardHitSeaLevelPosition()));
}

Engine::Routine WorldMapTouchEventHandler::SendReqDelay(Vector3 centre) {
    HOTFIX_ROUTINE(SendReqDelay, centre);
    // The request needs a valid kingdom id for its position, so it waits for the scene to have
    // one.
    while (!worldSceneEntry || !worldSceneEntry->Initialized() || worldSceneEntry->CurrentKingdomId() < 1)
        co_await Engine::NextFrame();
    // The delay is read as this wait begins; a change of speed after that affects only later
    // requests.
    co_await Engine::Seconds(_currentDelay);
    // The view closes as soon as the player begins to leave. This ends with his visit, unless he stays after all.
    const SceneManager& scenes = *SceneManager::Instance();
    while (scenes.IsChangingScene() && scenes.CurrentSceneType() == Utility::Scene::SceneType::WorldScene)
        co_await Engine::NextFrame();
    if (auto* const map = GetSubsystem<WorldMapSystem>())
        map->RequestWorldMapData(
            WorldSceneUtility::Vector3ToWorldMapIndex(centre, worldSceneEntry->CurrentKingdomId()));
}

void WorldMapTouchEventHandler::ReceievePmCmdEvent(const LocalPmCmdEvent& command) {
    HOTFIX(ReceievePmCmdEvent, command);
    const auto& words = command.paramList;
    if (words.empty() || words[0] != "move") return;
    auto word = words.begin() + 1;
    // The words after "move" fill these values in this order, and each is stored as soon as it is
    // read. So "move 5 0.2 x" sets the first two, stops at the x and leaves the last two as they
    // were. Words beyond the fourth number are ignored.
    for (auto* const number : {&sendReqThreshold, &sendDelayWhenHighSpeed, &sendDelayWhenLowSpeed, &speedThreshold}) {
        if (word == words.end()) return;
        float value = 0;
        const char* const end = word->data() + word->size();
        const auto [read, error] = std::from_chars(word->data(), end, value);
        // The number has to fill the whole word and be finite, so both "5s" and "inf" end the
        // command here.
        if (error != std::errc() || read != end || !std::isfinite(value)) return;
        *number = value;
        ++word;
    }
}

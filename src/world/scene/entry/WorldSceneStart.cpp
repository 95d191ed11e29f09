/*
 * Prepares a visit as a small state machine that is stepped from outside until it reports its end.
 * The first steps open the windows and start the routine Initialze, which loads the shared
 * resources and connects the entry's controllers to the camera. The routine and the window
 * callbacks answer only through _isInitialized, _hasFailed and _loadingCount, which Step reads on
 * each call. When everything is there, the map's data and the store of tiles are handed out and
 * the start is finished. A failure leads to the same end by a shorter way.
 */
#include "world/scene/entry/WorldSceneStart.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/RenderSystem.h"
#include "services/localisation/LanguageDataManager.h"
#include "ui/windows/UIManager.h"
#include "world/scene/entry/StaticObjectInWorldController.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/marches/MarchManager.h"
#include "world/scene/placing/FollowCameraGridsProcessor.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapTouchEventHandler.h"
#include "world/sync/WorldMapSystem.h"

// Handles one state per call and returns true once, on entering Finish. The work behind isEntering
// must run once per visit, as a state such as Initialize is passed through many times while it
// waits.
bool WorldSceneStart::Step() {
    HOTFIX(Step);
    using enum WorldSceneInitState;
    const WorldSceneInitState state = _state.Tick();
    const bool isEntering = _state.Entering();
    switch (state) {
        case None:
            _entry.GetObject().SetActive(true);
            // Clears what the previous visit left, since the object is used again when the scene
            // stayed loaded.
            _isInitialized = _hasFailed = false;
            _loadingCount = 0;
            _state.Transit(Initialize);
            break;
        case Initialize:
            if (isEntering) {
                UIManager& windows = *UIManager::Instance();
                if (!windows.IsShow(UIName::PowerUpUI)) windows.Show(UIName::PowerUpUI, false);
                ShowMainUi(MostTries);
                ShowPmUi();
                _entry.StartRoutine(Initialze());
            }
            // Checked first, because after a failure the conditions below may never be met.
            // ReqKingdomMapInfo is skipped, so the tiles aren't handed out.
            if (_hasFailed) {
                _state.Transit(Finish);
            } else if (_isInitialized && UIManager::Instance()->IsShow(UIName::MainUI) &&
                       LanguageDataManager::Instance().IsInitialized()) {
                ShowStaticObjects();
                _state.Transit(ReqKingdomMapInfo);
            }
            break;
        case ReqKingdomMapInfo:
            if (isEntering) TakeTileStore();
            _state.Transit(Finish);
            break;
        case Finish:
            return isEntering;
    }
    // Keeps the progress below 1 until Finish: a count of 120 is shown as 99 hundredths. The
    // number of steps varies, so the sum can't be relied on to end at 100.
    _loadingCount = std::min(_loadingCount, 99);
    return false;
}

// Opens the main window and calls itself again after a failure. With 3 tries left, a failure leads
// to a call with 2, then 1, and the next failure sets _hasFailed, which Step picks up.
void WorldSceneStart::ShowMainUi(int triesLeft) {
    HOTFIX(ShowMainUi, triesLeft);
    UIManager& windows = *UIManager::Instance();
    if (windows.IsShow(UIName::MainUI)) return;
    const auto onCompleted = [this, triesLeft](bool isOK, auto&&...) {
        ++_loadingCount;
        if (isOK) return;
        Debug::LogError("load main ui failed");
        if (triesLeft > 1)
            ShowMainUi(triesLeft - 1);
        else
            _hasFailed = true;
    };
    // The callback holds this, which lives inside the entry, so the entry is named as its owner.
    windows.Show(UIName::MainUI, nullptr, {&_entry, onCompleted});
}

/// A developers' window, for which no player has to wait.
void WorldSceneStart::ShowPmUi() {
    HOTFIX(ShowPmUi);
    UIManager& windows = *UIManager::Instance();
    const bool isShown = windows.IsShow(UIName::PMUI);
    const bool isWanted = !Utility::StaticGameSetting::InstanceOrDefault().DebugSetting().HidePMUI();
    if (isShown == isWanted) return;
    if (isShown) return windows.Hide(UIName::PMUI);
    const auto onCompleted = [](bool isOK, auto&&...) {
        // Only logged: _hasFailed is left alone, so the start goes on without this window.
        if (!isOK) Debug::LogError("load PM ui failed");
    };
    windows.Show(UIName::PMUI, nullptr, {&_entry, onCompleted});
}

// Runs beside Step. Only the camera is indispensable; a controller that the scene doesn't have is
// passed over.
Engine::Routine WorldSceneStart::Initialze() {
    HOTFIX_ROUTINE(Initialze);
    if (GlobalEnvironment::IsInitialized()) {
        Engine::Routine opening = GlobalEnvironment::Instance()->OpenOcean(EnvionmentSceneType::BigMap,
                                                                           GlobalEnvironment::STAGE_NAME_DEFAULT);
        co_await std::move(opening);
    }
    co_await LoadSharedResources();
    auto* const shared = WorldSceneSharedResourceManager::Instance();
    WorldMapCameraController* const camera = shared ? shared->worldMapCameraController.Get() : nullptr;
    // Asks for the camera and not for IsInitialized, so the visit goes on if the tries ran out
    // over some lesser part.
    if (!camera) {
        Debug::LogError("There is no camera for the world map");
        _hasFailed = true;
        co_return;
    }

    if (shared->cameraGridProcessor) shared->cameraGridProcessor->uiController = _entry.uiController.Get();
    camera->ConnectToPostRenderManager();
    RenderSystem::ChangeMainCamera(camera->mainCamera);
    if (_entry.touchEventHandler) co_await _entry.touchEventHandler->Initialize();
    // Counted even if there is no handler, so that the progress doesn't depend on which
    // controllers the scene has.
    ++_loadingCount;
    if (_entry.uiController) co_await _entry.uiController->Initialize();
    ++_loadingCount;
    if (_entry.marchManager) {
        _entry.marchManager->CameraController = camera;
        _entry.marchManager->UIController = _entry.uiController.Get();
    }
    if (_entry.dynamicObjectController) _entry.dynamicObjectController->worldMapCameraController = camera;
    if (LanguageDataManager& languages = LanguageDataManager::Instance(); !languages.IsInitialized()) {
        co_await languages.Initialize();
        ++_loadingCount;
    }
    if (_entry.touchEventHandler) _entry.touchEventHandler->cameraController = camera;
    // Must stay last: Step moves on as soon as it sees this, and the parts above have to be
    // connected by then.
    _isInitialized = true;
}

Engine::Routine WorldSceneStart::LoadSharedResources() {
    HOTFIX_ROUTINE(LoadSharedResources);
    // Held as a Ref and checked again after each wait, because the manager may be destroyed while
    // this routine sleeps.
    const Engine::Ref<WorldSceneSharedResourceManager> shared = WorldSceneSharedResourceManager::Instance();
    const int startCount = _loadingCount;
    // A game that starts anew ends them on purpose.
    const auto isMissing = [&shared] {
        return shared && !shared->IsInitialized() &&
               SceneManager::Instance()->GoingToSceneType() == Utility::Scene::SceneType::WorldScene;
    };
    for (int triesLeft = MostTries; isMissing() && triesLeft > 0; --triesLeft) {
        // The first try starts at once; later ones wait a second, so a brief failure has time to
        // pass.
        if (triesLeft < MostTries) co_await Engine::Seconds(1);
        const Engine::RoutineHandle loading = _entry.StartRoutine(shared->Initialize());
        while (shared && loading.IsRunning()) {
            // Set from startCount and not added up, because the manager's count begins at 0 again
            // with each full load. With startCount 4 and 46 finished steps it gives 4 + 23 = 27;
            // halving leaves room below the cap of 99.
            _loadingCount = startCount + shared->ComplectedCount() / 2;
            co_await Engine::NextFrame();
        }
    }
}

// Reached only after Initialze has found a camera in the manager. The map's data is passed on
// before the scenery is set up and shown. Init runs on each visit, as the scenery may be left over
// from an earlier one.
void WorldSceneStart::ShowStaticObjects() {
    HOTFIX(ShowStaticObjects);
    auto* const shared = WorldSceneSharedResourceManager::Instance();
    if (auto* const map = GetSubsystem<WorldMapSystem>()) map->ReadMapData(shared->worldMapData);
    if (StaticObjectInWorldController* const scenery = shared->staticObjectInWorldController) {
        scenery->cameraController = shared->worldMapCameraController.Get();
        scenery->Init();
        scenery->GetObject().SetActive(true);
    }
    ++_loadingCount;
}

// The entry and the grid get the same pointer into the map system, which keeps the store. The grid
// outlives the scene, so the entry clears the grid's pointer when it is destroyed. Without a map
// system this is only logged, and the start still finishes.
void WorldSceneStart::TakeTileStore() {
    HOTFIX(TakeTileStore);
    auto* const map = GetSubsystem<WorldMapSystem>();
    if (!map) return Debug::LogError("worldMapSystem == null");
    _entry.worldMapInfo = &map->WorldMapInfo();
    if (FollowCameraGridsProcessor* const grid = WorldSceneSharedResourceManager::Instance()->cameraGridProcessor)
        grid->worldMapInfo = _entry.worldMapInfo;
    ++_loadingCount;
}

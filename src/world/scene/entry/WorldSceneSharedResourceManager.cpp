/*
 * Loads the costly parts of the world scene step by step and keeps them through scene changes.
 * Initialize and InitializeForNewbie share one running load in _loading, and the full load begins
 * with the smaller one. The preload data comes first, since it names everything else; the camera,
 * scenery, tile objects and ship factory follow. Each step skips the objects it already has, so a
 * repeated call fills only the gaps. Reset stops the load before it empties the fields, and
 * _complectedCount tells a waiting caller how far the load has come.
 */
#include "world/scene/entry/WorldSceneSharedResourceManager.h"

#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "render/environment/GlobalEnvironment.h"
#include "resources/loading/WaitForMultipleObjectAction.h"
#include "world/scene/entry/StaticObjectInWorldController.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldMapPreloadData.h"
#include "world/scene/marches/WorldMapShipFactory.h"
#include "world/scene/placing/FollowCameraGridsProcessor.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/weapons/WorldMapWeaponDisplayController.h"

using Utility::Scene::SceneManager;
using Utility::Scene::SceneType;

ENGINE_COMPONENT(WorldSceneSharedResourceManager);

namespace {

/// Several loads side by side, which count for the progress.
class Loads {
public:
    // The counter is held by reference and so must outlive the group; here it is the manager's own
    // _complectedCount.
    Loads(std::string tag, int& doneCount) : _group(std::move(tag)) {
        _group.OnCompleted.Add(Callback::Unowned([&doneCount](const auto&) { ++doneCount; }));
    }

    /// One that has failed before is tried again. An empty reference is passed over.
    template <class T>
    void Add(Utility::ObjectFieldSaveAsString<T>& reference, std::function<void(T&)> take = {}) {
        if (reference.Path().empty()) return;
        reference.Load();
        // The callback keeps a reference to a field of the preload data, so that data must stay in
        // place while the group runs. take is called only with an object that did load; after a
        // failure the caller's field stays empty, which is what makes the next call try again.
        _group.AddLoadingAction(reference.UntilLoaded(),
                                Callback::Unowned([&reference, take = std::move(take)](const auto&) {
                                    const auto loaded = reference.GetData();
                                    if (loaded && take) take(*loaded);
                                }));
    }
    Engine::Wait UntilDone() { return _group.UntilLoaded(); }

private:
    using Callback = Utility::WaitForMultipleObjectAction::Callback;

    Utility::WaitForMultipleObjectAction _group;
};

/// It stays through scene changes, hidden until the world scene shows it.
Engine::SceneObject& Keep(Engine::SceneObject& made) {
    made.SurviveSceneLoads();
    made.SetActive(false);
    return made;
}

void End(Engine::SceneObject* object) {
    if (object) object->Destroy();
}

}  // namespace

void WorldSceneSharedResourceManager::OnAwake() {
    HOTFIX(OnAwake);
    // A change to the initial scene means that the game starts anew, so nothing loaded for the old
    // session is carried over.
    _listener.OnStart = {this, [this](SceneType, SceneType to, const auto&) {
                             if (to == SceneType::InitialScene) Reset();
                         }};
    SceneManager::Instance()->AddSceneChangeListener(_listener);
}

// The kept objects survive scene loads and would not go away with the manager, so Reset has to end
// them.
void WorldSceneSharedResourceManager::OnSingletonDestroy() {
    HOTFIX(OnSingletonDestroy);
    Reset();
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
}

// Brings the manager back to its state before the first load; it may be called at any stage of
// one, so each field may be empty.
void WorldSceneSharedResourceManager::Reset() {
    HOTFIX(Reset);
    // Must come first: a routine that went on would use the preload data dropped below, or fill
    // fields that were just emptied.
    _loading.Stop();
    _isInitialized = false;
    _complectedCount = 0;
    if (worldMapPreloadData) worldMapPreloadData->Unload();
    worldMapPreloadData = nullptr;
    worldMapData = nullptr;
    End(std::exchange(empireObject, nullptr));
    if (staticObjectInWorldController) End(&staticObjectInWorldController->GetObject());
    staticObjectInWorldController = nullptr;
    if (worldMapCameraController) End(&worldMapCameraController->cameraTranslateTransform->GetObject());
    worldMapCameraController = nullptr;
    // It was found in the same rig as the camera controller, so it is only forgotten here and not
    // ended separately.
    cameraGridProcessor = nullptr;
    if (shipFactory) End(&shipFactory->GetObject());
    shipFactory = nullptr;
}

// Its own routines do the work, so that it goes on when the scene that wants it ends, and stops with a reset.

Engine::Routine WorldSceneSharedResourceManager::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    if (_loading.IsRunning()) co_await _loading;
    if (_isInitialized) co_return;
    _loading = StartRoutine(LoadAll());
    co_await _loading;
}

// Leaves _isInitialized alone, so a later Initialize still loads the scenery, tile objects and
// ships.
Engine::Routine WorldSceneSharedResourceManager::InitializeForNewbie() {
    HOTFIX_ROUTINE(InitializeForNewbie);
    if (_loading.IsRunning()) co_await _loading;
    _loading = StartRoutine(LoadForNewbie());
    co_await _loading;
}

// The order matters: the preload data names what the later steps load, and the scenery is given
// the camera that LoadForNewbie made. Without the preload data it ends early, with _isInitialized
// still false, and the caller may try again.
Engine::Routine WorldSceneSharedResourceManager::LoadAll() {
    HOTFIX_ROUTINE(LoadAll);
    _complectedCount = 0;
    co_await LoadForNewbie();
    if (!worldMapPreloadData) co_return;
    co_await LoadScenery();
    co_await LoadTileObjects();
    co_await LoadShipFactory();

    // The camera is checked beside the references, because a rig can load and yet contain no
    // WorldMapCameraController.
    _isInitialized = worldMapCameraController && worldMapPreloadData->IsWhole();
    GlobalEnvironment* const environment = GlobalEnvironment::IsInitialized() ? GlobalEnvironment::Instance() : nullptr;
    // The callback holds a bare pointer to the scenery's object, which a reset destroys. It is
    // therefore tied to the controller as its owner.
    if (environment && staticObjectInWorldController)
        environment->doWhenOpenOceanDone = {
            staticObjectInWorldController,
            [scenery = &staticObjectInWorldController->GetObject()] { scenery->SetActive(true); }};
}

Engine::Routine WorldSceneSharedResourceManager::LoadForNewbie() {
    HOTFIX_ROUTINE(LoadForNewbie);
    co_await LoadPreloadData();
    if (!worldMapPreloadData) co_return;
    WorldMapPreloadData& wanted = *worldMapPreloadData;
    // The camera starts loading before the sea is opened, so the two waits overlap; the templates
    // join the same group afterwards. The group is awaited once, at the end.
    Loads multipleWaitingQueue("WorldSceneShareResource:InitializeForNewbie", _complectedCount);
    if (!worldMapCameraController || !cameraGridProcessor)
        multipleWaitingQueue.Add<Engine::Template>(wanted.worldSceneCamera.Get(),
                                                   [this](Engine::Template& rig) { TakeCameraRig(rig.Instantiate()); });
    if (GlobalEnvironment::IsInitialized()) {
        Engine::Routine opening = GlobalEnvironment::Instance()->OpenOcean(EnvionmentSceneType::BigMap,
                                                                           GlobalEnvironment::STAGE_NAME_DEFAULT);
        co_await std::move(opening);
    }
    // Unfolds into one Add for each reference, nine in the call below. No take is given: these
    // templates stay in the preload data and are not instantiated here.
    const auto add = [&multipleWaitingQueue](auto&... references) {
        (multipleWaitingQueue.Add(references.Get()), ...);
    };
    add(wanted.MarchCtrlTemplate, wanted.LineRenderTemplate, wanted.AircraftCarrier, wanted.BattleShip,
        wanted.Destroyer, wanted.Submarine, wanted.Scout, wanted.Cargo, wanted.MeshRenderTemplate);
    co_await multipleWaitingQueue.UntilDone();
}

// The step is counted even if the asset did not load. Success shows only in worldMapPreloadData,
// which the callers check for null.
Engine::Routine WorldSceneSharedResourceManager::LoadPreloadData() {
    HOTFIX_ROUTINE(LoadPreloadData);
    if (worldMapPreloadData) co_return;
    const auto request =
        Utility::Resource::LoadManager::Instance()->LoadResource<WorldMapPreloadData>(WorldMapPreloadData::Path);
    co_await request;
    worldMapPreloadData = request->LoadedAsset();
    ++_complectedCount;
}

// Both parts are looked up before Keep switches the rig off. Either may be missing from the rig
// and is then left empty.
void WorldSceneSharedResourceManager::TakeCameraRig(Engine::SceneObject& rig) {
    HOTFIX(TakeCameraRig, rig);
    worldMapCameraController = rig.GetInChildren<WorldMapCameraController>();
    cameraGridProcessor = rig.GetInChildren<FollowCameraGridsProcessor>();
    Keep(rig);
}

Engine::Routine WorldSceneSharedResourceManager::LoadScenery() {
    HOTFIX_ROUTINE(LoadScenery);
    WorldMapPreloadData& wanted = *worldMapPreloadData;
    Loads multipleWaitingQueue("WorldSceneShareResource:Initialize WorldMapPreload", _complectedCount);
    if (!empireObject)
        multipleWaitingQueue.Add<Engine::Template>(
            wanted.empireObject.Get(), [this](Engine::Template& empire) { empireObject = Keep(empire.Instantiate()); });
    if (!worldMapData) multipleWaitingQueue.Add(wanted.worldMapData.Get());
    if (!staticObjectInWorldController)
        multipleWaitingQueue.Add<StaticObjectInWorldController>(
            wanted.staticObjectController.Get(), [this](const StaticObjectInWorldController& original) {
                // A copy is used, so the loaded original stays unchanged as a template and Reset
                // can destroy the copy alone.
                staticObjectInWorldController = original.GetObject().Clone().Get<StaticObjectInWorldController>();
                Keep(staticObjectInWorldController->GetObject());
            });
    co_await multipleWaitingQueue.UntilDone();
    // Added above without a callback, the map's data is fetched here once the group is done. It
    // stays null if the load failed, and the next call tries again.
    if (!worldMapData) worldMapData = wanted.worldMapData->GetData();

    // Its objects come from the map's data, which may have been the last to arrive.
    if (!staticObjectInWorldController) co_return;
    staticObjectInWorldController->cameraController = worldMapCameraController.Get();
    staticObjectInWorldController->Init();
}

// Polls the preloader once a frame and turns its own count into steps of _complectedCount.
Engine::Routine WorldSceneSharedResourceManager::LoadTileObjects() {
    HOTFIX_ROUTINE(LoadTileObjects);
    using TileObjects = DynamicObjectInWorldController;
    const int startCount = _complectedCount;
    TileObjects::PreLoadObject();
    while (TileObjects::PreloadedCount() < TileObjects::TotalPreloadCount()) {
        _complectedCount = startCount + TileObjects::PreloadedCount();
        co_await Engine::NextFrame();
    }
    TileObjects::PreCreateObject();
    // The loop ends without storing the last count, so the sum is set outright. With startCount 14
    // and 30 objects, 12 preloaded give 26 during the loop; here it becomes 14 + 30 + 1 = 45, the
    // extra one for PreCreateObject, and the weapons make it 46.
    _complectedCount = startCount + TileObjects::TotalPreloadCount() + 1;
    co_await WorldMapWeaponDisplayController::Initialize();
    ++_complectedCount;
}

Engine::Routine WorldSceneSharedResourceManager::LoadShipFactory() {
    HOTFIX_ROUTINE(LoadShipFactory);
    auto& wanted = worldMapPreloadData->worldMapShipFactory.Get();
    if (shipFactory || wanted.Path().empty()) co_return;
    wanted.Load();
    co_await wanted.UntilLoaded();
    ++_complectedCount;
    const auto original = wanted.GetData();
    if (!original) co_return;
    shipFactory = original->GetObject().Clone().Get<WorldMapShipFactory>();
    // Keep isn't used here because it would switch the factory off at once; it has to stay active
    // until its Initialize has finished. The field is already set by then, so a reset during that
    // wait still finds the copy and ends it.
    shipFactory->GetObject().SurviveSceneLoads();
    co_await shipFactory->Initialize();
    ++_complectedCount;
    shipFactory->GetObject().SetActive(false);
}

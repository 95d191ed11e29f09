#pragma once

#include <memory>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"

namespace GridMap {
class MapData;
}
class FollowCameraGridsProcessor;
class StaticObjectInWorldController;
class WorldMapCameraController;
class WorldMapPreloadData;
class WorldMapShipFactory;

/// Owns what is expensive to build for the world scene and so outlives it: the map's data, the camera and the scenery.
/// On the lowest levels of quality it ends with each visit, and everywhere when the game starts anew.
class WorldSceneSharedResourceManager : public Singleton<WorldSceneSharedResourceManager> {
public:
    // Empty before they are loaded, and again after a reset. All objects are inactive until the world scene shows them.
    std::shared_ptr<GridMap::MapData> worldMapData;
    Engine::Ref<Engine::SceneObject> empireObject;
    Engine::Ref<StaticObjectInWorldController> staticObjectInWorldController;
    Engine::Ref<WorldMapCameraController> worldMapCameraController;
    Engine::Ref<FollowCameraGridsProcessor> cameraGridProcessor;
    Engine::Ref<WorldMapShipFactory> shipFactory;
    std::shared_ptr<WorldMapPreloadData> worldMapPreloadData;

    /// Loads whatever is missing. What could not be loaded is tried again by the next call.
    Engine::Routine Initialize();
    /// Only the camera, the sea and the templates of marches, for the tutorial's view of the map.
    Engine::Routine InitializeForNewbie();
    /// Ends everything, also a load that is under way.
    void Reset();

    /// All that the description names is there.
    bool IsInitialized() const { return _isInitialized; }
    /// Steps of loading that are done, for the progress.
    int ComplectedCount() const { return _complectedCount; }

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    Engine::Routine LoadAll();
    Engine::Routine LoadForNewbie();
    Engine::Routine LoadPreloadData();
    Engine::Routine LoadScenery();
    Engine::Routine LoadTileObjects();
    Engine::Routine LoadShipFactory();
    void TakeCameraRig(Engine::SceneObject& rig);

    Utility::Scene::ChangeSceneListener _listener;
    Engine::RoutineHandle _loading;
    bool _isInitialized = false;
    int _complectedCount = 0;
};

#pragma once

#include <memory>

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
/// On the lowest levels of quality it ends with each visit.
///
/// Only the places for these are built yet: nothing loads them, and it never becomes initialised.
class WorldSceneSharedResourceManager : public Singleton<WorldSceneSharedResourceManager> {
public:
    // Empty before they are loaded, and again after a reset.
    std::shared_ptr<GridMap::MapData> worldMapData;
    Engine::Ref<Engine::SceneObject> empireObject;
    Engine::Ref<StaticObjectInWorldController> staticObjectInWorldController;
    Engine::Ref<WorldMapCameraController> worldMapCameraController;
    Engine::Ref<FollowCameraGridsProcessor> cameraGridProcessor;
    Engine::Ref<WorldMapShipFactory> shipFactory;
    std::shared_ptr<WorldMapPreloadData> worldMapPreloadData;

    /// Loads whatever is missing.
    Engine::Routine Initialize() { co_return; }
    /// Only the camera, the sea and the templates of marches, for the tutorial's view of the map.
    Engine::Routine InitializeForNewbie() { co_return; }
    void Reset() {}

    bool IsInitialized() const { return false; }
    /// Steps of loading that are done, for the progress.
    int ComplectedCount() const { return 0; }
};

#pragma once

#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class WorldMapCameraController;
class WorldMapObject;
class WorldSceneEntry;

/// Keeps a tile object (WorldMapObject.h) for each thing on the map that the server has shown, and lends the same ones
/// again and again. It is not built yet: there are none.
class DynamicObjectInWorldController : public BaseComponent {
public:
    Engine::Field<WorldSceneEntry> worldSceneEntry{this, "worldSceneEntry", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> root{this, "root"};  ///< of all that stands on the map
    Engine::Field<WorldMapObject> tempObj{this, "tempObj", Engine::Unset::StaysEmpty};  ///< what the others are made of
    Engine::Field<float> autoRecycleInterval{this, "autoRecycleInterval"};              ///< in seconds
    /// In tiles from what the camera looks at. It must reach the corners of the server's view.
    Engine::Field<float> autoRecycleRange{this, "autoRecycleRange"};
    Engine::Field<WorldMapCameraController> worldMapCameraController{this, "worldMapCameraController",
                                                                     Engine::Unset::StaysEmpty};

    /// Of what has its lowest corner there, or null.
    WorldMapObject* GetWorldMapObject(int, int) const { return nullptr; }
    std::vector<WorldMapObject*> AllUsingObject() const { return {}; }

    // For the tile objects.
    void Recycle(WorldMapObject&) {}
    void ObjectDestoried(int) {}

    // For the shared resources, which prepare the models of everything that may stand on the map.
    static void PreLoadObject() {}
    static int PreloadedCount() { return 0; }
    static int TotalPreloadCount() { return 0; }
    static void PreCreateObject() {}
};

#pragma once

#include <deque>
#include <functional>
#include <unordered_map>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class KindomMapTileInfoUpdateEvent;
class TileInfo;
class WorldMapCameraController;
class WorldMapObject;
class WorldSceneEntry;

/// Keeps a tile object (WorldMapObject.h) for each thing on the map that the server has shown, and lends the same ones
/// again and again. Those that the camera has left far behind come back, and all do when the map is hidden.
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
    WorldMapObject* GetWorldMapObject(int x, int y) const;
    /// In the order in which they were lent.
    std::vector<WorldMapObject*> AllUsingObject() const { return _allUsingObject; }

    // For the tile objects.
    void Recycle(WorldMapObject& object);
    void ObjectDestoried(int objectIndex);

    // For the shared resources, which prepare the models of everything that may stand on the map.
    static void PreLoadObject();
    static int PreloadedCount();
    static int TotalPreloadCount();
    /// Makes a few of each kind, once.
    static void PreCreateObject();

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnKindomMapDataUpdate(const KindomMapTileInfoUpdateEvent& event);
    void Lend(TileInfo& tile, bool fromPack);
    /// An idle one, or a new one; null without an original.
    WorldMapObject* TakeObject();
    void RecycleIf(const std::function<bool(const WorldMapObject&)>& isDue);

    int _objectCount = 0;  ///< ever made; the last index that was given to one
    std::vector<WorldMapObject*> _allUsingObject;
    std::unordered_map<int, WorldMapObject*> _allWorldMapObjects;  ///< by the index of the tile
    std::unordered_map<int, int> _objIndexToIndexInTotalSizeDic;   ///< from objects to their tiles
    std::deque<Engine::Ref<WorldMapObject>> _recycleObject;        ///< idle; the first is lent next
    double _lastRecycling = 0;                                     ///< in seconds of real time
};

/*
 * Lends pooled objects to map tiles and takes them back. Tiles arrive by an update event or by the
 * periodic pass in OnFrame, and both ways end in Lend; the way back leads through Recycle to the
 * idle queue, from which TakeObject serves the next tile. A list and two maps describe what is
 * lent, and they change together in Lend and ObjectDestoried.
 */
#include "world/scene/tiles/DynamicObjectInWorldController.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/object/ShortLived.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "world/WorldSceneUtility.h"
#include "world/map/MapInfo.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/sync/WorldMapSystemEvents.h"

ENGINE_COMPONENT(DynamicObjectInWorldController);

void DynamicObjectInWorldController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener(&DynamicObjectInWorldController::OnKindomMapDataUpdate);
    if (tempObj) tempObj->GetObject().SetActive(false);
    _lastRecycling = GetRuntime().Time().realNow;
}

void DynamicObjectInWorldController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    // It hears of no more changes, and the next visit begins with a whole view.
    RecycleIf([](const WorldMapObject&) { return true; });
}

WorldMapObject* DynamicObjectInWorldController::GetWorldMapObject(int x, int y) const {
    HOTFIX(GetWorldMapObject, x, y);
    // The key is the row times the row length plus the column: were KingdomLength 1000, x = 3 and
    // y = 2 would give 2003. It has to agree with IndexInTotalSizeArray, under which Lend files
    // the object.
    const auto found = _allWorldMapObjects.find(x + y * KingdomLength);
    return found == _allWorldMapObjects.end() ? nullptr : found->second;
}

// Lending.

void DynamicObjectInWorldController::OnKindomMapDataUpdate(const KindomMapTileInfoUpdateEvent& event) {
    HOTFIX(OnKindomMapDataUpdate, event);
    // A tile that already has an object is passed over. Lending to it again would overwrite its
    // map entry while the first object stayed in the list of those in use.
    for (const Engine::Ref<TileInfo>& tile : event)
        if (tile && !tile->IsEmpty() && tile->IndexInTotalSizeArray() >= 0 &&
            !_allWorldMapObjects.contains(tile->IndexInTotalSizeArray()))
            Lend(*tile, event.FromPack);
}

void DynamicObjectInWorldController::Lend(TileInfo& tile, bool fromPack) {
    HOTFIX(Lend, tile, fromPack);
    WorldMapObject* const object = TakeObject();
    if (!object) return;
    _allUsingObject.push_back(object);
    _allWorldMapObjects[tile.IndexInTotalSizeArray()] = object;
    _objIndexToIndexInTotalSizeDic[object->ObjectIndex()] = tile.IndexInTotalSizeArray();
    // The records are complete before the object gets its tile, so a lookup or a Recycle during
    // SetPositionData already finds it.
    object->GetObject().SetActive(true);
    object->SetPositionData(tile, fromPack);
}

WorldMapObject* DynamicObjectInWorldController::TakeObject() {
    HOTFIX(TakeObject);
    while (!_recycleObject.empty()) {
        WorldMapObject* const idle = _recycleObject.front();
        // An entry whose object is gone is dropped here, and the search goes on with the next.
        _recycleObject.pop_front();
        if (idle) return idle;
    }
    if (!tempObj) return nullptr;
    auto* const made = tempObj->GetObject().Clone(&root->GetObject()).Get<WorldMapObject>();
    made->worldSceneEntry = worldSceneEntry.Get();
    // Indices start at 1 and stay with the object through all its loans.
    made->SetObjectIndex(++_objectCount);
    return made;
}

void DynamicObjectInWorldController::Recycle(WorldMapObject& object) {
    HOTFIX(Recycle, object);
    // An object that is not lent has no entry here, so a second Recycle does nothing. Otherwise it
    // would stand in the idle queue twice and be lent to two tiles at once.
    if (!_objIndexToIndexInTotalSizeDic.contains(object.ObjectIndex())) return;
    ObjectDestoried(object.ObjectIndex());
    object.GetObject().SetActive(false);
    _recycleObject.emplace_back(&object);
}

void DynamicObjectInWorldController::ObjectDestoried(int objectIndex) {
    HOTFIX(ObjectDestoried, objectIndex);
    const auto place = _objIndexToIndexInTotalSizeDic.find(objectIndex);
    if (place == _objIndexToIndexInTotalSizeDic.end()) return;
    // Used without a check for the end, since Lend fills both maps together and they are emptied
    // together here.
    const auto object = _allWorldMapObjects.find(place->second);
    std::erase(_allUsingObject, object->second);
    _allWorldMapObjects.erase(object);
    _objIndexToIndexInTotalSizeDic.erase(place);
}

void DynamicObjectInWorldController::OnFrame() {
    HOTFIX(OnFrame);
    const double now = GetRuntime().Time().realNow;
    if (!worldMapCameraController || now - _lastRecycling < autoRecycleInterval) return;
    const WorldMapPosition seen =
        WorldSceneUtility::Vector3ToWorldMapIndex(worldMapCameraController->CameraForwardHitSeaLevelPosition());
    const Engine::Vector2 middle{float(seen.x), float(seen.y)};
    const auto isNear = [middle, range = autoRecycleRange.Get()](Engine::Vector2 place) {
        const Engine::Vector2 way = place - middle;
        // Squares are compared, which saves the root. With a range of 10, a tile 6 and 8 away
        // gives 100 and stays, while one 7 and 8 away gives 113 and goes.
        return way.x * way.x + way.y * way.y <= range * range;
    };
    // Taking back comes before lending, so the objects freed here can serve the tiles found below.
    RecycleIf([isNear](const WorldMapObject& object) { return !isNear(object.PositionInWorldMap()); });
    _lastRecycling = now;

    // The server shows nothing twice, and may not have heard that the camera was away.
    const MapInfo* const map = worldSceneEntry ? worldSceneEntry->worldMapInfo : nullptr;
    if (!map) return;
    // A range of 10 gives a square of 21 by 21 tiles around the middle. Its corners, at 100 + 100
    // = 200, fail the circle test in the loop.
    const int reach = int(autoRecycleRange), side = 2 * reach + 1;
    for (const auto& [x, y, tile] : map->GetRangeAccessor(seen.x - reach, seen.y - reach, side, side)) {
        if (!tile || tile->IsEmpty() || tile->IsOccupiedByOtherTile() || !isNear({float(x), float(y)}) ||
            GetWorldMapObject(x, y))
            continue;
        tile->UpdateFromNotify = false;  // it came long ago
        Lend(*tile, true);
    }
}

void DynamicObjectInWorldController::RecycleIf(const std::function<bool(const WorldMapObject&)>& isDue) {
    // The walk goes over a separate list because Recycle erases from _allUsingObject on the way.
    for (WorldMapObject* const object : Engine::ShortLivedList<WorldMapObject*>(_allUsingObject)) {
        // One that is cleared may take others with it.
        if (std::ranges::count(_allUsingObject, object) == 0 || !isDue(*object)) continue;
        object->ClearAll();
        // Has no effect if ClearAll has already led to the object's return.
        Recycle(*object);
    }
}

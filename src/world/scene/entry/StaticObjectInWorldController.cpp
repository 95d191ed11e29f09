/*
 * Sorts the map's fixed objects into cells by position, then shows the block of up to nine cells
 * around the point that the camera looks at. Init does the sorting once and listens for camera
 * moves; on each move UpdateStaticObject compares the wanted cells with those shown, hides what
 * left and shows what arrived. Instances aren't destroyed here: Hide puts them into
 * _reservedObjDic under their template's name, and Show takes them out again. Until Init has
 * succeeded, UpdateStaticObject does nothing.
 */
#include "world/scene/entry/StaticObjectInWorldController.h"

#include <algorithm>
#include <cmath>

#include "core/types/ToInteger.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/WorldMapEvents.h"
#include "render/grid/MapData.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"

ENGINE_COMPONENT(StaticObjectInWorldController);

void StaticObjectInWorldController::Init() {
    HOTFIX(Init);
    // The camera is checked before the data is sorted, because a second sorting would put each
    // object into its cell twice. A failed try changes nothing, so Init may be called again.
    if (isInitialized || !cameraController || !InitStaticObjData()) return;
    isInitialized = true;
    RegisterListener(&StaticObjectInWorldController::OnWorldMapCameraMoved);
    UpdateStaticObject(cameraController->CameraForwardHitSeaLevelPosition());
}

bool StaticObjectInWorldController::InitStaticObjData() {
    HOTFIX(InitStaticObjData);
    const Engine::Vector2 cell = displayRange;
    const auto* const shared = WorldSceneSharedResourceManager::Instance();
    if (!shared || !shared->worldMapData || cell.x <= 0 || cell.y <= 0) return false;
    _mapData = shared->worldMapData;
    // Rounded up, so that a rest at the edge gets a cell too: a length of 100 with cells of 30
    // gives 4 columns.
    _width = int(std::ceil(float(KingdomLength) / cell.x));
    _high = int(std::ceil(float(KingdomLength) / cell.y));
    _partitionData.resize(std::size_t(_width * _high));

    for (const GridMap::MapObject& object : _mapData->staticMapObject) {
        // An object right on the far edge would land one cell too far. With a length of 100 and
        // cells of 25, x = 100 gives column 4, which is clamped to 3.
        const int column = std::clamp(Core::RoundDown(object.position.x / cell.x), 0, _width - 1);
        const int row = std::clamp(Core::RoundDown(object.position.z / cell.y), 0, _high - 1);
        // The cells point into the map data, which _mapData keeps alive.
        _partitionData[std::size_t(column + row * _width)].objects.push_back(&object);
        // Only the first object of a name makes a new entry, so the instances are made ahead once
        // per template, not once per object.
        const auto [idle, isNew] = _reservedObjDic.try_emplace(object.name);
        for (int count = 0; isNew && count < precreateCount; ++count)
            if (auto* const made = Create(object.name)) idle->second.push_back(made);
    }
    return true;
}

Engine::SceneObject* StaticObjectInWorldController::Create(const std::string& name) {
    HOTFIX(Create, name);
    const auto original = _mapData->GetTemplate(name);
    if (!original) return nullptr;
    Engine::SceneObject& made = original->Instantiate(&GetObject());
    // Hide finds the pool of an instance by this name, so it must stay the template's.
    made.SetName(name);
    made.SetActive(false);
    return &made;
}

void StaticObjectInWorldController::OnWorldMapCameraMoved(const WorldMapCameraMoveEvent& event) {
    HOTFIX(OnWorldMapCameraMoved, event);
    if (event.CameraController) UpdateStaticObject(event.CameraController->CameraForwardHitSeaLevelPosition());
}

void StaticObjectInWorldController::UpdateStaticObject(Engine::Vector3 position) {
    HOTFIX(UpdateStaticObject, position);
    if (!_mapData) return;
    const int middleColumn = Core::RoundDown(position.x / displayRange->x);
    const int middleRow = Core::RoundDown(position.z / displayRange->y);
    _newViewportIndex.clear();
    // With cells of 20, x = 50 is in column 2 and columns 1 to 3 are wanted. Columns and rows
    // outside the map drop out; far enough outside, no cell is left and everything is hidden.
    for (int row = std::max(middleRow - 1, 0); row <= std::min(middleRow + 1, _high - 1); ++row)
        for (int column = std::max(middleColumn - 1, 0); column <= std::min(middleColumn + 1, _width - 1); ++column)
            _newViewportIndex.push_back(column + row * _width);

    // What leaves comes first, so that its objects serve for what arrives.
    for (const int index : _curViewportIndex)
        if (std::ranges::count(_newViewportIndex, index) == 0) Hide(index);
    // Cells in both lists are left alone, so their objects neither flicker nor move.
    for (const int index : _newViewportIndex)
        if (std::ranges::count(_curViewportIndex, index) == 0) Show(index);
    std::swap(_curViewportIndex, _newViewportIndex);
}

void StaticObjectInWorldController::Show(int index) {
    HOTFIX(Show, index);
    Cell& cell = _partitionData[std::size_t(index)];
    for (const GridMap::MapObject* const object : cell.objects) {
        auto& idle = _reservedObjDic[object->name];
        Engine::SceneObject* instance = nullptr;
        if (idle.empty()) {
            // An empty pool grows by one instance, which later returns to it through Hide.
            instance = Create(object->name);
            if (!instance) continue;
        } else {
            instance = idle.front();
            idle.pop_front();
        }
        Engine::Transform& place = instance->GetTransform();
        place.SetLocalPosition(object->position);
        place.SetLocalRotation(object->rotation);
        place.SetLocalScale(object->scale);
        // Switched on only after it has been placed, or it could show up where it last stood.
        instance->SetActive(true);
        cell.shown.push_back(instance);
    }
}

void StaticObjectInWorldController::Hide(int index) {
    HOTFIX(Hide, index);
    Cell& cell = _partitionData[std::size_t(index)];
    for (Engine::SceneObject* const instance : cell.shown) {
        instance->SetActive(false);
        _reservedObjDic[instance->Name()].push_back(instance);
    }
    cell.shown.clear();
}

// Drops only the pointers, since the instances belong to this object's children. Without _mapData,
// a late UpdateStaticObject returns at once.
void StaticObjectInWorldController::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _reservedObjDic.clear();
    _partitionData.clear();
    _curViewportIndex.clear();
    _mapData = nullptr;
}

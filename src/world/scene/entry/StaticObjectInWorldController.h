#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace GridMap {
class MapData;
struct MapObject;
}  // namespace GridMap
class WorldMapCameraController;
class WorldMapCameraMoveEvent;

/// Shows the fixed scenery of the map around the place that the camera looks at. The map is cut into cells; the one in
/// the middle of the view and those around it are filled, with the same objects again and again.
class StaticObjectInWorldController : public BaseComponent {
public:
    Engine::Field<WorldMapCameraController> cameraController{this, "cameraController", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Vector2> displayRange{this, "displayRange"};  ///< width and depth of a cell, in tiles
    Engine::Field<int> precreateCount{this, "precreateCount"};          ///< instances that are made ahead, by template

    /// Begins, once there are a camera and the shared resources' data of the map. Does nothing before and after that.
    void Init();
    void UpdateStaticObject(Engine::Vector3 position);

protected:
    void OnDestroyFromBase() override;

private:
    struct Cell {
        std::vector<const GridMap::MapObject*> objects;
        std::vector<Engine::SceneObject*> shown;  ///< below this object, so they last as long as it
    };

    bool InitStaticObjData();
    void OnWorldMapCameraMoved(const WorldMapCameraMoveEvent& event);
    void Show(int index);
    void Hide(int index);
    /// Null without a template of this name.
    Engine::SceneObject* Create(const std::string& name);

    std::shared_ptr<const GridMap::MapData> _mapData;
    std::map<std::string, std::deque<Engine::SceneObject*>> _reservedObjDic;  ///< idle ones, by template
    std::vector<Cell> _partitionData;                                         ///< at column + row × _width
    int _width = 0, _high = 0;
    std::vector<int> _curViewportIndex, _newViewportIndex;  ///< cells that are shown, and that should be
    bool isInitialized = false;
};

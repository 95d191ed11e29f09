#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class WorldMapCameraController;

/// Shows the fixed scenery of the map around the place that the camera looks at. It is not built yet and shows none.
class StaticObjectInWorldController : public BaseComponent {
public:
    Engine::Field<WorldMapCameraController> cameraController{this, "cameraController", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Vector2> displayRange{this, "displayRange"};  ///< width and depth of a cell, in tiles
    Engine::Field<int> precreateCount{this, "precreateCount"};          ///< instances that are made ahead, by template

    /// Once there is a camera; the map's data are those of the shared resources.
    void Init() {}
    void UpdateStaticObject(Engine::Vector3) {}
};

#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class MapInfo;
class WorldMapCameraController;
class WorldMapUiController;

/// Draws the ground of alliances around the place that the camera looks at, and where things can be placed. It is not
/// built yet, and draws nothing.
class FollowCameraGridsProcessor : public BaseComponent {
public:
    // The world scene's entry sets these two.
    Engine::Ref<WorldMapUiController> uiController;
    MapInfo* worldMapInfo = nullptr;
    Engine::Field<WorldMapCameraController> cameraController{this, "cameraController", Engine::Unset::StaysEmpty};
};

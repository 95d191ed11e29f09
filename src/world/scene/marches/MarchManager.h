#pragma once

#include <cstdint>
#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

class LineRenderAnimatedArrow;
class March;
class MarchController;
class MeshRenderAnimatedArrow;
class WorldMapCameraController;
class WorldMapUiController;

/// Shows the marches that the client knows of, and lets the camera follow one. It is not built yet: there are none.
class MarchManager : public BaseComponent {
public:
    using MarchControllerWrap = Utility::ObjectFieldSaveAsString<MarchController>;
    using MeshRenderAnimatedArrowWrap = Utility::ObjectFieldSaveAsString<MeshRenderAnimatedArrow>;
    using LineRenderAnimatedArrowWrap = Utility::ObjectFieldSaveAsString<LineRenderAnimatedArrow>;
    /// Of a template with a SpriteShipController.
    using SpriteShipControllerWrap = Utility::TemplateObjectField;

    Engine::Field<WorldMapCameraController> CameraController{this, "CameraController", Engine::Unset::StaysEmpty};
    Engine::Field<WorldMapUiController> UIController{this, "UIController", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> MarchParent{this, "MarchParent"};

    void AddMarch(const std::shared_ptr<March>&) {}
    void UpdateMarch(const std::shared_ptr<March>&) {}
    void DeleteMarch(std::uint64_t) {}
    void DeleteAllMarch() {}

    /// The player taps it: the camera follows, and its panel opens.
    void OnClickController(MarchController&) {}
};

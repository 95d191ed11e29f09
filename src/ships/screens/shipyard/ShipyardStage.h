#pragma once

#include <memory>

#include "engine/render/Texture.h"
#include "engine/template/Template.h"
#include "ships/screens/shipyard/ShownShipsView.h"

class AvatarProcessorInterface;
class ShipyardManager;
namespace Engine {
class Camera;
class RawImage;
}  // namespace Engine

/// A picture of the shown ships' model. Ships that are to be upgraded stand there as they will be. The stage is a scene
/// of its own for as long as the view is enabled.
class ShipyardStage : public ShownShipsView {
public:
    void Refresh(const std::shared_ptr<ShipSetInfo>& ship) override;
    void Turn(float pixels);

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnModelBuilt(Engine::SceneObject& model);
    /// So that the whole ship is in the picture, whatever its shape.
    void PlaceCamera();

    Engine::Field<std::shared_ptr<Engine::Template>> stageTemplate{this, "stageTemplate"};
    Engine::Field<Engine::RawImage> picture{this, "picture"};
    Engine::Field<float> cameraDistance{this, "cameraDistance", 3.3f};  ///< of the camera, in radii of the ship

    std::shared_ptr<Engine::RenderTexture> _picture;
    Engine::Ref<Engine::SceneObject> _stage;
    Engine::Ref<ShipyardManager> _manager;
    Engine::Ref<AvatarProcessorInterface> _ship;
    Engine::Ref<Engine::Camera> _camera;
    int _builtId = 0;
};

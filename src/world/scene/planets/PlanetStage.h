#pragma once

#include "engine/render/RenderSettings.h"
#include "engine/template/Field.h"

class CameraControllerBase;
namespace Engine {
class Camera;
class Canvas;
}  // namespace Engine

/// Gives the planets a stage of their own. While it is enabled they have the air and the light, and neither a finger
/// nor a camera reaches the scene behind them.
class PlanetStage : public Engine::Component {
public:
    Engine::Field<Engine::Camera> planetCamera{this, "planetCamera"};
    Engine::Field<Engine::Canvas> labels{this, "labels"};  ///< seen by its own camera, so that no mountain hides them
    // The light from all around.
    Engine::Field<Engine::Color> skyColor{this, "skyColor"};
    Engine::Field<Engine::Color> equatorColor{this, "equatorColor"};
    Engine::Field<Engine::Color> groundColor{this, "groundColor"};

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Fog _fogBefore;
    Engine::AmbientLight _ambientBefore;
    float _nightBefore = 0;
    Engine::Ref<Engine::Camera> _cameraBefore;
    Engine::Ref<CameraControllerBase> _controllerBefore;
};

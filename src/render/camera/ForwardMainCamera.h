#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Camera;
}

/// A billboard that needs no manager: now and then it turns against the view of the main camera, and at once when
/// another camera becomes the main one.
class ForwardMainCamera : public BaseComponent {
public:
    // The parts of the camera's direction that count.
    Engine::Field<bool> useX{this, "useX"};
    Engine::Field<bool> useY{this, "useY"};
    Engine::Field<bool> useZ{this, "useZ"};
    Engine::Field<float> sampeInterval{this, "sampeInterval"};  ///< seconds between turns

    void OnStart() override;
    void OnFrame() override;

private:
    void Face(Engine::Camera& camera);

    Engine::Ref<Engine::Camera> _lastCamera;
    float _deltaTime = 0;  ///< since the last turn
};

#pragma once

#include "engine/view/Camera.h"

namespace Engine {

/// All cameras: `runtime.Service<Cameras>()`. In every Stage::Visibility first the visibility of renderers is found out
/// and told, then the enabled cameras draw in the order of their depth, older ones first among equals.
class Cameras {
public:
    explicit Cameras(Runtime& runtime);

    /// The enabled camera on an object with the tag Camera::MainTag, the oldest when there are several, or null.
    Camera* Main() const;
    /// The enabled cameras, in no order.
    std::span<Camera* const> Enabled() const { return _enabled.All(); }

    /// See Camera::Render.
    void Render(Camera& camera);

    /// Of every camera, told before the camera's own.
    CameraMoments moments;

    /// Nobody sees the screen, so frames draw nothing. Render does.
    bool isResting = false;

private:
    friend class Camera;

    void RunFrame();
    void Raise(CallbackList<Camera&> CameraMoments::*moment, Camera& camera);

    Runtime& _runtime;
    ActiveList<Camera> _enabled;
    std::vector<Camera*> _drawing;
};

}  // namespace Engine

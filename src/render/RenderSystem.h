#pragma once

namespace Engine {
class Camera;
}

/// Knows the camera that shows the world of the game.
class RenderSystem {
public:
    static void ChangeMainCamera(Engine::Camera* camera);
    /// The engine's main camera when nobody has told another one, or when that is gone. May be null.
    static Engine::Camera* GetTargetCamera();
};

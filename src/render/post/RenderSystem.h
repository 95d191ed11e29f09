#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Callback.h"

namespace Engine {
class Camera;
}

/// Knows the camera that shows the world of the game, and tells when another one takes its place.
class RenderSystem {
public:
    using OnChangeMainCamera = Engine::Callback<void(Engine::Camera*)>;

    /// The subscribers hear of it inside the call, also of null and of the camera that they know already.
    static void ChangeMainCamera(Engine::Camera* camera);
    /// The engine's main camera when nobody has told another one, or when that is gone. May be null.
    static Engine::Camera* GetTargetCamera();
    static Engine::CallbackList<Engine::Camera*>& onChangeMainCameraDelegates();

    /// The place in the world of a point of the view, from (0, 0) at its bottom left to (1, 1). The depth runs from 0
    /// on the near plane to 1 on the far one.
    static Engine::Vector3 GetDestScreenPosition(float widthRatio, float heightRatio,
                                                 const Engine::Camera& targetCamera, float depthRatio);
};

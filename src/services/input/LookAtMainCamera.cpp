/*
 * Turns the object about the vertical by the main camera's position, and writes the rotation only
 * when the horizontal direction between them has changed.
 */
#include "services/input/LookAtMainCamera.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/view/Cameras.h"

namespace Utility {

ENGINE_COMPONENT(LookAtMainCamera);

void LookAtMainCamera::OnFrame() {
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (!camera) return;
    Engine::Vector3 direction = camera->GetTransform().Position() - GetTransform().Position();
    // Dropping the height keeps the sign upright: a camera at (3, 10, 4) seen from the origin
    // gives (3, 0, 4).
    direction.y = 0;
    if (direction == _directionCache) return;
    _directionCache = direction;
    // Straight below the camera it stays as it is.
    if (direction != Engine::Vector3()) GetTransform().SetRotation(Engine::Quaternion::LookRotation(-direction));
}

}  // namespace Utility

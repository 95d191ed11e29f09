#include "engine/view/MeshRenderer.h"

namespace Engine {

ENGINE_COMPONENT(MeshRenderer);

Bounds MeshRenderer::WorldBounds() const {
    return ToWorld(mesh.Get() ? mesh.Get()->bounds : Bounds{{}, Vector3::One()});
}

}  // namespace Engine

/*
 * Hands over the mesh as a bare pointer, which the renderer's own field keeps alive, along with
 * the object's present placement.
 */
#include "engine/view/MeshRenderer.h"

#include "engine/view/RendererShape.h"

namespace Engine {

ENGINE_COMPONENT(MeshRenderer);

Bounds MeshRenderer::WorldBounds() const {
    return ToWorld(mesh.Get() ? mesh.Get()->bounds : Bounds{{}, Vector3::One()});
}

void MeshRenderer::FillShape(RendererShape& shape, const Matrix&) const {
    shape.mesh = mesh.Get().get();
    shape.placement = ObjectToWorld();
}

}  // namespace Engine

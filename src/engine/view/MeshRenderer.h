#pragma once

#include "engine/render/Mesh.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// Draws a mesh. Without one it counts as a cube with sides of one unit, so that models lacking artwork are seen,
/// measured and framed like others.
class MeshRenderer final : public Renderer {
public:
    Field<std::shared_ptr<Mesh>> mesh{this, "mesh"};

    Bounds WorldBounds() const override;
    void FillShape(RendererShape& shape, const Matrix& worldToCamera) const override;
};

}  // namespace Engine

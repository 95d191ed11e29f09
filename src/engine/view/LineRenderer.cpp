#include "engine/view/LineRenderer.h"

#include "engine/object/Transform.h"

namespace Engine {

ENGINE_COMPONENT(LineRenderer);

Bounds LineRenderer::WorldBounds() const {
    if (points->empty()) return {GetTransform().Position(), {}};
    Bounds bounds{points->front(), {}};
    for (const Vector3& point : points.Get()) bounds.Include(point);
    bounds.size += Vector3::One() * std::max(startWidth, endWidth);
    return inWorld ? bounds : ToWorld(bounds);
}

}  // namespace Engine

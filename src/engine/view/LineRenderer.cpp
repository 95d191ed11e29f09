#include "engine/view/LineRenderer.h"

#include "engine/object/Transform.h"
#include "engine/view/RendererShape.h"

namespace Engine {

ENGINE_COMPONENT(LineRenderer);

Bounds LineRenderer::WorldBounds() const {
    if (points->empty()) return {GetTransform().Position(), {}};
    Bounds bounds{points->front(), {}};
    for (const Vector3& point : points.Get()) bounds.Include(point);
    bounds.size += Vector3::One() * std::max(startWidth, endWidth);
    return inWorld ? bounds : ToWorld(bounds);
}

void LineRenderer::FillShape(RendererShape& shape, const Matrix& worldToCamera) const {
    const std::vector<Vector3>& line = points;
    if (line.size() < 2) return;
    const Matrix toWorld = inWorld ? Matrix() : ObjectToWorld();
    const Vector3 eye = worldToCamera.Inverse().Point({});
    const std::size_t last = line.size() - 1;
    for (std::size_t i = 0; i <= last; ++i) {
        const float part = float(i) / float(last);
        const Vector3 point = toWorld.Point(line[i]);
        const Vector3 along = toWorld.Direction(line[std::min(i + 1, last)] - line[i > 0 ? i - 1 : 0]);
        const Vector3 right = Normalized(Cross(along, point - eye)) * (Mix(startWidth.Get(), endWidth.Get(), part) / 2);
        const Pixel color = ToPixel(Mix(startColor.Get(), endColor.Get(), part));
        shape.AddRung({point - right, color, {part, 1}}, {point + right, color, {part, 0}});
    }
}

}  // namespace Engine

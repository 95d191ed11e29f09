#pragma once

#include "engine/view/Renderer.h"

namespace Engine {

/// Draws a line through points. Its width and colour change evenly from the first to the last.
class LineRenderer final : public Renderer {
public:
    Field<std::vector<Vector3>> points{this, "points", std::vector<Vector3>(2)};
    Field<bool> inWorld{this, "inWorld", true};  ///< the points are places in the world, not relative to the object
    Field<float> startWidth{this, "startWidth", 1};
    Field<float> endWidth{this, "endWidth", 1};
    Field<Color> startColor{this, "startColor", Color::White()};
    Field<Color> endColor{this, "endColor", Color::White()};

    Bounds WorldBounds() const override;
    void FillShape(RendererShape& shape, const Matrix& worldToCamera) const override;
};

}  // namespace Engine

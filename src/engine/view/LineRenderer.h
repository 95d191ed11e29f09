#pragma once

#include "engine/view/Renderer.h"

namespace Engine {

/// Values at places along a line, from 0 at its first point to 1 at its last, in rising order. Between two of them the
/// value changes evenly.
template <class T>
using LineGradient = std::vector<std::pair<float, T>>;

/// Draws a line through points, which are evenly spaced to its width and its gradients.
class LineRenderer final : public Renderer {
public:
    Field<std::vector<Vector3>> points{this, "points", std::vector<Vector3>(2)};
    Field<bool> inWorld{this, "inWorld", true};  ///< the points are places in the world, not relative to the object
    Field<float> startWidth{this, "startWidth", 1};
    Field<float> endWidth{this, "endWidth", 1};
    Field<LineGradient<Color>> colors{this, "colors"};  ///< without any it is white
    Field<LineGradient<float>> alphas{this, "alphas"};  ///< factors of the colours' own

    Bounds WorldBounds() const override;
    void FillShape(RendererShape& shape, const Matrix& worldToCamera) const override;
};

}  // namespace Engine

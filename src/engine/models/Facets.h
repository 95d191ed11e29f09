#pragma once

#include <initializer_list>
#include <span>
#include <vector>

#include "engine/maths/Matrix.h"
#include "engine/models/Palette.h"

namespace Engine {
class Mesh;
}

namespace Engine::Models {

struct Corner {
    Vector3 place;
    float shade = 1;  ///< multiplies the paint
};

/// For each paint of the palette, the one that is used in its place.
using Repainting = std::vector<PaintId>;

/// The flat faces of one shape.
class Facets {
public:
    /// A convex face, clockwise when seen from the front. Corners that coincide count as one.
    void Add(PaintId paint, std::span<const Corner> corners);
    void Add(PaintId paint, std::initializer_list<Corner> corners) {
        Add(paint, std::span(corners.begin(), corners.size()));
    }
    void Move(const Matrix& placement);

    std::size_t Triangles() const { return _corners.size() - 2 * _faces.size(); }
    std::size_t Corners() const { return _corners.size(); }
    Bounds GetBounds() const;

    /// Adds them to the mesh's first list of triangles. A vertex has the shaded paint as its colour, and the paint's
    /// tint and glow as its coordinate.
    void AddTo(Mesh& mesh, const Matrix& placement, const Palette& palette, const Repainting& repainting) const;

private:
    struct Face {
        PaintId paint;
        std::uint16_t corners;
    };

    std::vector<Face> _faces;
    std::vector<Corner> _corners;  ///< of all faces, in their order
};

}  // namespace Engine::Models

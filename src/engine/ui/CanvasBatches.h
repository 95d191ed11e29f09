#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/GraphicsOrder.h"
#include "engine/ui/UiMesh.h"

namespace Engine {

class Atlas;
class Canvas;
class Graphic;
class RectTransform;
class Runtime;

/// Gathers the graphics of a canvas into as few drawings as their order allows: a new one begins only where the
/// texture, the material or the mask changes. Allocates nothing once its lists are long enough.
///
/// Vertices are in the pixels of the outermost canvas, counted from its lower left corner. Their colours are not
/// premultiplied.
class CanvasBatches {
public:
    explicit CanvasBatches(Runtime& runtime);

    struct Batch {
        UseClip clip;              ///< its scissor is in the same pixels
        const Material* material;  ///< null for the interface's own
        const Texture* texture;    ///< null for that of the material
        bool isInAtlas;
        std::uint32_t firstVertex, firstCorner;
    };
    enum class Pixels {
        OfScreen,  ///< edges are snapped to them, and upright masks are scissors
        InWorld,
    };

    /// Replaces what was gathered by the canvas and all inside it that does not sort by itself.
    void Gather(Canvas& canvas, Pixels pixels);

    std::span<const Batch> All() const { return _batches; }
    std::span<const BatchVertex> VerticesOf(const Batch& batch) const;
    std::span<const std::uint32_t> TrianglesOf(const Batch& batch) const;

private:
    /// The axes and the origin of a rectangle.
    struct Placement {
        Vector3 right, up, forward, origin;

        Vector3 Point(const Vector3& p) const { return origin + right * p.x + up * p.y + forward * p.z; }
        bool IsUpright() const;
        Placement Inner(const RectTransform& child) const;
    };

    Placement PlacementOf(const RectTransform& rect, const RectTransform& root) const;
    void Visit(const RectTransform& rect, const Placement& placement, float alpha);
    void VisitChildren(const RectTransform& rect, const Placement& placement, float alpha);
    void VisitMasked(const RectTransform& rect, const Placement& placement, float alpha);
    void AddShape(const RectTransform& rect, const Placement& placement, UseClip::Stencil change);
    void AddGraphic(Graphic& graphic, const Placement& placement, float alpha);
    /// Without a tint the mesh is white.
    void AddMesh(const UiMesh& mesh, const Placement& placement, const Color* tint, const Material* material);
    /// Leaves the vertices in `_placed`; answers whether any of them may be seen.
    bool Place(const UiMesh& mesh, Placement placement, const Color* tint);
    void AddTriangles(std::span<const std::uint32_t> triangles, const Material* material, const Texture* texture,
                      bool isInAtlas);

    Atlas& _atlas;
    std::vector<Batch> _batches;
    std::vector<BatchVertex> _vertices, _placed;
    std::vector<std::uint32_t> _triangles;
    UiMesh _plain;  ///< the shape of a mask without a graphic

    // Of the canvas under way.
    float _scale = 1;
    Pixels _pixels = Pixels::OfScreen;
    UseClip _clip;
};

}  // namespace Engine

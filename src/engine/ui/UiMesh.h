#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/maths/Geometry.h"

namespace Engine {

class Texture;

struct UiVertex {
    Vector3 position;
    Vector3 normal{0, 0, -1};
    Color color;
    std::array<Vector2, 4> uv;  ///< texture coordinates
    Vector4 tangent{1, 0, 0, -1};
};

/// What a graphic draws, in the space of its rectangle.
class UiMesh {
public:
    std::vector<UiVertex> vertices;
    std::vector<std::uint32_t> triangles;  ///< three vertices each

    /// Triangles that share a texture. Those before the first part, and those of a part without one, are plain.
    struct Part {
        std::shared_ptr<const Texture> texture;
        std::uint32_t start;  ///< in `triangles`
        bool isInAtlas;
    };
    std::vector<Part> parts;

    // How it is kept sharp while it stands upright and unscaled on the screen; at most one of the two.
    /// The whole mesh moves so that this point lies on a corner of a pixel.
    std::optional<Vector2> anchor;
    /// Each vertex moves to the nearest corner of a pixel.
    bool snapsVertices = false;

    void Clear();
    /// For the triangles that are added from now on.
    void UseTexture(const std::shared_ptr<const Texture>& texture);
    void Add(const Vector3& position, const Color& color, Vector2 uv = {});
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    /// Four corners one after another around the quad.
    void AddQuad(std::span<const UiVertex, 4> corners);
    void AddQuad(const Rect& place, const Color& color, const Rect& uv);
};

}  // namespace Engine

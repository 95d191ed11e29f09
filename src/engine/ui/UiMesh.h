#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/maths/Geometry.h"

namespace Engine {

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

    void Clear();
    void Add(const Vector3& position, const Color& color, Vector2 uv = {});
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    /// Four corners one after another around the quad.
    void AddQuad(std::span<const UiVertex, 4> corners);
    void AddQuad(const Rect& place, const Color& color, const Rect& uv);
};

}  // namespace Engine

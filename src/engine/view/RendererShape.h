#pragma once

#include "engine/render/GraphicsOrder.h"

namespace Engine {

/// One of many copies of a mesh that are drawn at once. The vertex shader places it: it gets the three values as
/// `copyPlace`, `copyShape` and `copyColor`, and says what the first two mean.
struct MeshCopy {
    Vector4 place{0, 0, 0, 1}, shape;
    Pixel color{255, 255, 255, 255};
};

/// The triangles that a renderer shows in one drawing: a mesh, or some that are made for the occasion.
struct RendererShape {
    const Mesh* mesh = nullptr;
    std::vector<MeshCopy> copies;  ///< of the mesh; without any it is drawn once
    std::vector<BatchVertex> vertices;
    std::vector<std::uint32_t> triangles;
    Matrix placement;
    const Texture* texture = nullptr;  ///< in place of the material's _MainTex

    /// Keeps the memory.
    void Clear() {
        mesh = nullptr;
        copies.clear();
        vertices.clear();
        triangles.clear();
        placement = {};
        texture = nullptr;
    }
    /// Continues a ribbon: seen from the front and going up, with its next left and right vertex.
    void AddRung(const BatchVertex& left, const BatchVertex& right) {
        const auto next = std::uint32_t(vertices.size());
        vertices.insert(vertices.end(), {left, right});
        if (next > 0) triangles.insert(triangles.end(), {next - 2, next, next + 1, next + 1, next - 1, next - 2});
    }
};

}  // namespace Engine

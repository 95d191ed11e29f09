#pragma once

#include "engine/render/GraphicsOrder.h"

namespace Engine {

/// The triangles that a renderer shows in one drawing: a mesh, or some that are made for the occasion.
struct RendererShape {
    const Mesh* mesh = nullptr;
    std::vector<BatchVertex> vertices;
    std::vector<std::uint32_t> triangles;
    Matrix placement;
    const Texture* texture = nullptr;  ///< in place of the material's _MainTex

    /// Keeps the memory.
    void Clear() {
        mesh = nullptr;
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

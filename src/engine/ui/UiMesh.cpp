/*
 * Collects vertices and triangles, and splits the triangles into parts by texture. UseTexture has
 * to be called before the triangles it is meant for, as a part runs from its start to that of the
 * next.
 */
#include "engine/ui/UiMesh.h"

#include "engine/artwork/Atlas.h"

namespace Engine {

void UiMesh::Clear() {
    vertices.clear();
    triangles.clear();
    parts.clear();
    anchor.reset();
    snapsVertices = false;
}

void UiMesh::UseTexture(const std::shared_ptr<const Texture>& texture) {
    // Before the first part triangles are plain already, so null needs no part there.
    if (parts.empty() ? !texture : parts.back().texture == texture) return;
    // The start counts indices, not triangles: after one quad it is 6.
    parts.push_back(
        {texture, std::uint32_t(triangles.size()), dynamic_cast<const AtlasPage*>(texture.get()) != nullptr});
}

void UiMesh::Add(const Vector3& position, const Color& color, Vector2 uv) {
    // Only the first of the four sets of coordinates is given.
    vertices.push_back({.position = position, .color = color, .uv = {uv}});
}

void UiMesh::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    triangles.insert(triangles.end(), {a, b, c});
}

void UiMesh::AddQuad(std::span<const UiVertex, 4> corners) {
    // Taken before the vertices are added, so that it is the index of the first corner.
    const auto first = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

void UiMesh::AddQuad(const Rect& place, const Color& color, const Rect& uv) {
    const auto first = std::uint32_t(vertices.size());
    const Vector2 max = place.Max(), uvMax = uv.Max();
    // Clockwise from the lower left, with y pointing up; the two triangles share the diagonal from
    // there to the upper right.
    Add(place.min, color, uv.min);
    Add({place.min.x, max.y}, color, {uv.min.x, uvMax.y});
    Add(max, color, uvMax);
    Add({max.x, place.min.y}, color, {uvMax.x, uv.min.y});
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

}  // namespace Engine

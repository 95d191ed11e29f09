/*
 * Derives a mesh's bounding box and its vertex normals from the vertices and triangle lists.
 */
#include "engine/render/Mesh.h"

namespace Engine {

void Mesh::FitBounds() {
    // Starting at the first vertex keeps the box from taking in a point that the mesh doesn't
    // have.
    Vector3 low = vertices.empty() ? Vector3() : vertices.front(), high = low;
    for (const auto& [x, y, z] : vertices) {
        low = {std::min(low.x, x), std::min(low.y, y), std::min(low.z, z)};
        high = {std::max(high.x, x), std::max(high.y, y), std::max(high.z, z)};
    }
    // Stored as centre and size: x from 1 to 5 gives centre 3 and size 4.
    bounds = {(low + high) / 2, high - low};
}

void Mesh::FindNormals() {
    normals.assign(vertices.size(), {});
    for (const std::vector<int>& list : triangles)
        for (std::size_t i = 0; i + 2 < list.size(); i += 3) {
            const auto corner = [&](std::size_t which) { return std::size_t(list[i + which]); };
            const Vector3& first = vertices.at(corner(0));
            // Left unnormalised, its length is twice the triangle's area, which gives larger
            // triangles their greater weight in the sum.
            const Vector3 facing = Cross(vertices.at(corner(1)) - first, vertices.at(corner(2)) - first);
            for (std::size_t which = 0; which < 3; ++which) normals[corner(which)] += facing;
        }
    for (Vector3& normal : normals) normal = Normalized(normal);
    revision.Advance();
}

}  // namespace Engine

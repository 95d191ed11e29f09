#include "engine/render/Mesh.h"

namespace Engine {

void Mesh::FitBounds() {
    bounds = {vertices.empty() ? Vector3() : vertices.front(), {}};
    for (const Vector3& vertex : vertices) bounds.Include(vertex);
}

void Mesh::FindNormals() {
    normals.assign(vertices.size(), {});
    for (const std::vector<int>& list : triangles)
        for (std::size_t i = 0; i + 2 < list.size(); i += 3) {
            const auto corner = [&](std::size_t which) { return std::size_t(list[i + which]); };
            const Vector3& first = vertices.at(corner(0));
            const Vector3 facing = Cross(vertices.at(corner(1)) - first, vertices.at(corner(2)) - first);
            for (std::size_t which = 0; which < 3; ++which) normals[corner(which)] += facing;
        }
    for (Vector3& normal : normals) normal = Normalized(normal);
    revision.Advance();
}

}  // namespace Engine

/*
 * Stores flat faces as runs of corners in one shared list, and writes them into a mesh under a
 * placement and a paint table. Add drops degenerate input, so AddTo and the triangle count can
 * rely on three or more corners per face.
 */
#include "engine/models/Facets.h"

#include "engine/maths/Placements.h"
#include "engine/render/Mesh.h"

namespace Engine::Models {

namespace {

/// Also of the smallest faces, and of those that are not quite flat.
Vector3 FacingOf(std::span<const Vector3> corners) {
    Vector3 facing;
    // Sums the triangles of a fan around corner 0; larger ones weigh more because a cross product
    // grows with the area.
    for (std::size_t i = 2; i < corners.size(); ++i)
        facing += Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
    const float length = Length(facing);
    return length > 0 ? facing / length : Vector3::Up();
}

}  // namespace

void Facets::Add(PaintId paint, std::span<const Corner> corners) {
    const std::size_t first = _corners.size();
    // Each corner is compared with the next and the last with the first, so a closing duplicate
    // goes too.
    for (std::size_t i = 0; i < corners.size(); ++i)
        if (corners[i].place != corners[(i + 1) % corners.size()].place) _corners.push_back(corners[i]);
    // A face with fewer than three corners left is taken back entirely. This keeps the count of
    // corners - 2 * faces right: a square gives 4 - 2 = 2 triangles.
    if (const std::size_t count = _corners.size() - first; count >= 3)
        _faces.push_back({paint, std::uint16_t(count)});
    else
        _corners.resize(first);
}

void Facets::Move(const Matrix& placement) {
    for (Corner& corner : _corners) corner.place = placement.Point(corner.place);
}

Bounds Facets::GetBounds() const {
    // Starts at a real corner, so the origin is not included by accident.
    Bounds bounds{_corners.empty() ? Vector3() : _corners[0].place, {}};
    for (const Corner& corner : _corners) bounds.Include(corner.place);
    return bounds;
}

void Facets::AddTo(Mesh& mesh, const Matrix& placement, const Palette& palette, const Repainting& repainting) const {
    const bool mirrors = Mirrors(placement);
    mesh.triangles.resize(1);
    const Corner* corners = _corners.data();
    for (const Face& face : _faces) {
        const Paint& paint = palette.Paints()[repainting[face.paint]];
        const int first = int(mesh.vertices.size());
        for (int i = 0; i < face.corners; ++i) {
            // A mirror reverses the winding, so the corners are read backwards to keep the front
            // in front.
            const Corner& corner = corners[mirrors ? face.corners - 1 - i : i];
            mesh.vertices.push_back(placement.Point(corner.place));
            mesh.colors.push_back(paint.color * Color{corner.shade, corner.shade, corner.shade, 1});
            // A fan: four corners starting at vertex 8 give (8, 9, 10) and (8, 10, 11).
            if (i >= 2) mesh.triangles[0].insert(mesh.triangles[0].end(), {first, first + i - 1, first + i});
        }
        mesh.normals.resize(mesh.vertices.size(), FacingOf(std::span(mesh.vertices).last(face.corners)));
        mesh.coordinates.resize(mesh.vertices.size(), {float(paint.tint), paint.glow});
        corners += face.corners;
    }
}

}  // namespace Engine::Models

/*
 * Draws lines, spheres and circles from shared meshes of unit size, which a matrix stretches and
 * places for each call, so that drawing often does not mean building often. The meshes live in one
 * service: the line and sphere are made with it, and a circle at the first request for its number
 * of lines. Labels supply named colours, and the default label steps in where a caller gives no
 * colour.
 */
#include "render/devtools/DebugDrawRuntime.h"

#include <cmath>
#include <map>

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Mesh.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "render/devtools/DebugLines.h"

ENGINE_ASSET(DebugDrawRuntime);

using Engine::Vector3;

namespace {

// Reads only the first triangle list, which must exist. An edge shared by two triangles comes out
// twice, and the flat triangles that CreateSphere adds become lines of no length.
DebugLines::Lines EdgesOf(const Engine::Mesh& mesh) {
    DebugLines::Lines edges;
    const std::vector<int>& corners = mesh.triangles.front();
    // Adding to i rather than subtracting from the size avoids wrapping below zero on an empty
    // list.
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        const Vector3 &a = mesh.vertices[std::size_t(corners[i])], &b = mesh.vertices[std::size_t(corners[i + 1])],
                      &c = mesh.vertices[std::size_t(corners[i + 2])];
        edges.insert(edges.end(), {{a, b}, {a, c}, {b, c}});
    }
    return edges;
}

/// Made once for all assets.
struct RuntimeShapes {
    std::shared_ptr<const Engine::Mesh> line = DebugLines::MakeMesh({{{}, Vector3::Forward()}});
    std::shared_ptr<const Engine::Mesh> unitSphere = DebugLines::MakeMesh(EdgesOf(*DebugDrawRuntime::CreateSphere(1)));
    std::map<int, std::shared_ptr<const Engine::Mesh>> circles;  ///< by their lines
};

}  // namespace

const DebugDrawRuntime::ColorLabel& DebugDrawRuntime::GetColorLabel(int index) const {
    HOTFIX(GetColorLabel, index);
    // A negative index turns into a huge unsigned one, so it gets the default label as well.
    return std::size_t(index) < ColorLabels.Size() ? *ColorLabels[std::size_t(index)] : *Default;
}

const DebugDrawRuntime::ColorLabel* DebugDrawRuntime::GetColorLabel(std::string_view name) const {
    // The first match wins. Unlike the lookup by index, a miss gives null, so callers must check.
    for (const auto& label : ColorLabels)
        if (label->name.Get() == name) return &*label;
    return nullptr;
}

// The shared line runs one unit forward, and the matrix maps that unit onto the vector: from (1,
// 0, 0) with (0, 2, 0) it ends at (1, 2, 0). The vector is thus an offset, not an end point.
void DebugDrawRuntime::DrawLine(const Vector3& start, const Vector3& vector, std::optional<Engine::Color> color) const {
    // Only the third axis counts.
    const Engine::Matrix placement = Engine::Matrix::FromAxes({}, {}, vector, start);
    DebugLines::Draw(Engine::Service<RuntimeShapes>().line, placement, color.value_or(Default->color));
}

void DebugDrawRuntime::DrawWireSphere(float radius, const Engine::Transform& target,
                                      std::optional<Engine::Color> color) const {
    DebugLines::Draw(Engine::Service<RuntimeShapes>().unitSphere, DebugLines::PlacementOf(target, radius),
                     color.value_or(Default->color));
}

void DebugDrawRuntime::DrawCircle(float radius, const Engine::Transform& target, int lineCount,
                                  std::optional<Engine::Color> color) const {
    // A reference into the map, so the mesh assigned below is kept for later calls with the same
    // count.
    auto& circle = Engine::Service<RuntimeShapes>().circles[lineCount];
    if (!circle) {
        DebugLines::Lines lines;
        Vector3 last;
        for (int i = 0; i < lineCount; ++i) {
            const float angle = float(i) / float(lineCount) * Engine::Pi * 2;
            const Vector3 next{std::cos(angle), 0, std::sin(angle)};
            lines.emplace_back(last, next);
            last = next;
        }
        // Closes the ring. A count of 4 gives five lines: one from the centre to (1, 0, 0), three
        // sides and this one.
        lines.emplace_back(Vector3::Right(), last);
        circle = DebugLines::MakeMesh(lines);
    }
    DebugLines::Draw(circle, DebugLines::PlacementOf(target, radius), color.value_or(Default->color));
}

std::shared_ptr<Engine::Mesh> DebugDrawRuntime::CreateSphere(float radius) {
    HOTFIX_STATIC(DebugDrawRuntime, CreateSphere, radius);
    // Each ring has 13 vertices, the last repeating the first. With the north pole at 0, the rings
    // fill 1 to 78 and the south pole is 79.
    constexpr int Steps = 12, Rings = 6, Row = Steps + 1, SouthPole = Row * Rings + 1;
    auto mesh = std::make_shared<Engine::Mesh>();
    const auto add = [&](const Vector3& direction, Engine::Vector2 coordinate) {
        mesh->vertices.push_back(direction * radius);
        mesh->normals.push_back(direction);
        mesh->coordinates.push_back(coordinate);
    };
    add(Vector3::Up(), {0, 1});
    for (int lat = 0; lat < Rings; ++lat)
        for (int lon = 0; lon <= Steps; ++lon) {
            // Dividing by one more than the number of rings keeps them off the poles, at 1/7 to
            // 6/7 of the way down.
            const float down = Engine::Pi * float(lat + 1) / (Rings + 1);
            // The remainder puts the last vertex exactly on the first, while its texture
            // coordinate is 1 instead of 0, so the seam has no gap.
            const float around = 2 * Engine::Pi * float(lon % Steps) / Steps;
            add({std::sin(down) * std::cos(around), std::cos(down), std::sin(down) * std::sin(around)},
                {float(lon) / Steps, 1 - float(lat + 1) / (Rings + 1)});
        }
    add(-Vector3::Up(), {0, 0});

    // The caps take 36 indices each and the bands 360, which makes 432. Filling up to 480 adds 16
    // triangles whose corners are all vertex 0.
    std::vector<int> corners;
    for (int lon = 0; lon < Steps; ++lon) corners.insert(corners.end(), {lon + 2, lon + 1, 0});
    for (int lat = 0; lat < Rings - 1; ++lat)
        for (int lon = 0; lon < Steps; ++lon) {
            // The vertex right below is one row further on: ring 1 starts at 14 and the next ring
            // at 27.
            const int current = lon + lat * Row + 1, next = current + Row;
            corners.insert(corners.end(), {current, current + 1, next + 1, current, next + 1, next});
        }
    // Counts back from the pole through the last ring, 66 to 78: the first triangle uses 77 and
    // 78, the last 66 and 67.
    for (int lon = 0; lon < Steps; ++lon)
        corners.insert(corners.end(), {SouthPole, SouthPole - (lon + 2), SouthPole - (lon + 1)});
    // There is room for six of each vertex; the rest are flat triangles at the pole.
    corners.resize(mesh->vertices.size() * 6);
    mesh->triangles = {std::move(corners)};
    mesh->FitBounds();
    return mesh;
}

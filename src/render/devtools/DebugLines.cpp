/*
 * Turns wire shapes into lists of line segments, a list into a mesh, and hands that mesh to the
 * renderer for one frame. The shape functions work with numbers alone and return their segments;
 * round ones go through AddArc after Upright has turned the y axis to the shape's own axis.
 * MakeMesh gives each segment a strip of two triangles. Draw adds the shared material, the
 * placement and the colour, so one mesh can be kept and drawn again elsewhere or in another
 * colour.
 */
#include "render/devtools/DebugLines.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/Runtime.h"
#include "engine/maths/Quaternion.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/view/Layers.h"

namespace DebugLines {

using Engine::Quaternion;
using Engine::Vector3;

namespace {

// Segments per arc, whatever its angle: a full circle advances by 11.25 degrees a step, a half
// circle by 5.625.
constexpr int LinesOfCircle = 32;

struct LineMaterial {
    std::shared_ptr<const Engine::Material> material = std::make_shared<Engine::Material>("CustomShader/DebugLine");
};

/// Turns +y to the direction.
Quaternion Upright(const Vector3& up) {
    return Quaternion::FromTo(Vector3::Up(), up);
}

/// An arc around the y axis of the turn, from its +z on.
void AddArc(Lines& lines, const Vector3& center, const Quaternion& turn, float radius, float startAngle, float angle) {
    // Sine goes to x and cosine to z, so angle 0 is +z and 90 is +x. With radius 2, start 0 and
    // angle 360, index 8 is at 90 degrees and gives (2, 0, 0) before the turn.
    const auto at = [&](int index) {
        const float radians = (startAngle + angle * float(index) / LinesOfCircle) * Engine::RadiansPerDegree;
        return center + turn * Vector3{std::sin(radians) * radius, 0, std::cos(radians) * radius};
    };
    // The end of one segment is computed just like the start of the next, so the arc has no gaps.
    // The last index, 32, lands on startAngle + angle.
    for (int i = 0; i < LinesOfCircle; ++i) lines.emplace_back(at(i), at(i + 1));
}

// The four sides stand at 90, 270, 0 and 180 degrees of AddArc's count. With the same turn and
// radius they therefore meet corners of a full circle.
void AddSides(Lines& lines, const Vector3& from, const Vector3& to, const Quaternion& turn, float radius) {
    for (const Vector3& side : {Vector3::Right(), -Vector3::Right(), Vector3::Forward(), -Vector3::Forward()})
        lines.emplace_back(from + turn * side * radius, to + turn * side * radius);
}

}  // namespace

std::shared_ptr<Engine::Mesh> MakeMesh(const Lines& lines) {
    auto mesh = std::make_shared<Engine::Mesh>();
    mesh->triangles.emplace_back();
    for (const auto& [from, to] : lines) {
        // The shader moves both ends to either side. As normals they have the way to the other end.
        const int first = int(mesh->vertices.size());
        // Gives the vertices 0 and 1 (from, to) on one side, then 2 and 3 on the other. The normal
        // at the far end points back, which swaps its sides, so its coordinate has the opposite
        // sign to name the same side.
        for (const float side : {1.0f, -1.0f}) {
            mesh->vertices.insert(mesh->vertices.end(), {from, to});
            mesh->normals.insert(mesh->normals.end(), {to - from, from - to});
            mesh->coordinates.insert(mesh->coordinates.end(), {{side, 0}, {-side, 0}});
        }
        // Two triangles that share the edge 1-2. For the second line first is 4, which gives 4, 5,
        // 6 and 6, 5, 7.
        for (const int corner : {0, 1, 2, 2, 1, 3}) mesh->triangles[0].push_back(first + corner);
    }
    // The bounds enclose the bare lines, since the vertices hold no width yet.
    mesh->FitBounds();
    return mesh;
}

void Draw(std::shared_ptr<const Engine::Mesh> lines, const Engine::Matrix& placement, const Engine::Color& color) {
    Engine::DrawMesh drawing;
    drawing.mesh = std::move(lines);
    drawing.material = Engine::Service<LineMaterial>().material;
    drawing.placement = placement;
    // The colour travels with this drawing and not in the material, which all drawings share.
    drawing.values.Set("_Color", color);
    // The water does not mirror this layer.
    Engine::Service<Engine::Graphics>().DrawInFrame(std::move(drawing),
                                                    Engine::Service<Engine::Layers>().Number("Sky"));
}

// The size stretches the axes but not the position: with size 2, the point (1, 0, 0) lands where
// the target's own vector (2, 0, 0) leads from its position.
Engine::Matrix PlacementOf(const Engine::Transform& target, float size) {
    return Engine::Matrix::FromAxes(target.VectorToWorld({size, 0, 0}), target.VectorToWorld({0, size, 0}),
                                    target.VectorToWorld({0, 0, size}), target.Position());
}

// The head is four strokes from the tip. For a way of length 5 they reach back by 1 and outwards
// by 0.4.
Lines Arrow(const Vector3& from, const Vector3& way) {
    constexpr float PartOfHead = 0.2f, Slope = 0.4f;
    const Vector3 to = from + way, back = way * PartOfHead;
    Lines lines{{from, to}};
    const Quaternion turn = Upright(way);
    for (const Vector3& side : {Vector3::Right(), -Vector3::Right(), Vector3::Forward(), -Vector3::Forward()})
        lines.emplace_back(to, to - back + turn * side * (Length(back) * Slope));
    return lines;
}

Lines Box(const Engine::Bounds& box) {
    Lines lines;
    const Vector3 half = box.size / 2;
    // Each of the four sign pairs gives one edge along x, one along y and one along z, which makes
    // the twelve edges without repeats. With half (1, 2, 3), a = -1 and b = 1, the x edge runs
    // from (-1, -2, 3) to (1, -2, 3) around the centre.
    for (const float a : {-1.0f, 1.0f})
        for (const float b : {-1.0f, 1.0f})
            for (const auto& [from, to] : {std::pair(Vector3{-1, a, b}, Vector3{1, a, b}),
                                           {Vector3{a, -1, b}, Vector3{a, 1, b}},
                                           {Vector3{a, b, -1}, Vector3{a, b, 1}}})
                lines.emplace_back(box.center + half * from, box.center + half * to);
    return lines;
}

Lines Capsule(const Vector3& from, const Vector3& to, float radius) {
    Lines lines = Cylinder(from, to, radius);
    const Quaternion turn = Upright(to - from);
    for (const Vector3& side : {Vector3::Right(), Vector3::Forward()}) {
        // Half circles over the ends, in the planes through the axis.
        const Quaternion standing = turn * Quaternion::LookRotation(Vector3::Up(), side);
        // In this turn angle 0 points along the axis. From -90 to 90 the arc passes over the end
        // at `to`; from 90 to 270 it passes through 180, beyond `from`. The whole capsule is thus
        // longer than the distance by two radii.
        AddArc(lines, to, standing, radius, -90, 180);
        AddArc(lines, from, standing, radius, 90, 180);
    }
    return lines;
}

Lines Circle(const Vector3& center, const Vector3& up, float radius) {
    Lines lines;
    AddArc(lines, center, Upright(up), radius, 0, 360);
    return lines;
}

Lines Cone(const Vector3& tip, const Vector3& axis, float angle) {
    // Half the opening angle spans the radius: an axis of length 2 and an angle of 90 give 2 *
    // tan(45) = 2. The limit of 179 keeps the half angle under 90, where the tangent has no bound.
    const float radius = Length(axis) * std::tan(std::clamp(angle, 0.0f, 179.0f) / 2 * Engine::RadiansPerDegree);
    Lines lines = Circle(tip + axis, axis, radius);
    const Quaternion turn = Upright(axis);
    for (const Vector3& side : {Vector3::Right(), -Vector3::Right(), Vector3::Forward(), -Vector3::Forward()})
        lines.emplace_back(tip, tip + axis + turn * side * radius);
    return lines;
}

Lines Cylinder(const Vector3& from, const Vector3& to, float radius) {
    Lines lines;
    const Quaternion turn = Upright(to - from);
    AddArc(lines, from, turn, radius, 0, 360);
    AddArc(lines, to, turn, radius, 0, 360);
    AddSides(lines, from, to, turn, radius);
    return lines;
}

// The size is the full length of each stroke, so size 1 reaches 0.5 to either side.
Lines Point(const Vector3& center, float size) {
    Lines lines;
    for (const Vector3& axis : {Vector3::Right(), Vector3::Up(), Vector3::Forward()})
        lines.emplace_back(center - axis * (size / 2), center + axis * (size / 2));
    return lines;
}

// Three full circles, each square to one axis of the world.
Lines Sphere(const Vector3& center, float radius) {
    Lines lines;
    for (const Vector3& axis : {Vector3::Right(), Vector3::Up(), Vector3::Forward()})
        AddArc(lines, center, Upright(axis), radius, 0, 360);
    return lines;
}

Lines Sector(const Vector3& center, float startAngle, float angle, float radius, const Vector3& up) {
    Lines lines;
    AddArc(lines, center, Upright(up), radius, startAngle, angle);
    // Copies the arc's two ends before the spokes are added, because back() would then be a spoke.
    // AddArc always adds segments, so the list is not empty here.
    const Vector3 first = lines.front().first, last = lines.back().second;
    lines.emplace_back(center, first);
    lines.emplace_back(center, last);
    return lines;
}

}  // namespace DebugLines

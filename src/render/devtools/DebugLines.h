#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"

namespace Engine {
class Mesh;
class Transform;
}  // namespace Engine

/// Thin lines for developers, as wide on the screen at any distance.
namespace DebugLines {

/// From one place to another each.
using Lines = std::vector<std::pair<Engine::Vector3, Engine::Vector3>>;

std::shared_ptr<Engine::Mesh> MakeMesh(const Lines& lines);
/// In this frame. What lies before them hides them.
void Draw(std::shared_ptr<const Engine::Mesh> lines, const Engine::Matrix& placement, const Engine::Color& color);

/// From the object's own space, whose units are so long, into the world.
Engine::Matrix PlacementOf(const Engine::Transform& target, float size = 1);

// Wire shapes. Angles are degrees.
Lines Arrow(const Engine::Vector3& from, const Engine::Vector3& way);
Lines Box(const Engine::Bounds& box);
/// Its round ends lie around the two places.
Lines Capsule(const Engine::Vector3& from, const Engine::Vector3& to, float radius);
Lines Circle(const Engine::Vector3& center, const Engine::Vector3& up, float radius);
/// The angle is that of its whole opening; the axis is as long as the cone.
Lines Cone(const Engine::Vector3& tip, const Engine::Vector3& axis, float angle);
Lines Cylinder(const Engine::Vector3& from, const Engine::Vector3& to, float radius);
/// A cross along the axes.
Lines Point(const Engine::Vector3& center, float size);
Lines Sphere(const Engine::Vector3& center, float radius);
/// A piece of a disc, from one angle on by another.
Lines Sector(const Engine::Vector3& center, float startAngle, float angle, float radius, const Engine::Vector3& up);

}  // namespace DebugLines

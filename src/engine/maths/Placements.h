#pragma once

#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/maths/Quaternion.h"

/// Matrices that scale, turn and move, and do not project.
namespace Engine {

/// Scales first, then turns, then moves.
inline Matrix PlacementOf(const Vector3& position, const Quaternion& rotation = {},
                          const Vector3& scale = Vector3::One()) {
    return Matrix::FromAxes(rotation * Vector3{scale.x, 0, 0}, rotation * Vector3{0, scale.y, 0},
                            rotation * Vector3{0, 0, scale.z}, position);
}

/// Whether it turns triangles inside out.
inline bool Mirrors(const Matrix& placement) {
    return Dot(Cross(placement.Direction(Vector3::Right()), placement.Direction(Vector3::Up())),
               placement.Direction(Vector3::Forward())) < 0;
}

/// The upright box around the placed one.
inline Bounds BoundsAround(const Bounds& bounds, const Matrix& placement) {
    const auto reach = [&size = bounds.size](const Vector4& row) {
        return std::abs(row.x) * size.x + std::abs(row.y) * size.y + std::abs(row.z) * size.z;
    };
    return {placement.Point(bounds.center),
            {reach(placement.rows[0]), reach(placement.rows[1]), reach(placement.rows[2])}};
}

}  // namespace Engine

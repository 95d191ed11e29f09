#pragma once

#include <array>

#include "engine/maths/Vector.h"

namespace Engine {

/// Four rows of four numbers; multiplies columns: `matrix * vector`.
struct Matrix {
    std::array<Vector4, 4> rows{Vector4{1, 0, 0, 0}, Vector4{0, 1, 0, 0}, Vector4{0, 0, 1, 0}, Vector4{0, 0, 0, 1}};

    static constexpr Matrix Identity() { return {}; }
    /// Takes the unit vectors to these, and zero to `position`.
    static Matrix FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward, const Vector3& position);

    /// All zero when the matrix has no inverse.
    Matrix Inverse() const;

    /// The point after the division by w, as projections need it.
    Vector3 Point(const Vector3& point) const;
    /// Leaves the position out.
    Vector3 Direction(const Vector3& direction) const;

    friend constexpr bool operator==(const Matrix&, const Matrix&) = default;
};

Vector4 operator*(const Matrix& matrix, const Vector4& v);
/// First b, then a.
Matrix operator*(const Matrix& a, const Matrix& b);

}  // namespace Engine

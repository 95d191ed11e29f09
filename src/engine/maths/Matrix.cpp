/*
 * Builds, inverts, multiplies and applies matrices that are stored by rows and multiply column
 * vectors. Axes and position therefore stand in the columns. Point passes w = 1, so the fourth
 * column moves it, and Direction passes w = 0, so that column drops out. Both go through the
 * product with a Vector4.
 */
#include "engine/maths/Matrix.h"

#include <utility>

namespace Engine {

namespace {

constexpr float Dot(const Vector4& a, const Vector4& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

}  // namespace

// The axes may have any length: PlacementOf passes scaled ones, and the matrix then scales too.
Matrix Matrix::FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward, const Vector3& position) {
    return {{Vector4{right.x, up.x, forward.x, position.x}, Vector4{right.y, up.y, forward.y, position.y},
             Vector4{right.z, up.z, forward.z, position.z}, Vector4{0, 0, 0, 1}}};
}

Matrix Matrix::Inverse() const {
    // Gauss and Jordan on the matrix with the identity beside it, in double precision: projections span many
    // magnitudes.
    double m[4][8];
    for (std::size_t i = 0; i < 4; ++i) {
        const Vector4& row = rows[i];
        const double values[8] = {
            row.x, row.y, row.z, row.w, i == 0 ? 1.0 : 0, i == 1 ? 1.0 : 0, i == 2 ? 1.0 : 0, i == 3 ? 1.0 : 0};
        std::copy(values, values + 8, m[i]);
    }
    for (std::size_t column = 0; column < 4; ++column) {
        // The largest candidate in the column becomes the divisor. This keeps rounding errors
        // small and copes with a zero on the diagonal.
        std::size_t pivot = column;
        for (std::size_t row = column + 1; row < 4; ++row)
            if (std::abs(m[row][column]) > std::abs(m[pivot][column])) pivot = row;
        // If even the largest is zero, the columns depend on each other and there is no inverse.
        // The test is exact, so a nearly singular matrix still gets one, with very large numbers.
        if (m[pivot][column] == 0) return {{Vector4{}, Vector4{}, Vector4{}, Vector4{}}};
        std::swap(m[pivot], m[column]);
        // Copied, because the loop turns this very element into 1 before it reaches the others.
        // `factor` below is copied for the same reason.
        const double divisor = m[column][column];
        for (double& value : m[column]) value /= divisor;
        for (std::size_t row = 0; row < 4; ++row) {
            const double factor = m[row][column];
            if (row == column || factor == 0) continue;
            for (std::size_t i = 0; i < 8; ++i) m[row][i] -= factor * m[column][i];
        }
    }
    // The left half is now the identity and the right half holds the inverse.
    Matrix inverse;
    for (std::size_t i = 0; i < 4; ++i)
        inverse.rows[i] = {float(m[i][4]), float(m[i][5]), float(m[i][6]), float(m[i][7])};
    return inverse;
}

Vector3 Matrix::Point(const Vector3& point) const {
    const Vector4 v = *this * Vector4{point.x, point.y, point.z, 1};
    // With w = 0 the point lies at infinity; it becomes zero instead of being divided by zero.
    return v.w == 0 ? Vector3() : Vector3(v.x, v.y, v.z) / v.w;
}

Vector3 Matrix::Direction(const Vector3& direction) const {
    const Vector4 v = *this * Vector4{direction.x, direction.y, direction.z, 0};
    return {v.x, v.y, v.z};
}

Vector4 operator*(const Matrix& matrix, const Vector4& v) {
    return {Dot(matrix.rows[0], v), Dot(matrix.rows[1], v), Dot(matrix.rows[2], v), Dot(matrix.rows[3], v)};
}

Matrix operator*(const Matrix& a, const Matrix& b) {
    Matrix product;
    for (std::size_t i = 0; i < 4; ++i) {
        const Vector4& row = a.rows[i];
        // `part` picks the column of `b` by its member: &Vector4::x gives the first.
        const auto column = [&](float Vector4::*part) {
            return row.x * b.rows[0].*part + row.y * b.rows[1].*part + row.z * b.rows[2].*part +
                   row.w * b.rows[3].*part;
        };
        product.rows[i] = {column(&Vector4::x), column(&Vector4::y), column(&Vector4::z), column(&Vector4::w)};
    }
    return product;
}

}  // namespace Engine

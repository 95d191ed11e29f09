#pragma once

#include "engine/maths/Vector.h"

namespace Engine {

/// A rotation in a left-handed space: x right, y up, z forward. Angles are degrees.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    /// Turns about z, then x, then y.
    static Quaternion Euler(const Vector3& degrees);
    static Quaternion AngleAxis(float degrees, const Vector3& axis);
    /// Turns +z to `forward` and +y as close to `up` as that allows.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up());
    /// The shortest turn from one direction to another.
    static Quaternion FromTo(const Vector3& from, const Vector3& to);

    /// The angles that Euler takes, each from 0 up to 360.
    Vector3 EulerAngles() const;
    Quaternion Inverse() const { return {-x, -y, -z, w}; }

    friend constexpr bool operator==(const Quaternion&, const Quaternion&) = default;
};

/// First b, then a.
Quaternion operator*(const Quaternion& a, const Quaternion& b);
Vector3 operator*(const Quaternion& rotation, const Vector3& v);

Quaternion Normalized(const Quaternion& q);
/// Along the shortest arc; t is held between 0 and 1.
Quaternion Slerp(const Quaternion& from, Quaternion to, float t);
/// The direction turns, the length changes evenly.
Vector3 Slerp(const Vector3& from, const Vector3& to, float t);
/// The angle between two rotations, in degrees.
float Angle(const Quaternion& a, const Quaternion& b);
/// `from` turned towards `to` by at most this many degrees.
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float mostDegrees);

}  // namespace Engine

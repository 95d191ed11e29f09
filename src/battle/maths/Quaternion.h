#pragma once

#include <string>
#include <string_view>

#include "battle/maths/Vector3.h"
#include "engine/maths/Quaternion.h"

namespace BattleField::Utility {

/// An orientation in a battle; angles are degrees. It holds floats and computes in double. Whatever is stored is
/// rounded to four decimals (0 becomes -0), except by the constructor from a vector, which AngleAxis, Inverse, the
/// static Normalize and the interpolations use.
class Quaternion {
public:
    static constexpr float radToDeg = 57.2957764f;
    static constexpr float degToRad = 0.0174532924f;
    static constexpr float kEpsilon = 1e-6f;

    /// All zero, which is no rotation at all: see identity.
    constexpr Quaternion() = default;
    Quaternion(double x, double y, double z, double w);
    constexpr Quaternion(const Vector3& v, float w) : _x(v.x()), _y(v.y()), _z(v.z()), _w(w) {}
    explicit Quaternion(const Engine::Quaternion& q) : Quaternion(q.x, q.y, q.z, q.w) {}
    constexpr explicit operator Engine::Quaternion() const { return {_x, _y, _z, _w}; }

    static constexpr Quaternion identity() {
        Quaternion q;
        q._x = q._y = q._z = -0.0f;
        q._w = 1;
        return q;
    }

    constexpr float x() const { return _x; }
    constexpr float y() const { return _y; }
    constexpr float z() const { return _z; }
    constexpr float w() const { return _w; }
    constexpr Vector3 xyz() const { return {_x, _y, _z}; }
    void SetX(float x) { SetAt(0, x); }
    void SetY(float y) { SetAt(1, y); }
    void SetZ(float z) { SetAt(2, z); }
    void SetW(float w) { SetAt(3, w); }
    void SetXyz(const Vector3& v);
    void Set(float new_x, float new_y, float new_z, float new_w) { *this = {new_x, new_y, new_z, new_w}; }
    /// These two throw std::out_of_range for an index outside 0 to 3.
    float operator[](int index) const;
    void SetAt(int index, float value);

    float Length() const;
    float LengthSquared() const { return Dot(*this, *this); }
    static float Dot(const Quaternion& a, const Quaternion& b) { return float(WideDot(a, b)); }
    static float Angle(const Quaternion& a, const Quaternion& b);
    /// Whether they nearly agree; q and -q do not. With a NaN neither of these holds.
    bool operator==(const Quaternion& other) const { return Dot(*this, other) > 1 - kEpsilon; }
    bool operator!=(const Quaternion& other) const { return Dot(*this, other) <= 1 - kEpsilon; }

    /// First `rhs`, then this.
    Quaternion operator*(const Quaternion& rhs) const;
    Vector3 operator*(const Vector3& point) const;
    static Quaternion Inverse(const Quaternion& rotation);
    static Quaternion Normalize(const Quaternion& q);
    static void Normalize(const Quaternion& q, Quaternion& result) { result = Normalize(q); }
    void Normalize();

    static Quaternion AngleAxis(float angle, Vector3 axis);
    void ToAngleAxis(float& angle, Vector3& axis) const;
    static Quaternion Euler(const Vector3& angles);
    static Quaternion Euler(double x, double y, double z) { return Euler({float(x), float(y), float(z)}); }
    /// Each from 0 to 360, except that what is a hair below 360 comes out a hair below 0.
    Vector3 eulerAngles() const;
    void SetEulerAngles(const Vector3& angles) { *this = Euler(angles); }
    static float NormalizeAngle(float angle);
    static Vector3 NormalizeAngles(const Vector3& angles);

    static Quaternion LookRotation(const Vector3& forward, const Vector3& upwards = Vector3::up());
    void SetLookRotation(const Vector3& view, const Vector3& up = Vector3::up()) { *this = LookRotation(view, up); }
    /// Ends at the look rotation of `toDirection`; it is not the turn that leads from one to the other.
    static Quaternion FromToRotation(const Vector3& fromDirection, const Vector3& toDirection);
    void SetFromToRotation(const Vector3& fromDirection, const Vector3& toDirection) {
        *this = FromToRotation(fromDirection, toDirection);
    }
    static Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegreesDelta);
    static Quaternion SlerpUnclamped(const Quaternion& a, Quaternion b, float t);
    static Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);
    // Both are spherical, and both clamp t.
    static Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t) { return Slerp(a, b, t); }
    static Quaternion LerpUnclamped(const Quaternion& a, const Quaternion& b, float t) { return Slerp(a, b, t); }

    /// Component by component; a NaN equals a NaN.
    bool Equals(const Quaternion& other) const;
    int GetHashCode() const;
    std::string ToString(std::string_view format = "F1") const;

private:
    static double WideDot(const Quaternion& a, const Quaternion& b) {
        return double(a._x) * b._x + double(a._y) * b._y + double(a._z) * b._z + double(a._w) * b._w;
    }
    static float Quaternion::*Component(int index);
    Vector3 EulerRadians() const;

    float _x = 0, _y = 0, _z = 0, _w = 0;
};

}  // namespace BattleField::Utility

namespace GameLogic {
using BattleField::Utility::Quaternion;
}

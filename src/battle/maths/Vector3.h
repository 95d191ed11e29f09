#pragma once

#include <cmath>
#include <concepts>
#include <string>
#include <string_view>

#include "battle/maths/Fixed.h"
#include "engine/maths/Vector.h"

namespace BattleField::Utility {

/// A place or direction in a battle, whose sea is the x-z plane. It is held in fixed point and read as floats. Which
/// number type each step computes in is part of every battle's result.
class Vector3 {
public:
    /// A vector no longer than this has no direction.
    static constexpr float kEpsilon = 1e-5f;

    constexpr Vector3() = default;
    /// From floats, doubles, ints or fixed-point numbers.
    template <class X, class Y, class Z>
    requires std::constructible_from<Fixed, X> && std::constructible_from<Fixed, Y> && std::constructible_from<Fixed, Z>
    constexpr Vector3(X x, Y y, Z z) : _x(x), _y(y), _z(z) {}
    constexpr Vector3(float x, float y) : _x(x), _y(y) {}
    constexpr explicit Vector3(const Engine::Vector3& v) : Vector3(v.x, v.y, v.z) {}
    constexpr explicit operator Engine::Vector3() const { return {x(), y(), z()}; }

    static constexpr Vector3 zero() { return {}; }
    static constexpr Vector3 one() { return {1, 1, 1}; }
    static constexpr Vector3 up() { return {0, 1, 0}; }
    static constexpr Vector3 down() { return {0, -1, 0}; }
    static constexpr Vector3 left() { return {-1, 0, 0}; }
    static constexpr Vector3 right() { return {1, 0, 0}; }
    static constexpr Vector3 forward() { return {0, 0, 1}; }
    static constexpr Vector3 fwd() { return forward(); }
    static constexpr Vector3 back() { return {0, 0, -1}; }

    constexpr float x() const { return _x.ToFloat(); }
    constexpr float y() const { return _y.ToFloat(); }
    constexpr float z() const { return _z.ToFloat(); }
    constexpr void SetX(float x) { _x = Fixed(x); }
    constexpr void SetY(float y) { _y = Fixed(y); }
    constexpr void SetZ(float z) { _z = Fixed(z); }
    constexpr void Set(float new_x, float new_y, float new_z) { *this = {new_x, new_y, new_z}; }
    /// These two throw std::out_of_range for an index other than 0, 1 and 2.
    float operator[](int index) const;
    void SetAt(int index, float value);
    /// The same place on the surface of the sea.
    constexpr Vector3 Flattened() const { return {_x, Fixed(), _z}; }
    constexpr Fixed FixedX() const { return _x; }
    constexpr Fixed FixedY() const { return _y; }
    constexpr Fixed FixedZ() const { return _z; }

    float magnitude() const { return float(std::sqrt(FixedDot(*this, *this).ToDouble())); }
    constexpr float sqrMagnitude() const { return FixedDot(*this, *this).ToFloat(); }
    /// Zero for a vector without a direction.
    Vector3 normalized() const;
    void Normalize() { *this = normalized(); }
    static Vector3 Normalize(const Vector3& value) { return value.normalized(); }
    static float Magnitude(const Vector3& a) { return a.magnitude(); }
    /// Unlike sqrMagnitude it rounds twice, to double first.
    static constexpr float SqrMagnitude(const Vector3& a) { return float(FixedDot(a, a).ToDouble()); }

    friend constexpr Vector3 operator+(const Vector3& a, const Vector3& b) {
        return ThroughDouble(a._x + b._x, a._y + b._y, a._z + b._z);
    }
    friend constexpr Vector3 operator-(const Vector3& a, const Vector3& b) {
        return ThroughDouble(a._x - b._x, a._y - b._y, a._z - b._z);
    }
    friend constexpr Vector3 operator-(const Vector3& a) { return ThroughDouble(-a._x, -a._y, -a._z); }
    friend constexpr Vector3 operator*(const Vector3& a, float d) {
        const Fixed factor(d);
        return ThroughDouble(a._x * factor, a._y * factor, a._z * factor);
    }
    friend constexpr Vector3 operator*(float d, const Vector3& a) { return a * d; }
    /// A divisor that is 0 in fixed point is logged and gives the zero vector.
    Vector3 operator/(float d) const;
    constexpr Vector3& operator+=(const Vector3& other) { return *this = *this + other; }
    constexpr Vector3& operator-=(const Vector3& other) { return *this = *this - other; }
    constexpr Vector3& operator*=(float d) { return *this = *this * d; }
    /// Whether they are next to each other. Keys of maps need Equals.
    friend constexpr bool operator==(const Vector3& a, const Vector3& b) {
        return SqrMagnitude(a - b) < 9.99999944e-11f;
    }

    static constexpr float Dot(const Vector3& lhs, const Vector3& rhs) { return FixedDot(lhs, rhs).ToFloat(); }
    static constexpr Vector3 Cross(const Vector3& lhs, const Vector3& rhs) {
        return {lhs._y * rhs._z - lhs._z * rhs._y, lhs._z * rhs._x - lhs._x * rhs._z,
                lhs._x * rhs._y - lhs._y * rhs._x};
    }
    static constexpr Vector3 Scale(const Vector3& a, const Vector3& b) {
        return {a._x * b._x, a._y * b._y, a._z * b._z};
    }
    constexpr void Scale(const Vector3& scale) { *this = Scale(*this, scale); }
    static float Distance(const Vector3& a, const Vector3& b) {
        return Vector3(a._x - b._x, a._y - b._y, a._z - b._z).magnitude();
    }
    static constexpr float HorizontalDistanceSqr(const Vector3& a, const Vector3& b) {
        const Fixed dx = a._x - b._x, dz = a._z - b._z;
        return (dx * dx + dz * dz).ToFloat();
    }
    /// In degrees; 90 when one of them has no direction.
    static float Angle(const Vector3& from, const Vector3& to);
    /// In radians.
    static float AngleBetween(const Vector3& from, const Vector3& to);
    static Vector3 Min(const Vector3& lhs, const Vector3& rhs);
    static Vector3 Max(const Vector3& lhs, const Vector3& rhs);
    static Vector3 Reflect(const Vector3& inDirection, const Vector3& inNormal);
    static Vector3 ClampMagnitude(const Vector3& vector, float maxLength);

    static Vector3 Lerp(const Vector3& a, const Vector3& b, float t);
    static Vector3 LerpUnclamped(const Vector3& a, const Vector3& b, float t);
    static Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maxDistanceDelta);
    /// One step of a critically damped spring, which never overshoots.
    static Vector3 SmoothDamp(const Vector3& current, const Vector3& target, Vector3& currentVelocity, float smoothTime,
                              float maxSpeed, float deltaTime);

    /// Bit for bit.
    constexpr bool Equals(const Vector3& other) const { return _x == other._x && _y == other._y && _z == other._z; }
    constexpr int GetHashCode() const { return _x.GetHashCode() ^ (_y.GetHashCode() << 2) ^ (_z.GetHashCode() >> 2); }
    std::string ToString(std::string_view format = "F8") const;

private:
    static constexpr Vector3 ThroughDouble(Fixed x, Fixed y, Fixed z) {
        return {x.ThroughDouble(), y.ThroughDouble(), z.ThroughDouble()};
    }
    static constexpr Fixed FixedDot(const Vector3& a, const Vector3& b) {
        return a._x * b._x + a._y * b._y + a._z * b._z;
    }
    static Fixed Vector3::*Component(int index);

    Fixed _x, _y, _z;
};

}  // namespace BattleField::Utility

namespace GameLogic {
using BattleField::Utility::Vector3;
}

/*
 * Describes a point or direction in a plane by two public floats. The small operators are here and
 * mostly work in float, while lengths and dot products go through double. Conversions to and from
 * the engine's vector and Vector3 are explicit, so that a change of number format shows in the
 * calling code.
 */
#pragma once

#include <string>
#include <string_view>

#include "battle/maths/Vector3.h"

namespace BattleField::Utility {

/// Two floats. Sums of products are taken in double and rounded once; otherwise it works like Vector3.
struct Vector2 {
    // The length up to which normalized() sees no direction. operator== doesn't read it but
    // compares with about its square: points 0.000005 apart are equal, points 0.00002 apart are
    // not.
    static constexpr float kEpsilon = 1e-5f;

    // Stored just as given: unlike Quaternion's setters, neither SetAt nor a direct write rounds
    // to four decimals.
    float x = 0, y = 0;

    constexpr Vector2() = default;
    // Taking doubles lets a caller such as LerpUnclamped finish a sum in double and round it only
    // here.
    constexpr Vector2(double x_, double y_) : x(float(x_)), y(float(y_)) {}
    /// Drops z.
    constexpr explicit Vector2(const Vector3& v) : x(v.x()), y(v.y()) {}
    /// By way of fixed point, so that tiny components lose bits.
    constexpr explicit Vector2(Engine::Vector2 v) : Vector2(Vector3(v.x, v.y)) {}
    // z becomes 0, and the floats turn into fixed point on the way.
    constexpr explicit operator Vector3() const { return {x, y}; }
    constexpr explicit operator Engine::Vector2() const { return {x, y}; }

    static constexpr Vector2 zero() { return {}; }
    static constexpr Vector2 one() { return {1, 1}; }
    static constexpr Vector2 up() { return {0, 1}; }
    static constexpr Vector2 down() { return {0, -1}; }
    static constexpr Vector2 left() { return {-1, 0}; }
    static constexpr Vector2 right() { return {1, 0}; }

    constexpr void Set(float newX, float newY) { *this = {newX, newY}; }
    /// These two throw std::out_of_range for an index other than 0 and 1.
    float operator[](int index) const;
    void SetAt(int index, float value);

    // Squares in double do not overflow where those of floats would: for (1e30, 0) the square is
    // 1e60, beyond a float, yet the length comes out as 1e30.
    float magnitude() const { return float(std::sqrt(double(x) * x + double(y) * y)); }
    constexpr float sqrMagnitude() const { return Dot(*this, *this); }
    static constexpr float SqrMagnitude(Vector2 a) { return a.sqrMagnitude(); }
    Vector2 normalized() const;
    void Normalize() { *this = normalized(); }

    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float d) { return {a.x * d, a.y * d}; }
    friend constexpr Vector2 operator*(float d, Vector2 a) { return a * d; }
    // There is no test for 0 here: the parts become infinite or NaN, where Vector3 logs the
    // failure and gives the zero vector.
    friend constexpr Vector2 operator/(Vector2 a, float d) { return {a.x / d, a.y / d}; }
    /// Whether they are next to each other.
    friend constexpr bool operator==(Vector2 a, Vector2 b) { return (a - b).sqrMagnitude() < 9.99999944e-11f; }

    static constexpr Vector2 Scale(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    constexpr void Scale(Vector2 scale) { *this = Scale(*this, scale); }
    static constexpr float Dot(Vector2 lhs, Vector2 rhs) {
        return float(double(lhs.x) * rhs.x + double(lhs.y) * rhs.y);
    }
    // The difference is rounded to float first, and only the length is then taken in double.
    static float Distance(Vector2 a, Vector2 b) { return (a - b).magnitude(); }
    static float Angle(Vector2 from, Vector2 to);
    static Vector2 Min(Vector2 lhs, Vector2 rhs);
    static Vector2 Max(Vector2 lhs, Vector2 rhs);
    static Vector2 Reflect(Vector2 inDirection, Vector2 inNormal);
    static Vector2 ClampMagnitude(Vector2 vector, float maxLength);
    static Vector2 Lerp(Vector2 a, Vector2 b, float t);
    static Vector2 LerpUnclamped(Vector2 a, Vector2 b, float t);
    static Vector2 MoveTowards(Vector2 current, Vector2 target, float maxDistanceDelta);
    static Vector2 SmoothDamp(Vector2 current, Vector2 target, Vector2& currentVelocity, float smoothTime,
                              float maxSpeed, float deltaTime);

    /// A NaN equals a NaN.
    bool Equals(Vector2 other) const;
    // Belongs with Equals and not with ==, which accepts neighbours: two vectors that are equal by
    // == may still have different hashes.
    int GetHashCode() const;
    std::string ToString(std::string_view format = "F1") const;
};

}  // namespace BattleField::Utility

namespace GameLogic {
using BattleField::Utility::Vector2;
}

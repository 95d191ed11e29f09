/*
 * Supplies small vector types and the arithmetic, products and lengths that work on them. They are
 * plain values: the binary operators return new vectors, and the compound assignments are built
 * from those operators, so a change to one carries over to the other. Length and Distance rest on
 * Dot, so they need a type with a matching Dot overload; Vector4 has none and serves as storage
 * with a comparison.
 */
#pragma once

#include <cmath>

namespace Engine {

struct Vector2 {
    float x = 0, y = 0;

    // Compares exactly, with no tolerance, so two results that differ by rounding are unequal.
    friend constexpr bool operator==(Vector2, Vector2) = default;
    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float factor) { return {a.x * factor, a.y * factor}; }
    friend constexpr Vector2 operator*(float factor, Vector2 a) { return a * factor; }
    friend constexpr Vector2 operator/(Vector2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
    /// Component by component.
    friend constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
    constexpr Vector2& operator*=(float factor) { return *this = *this * factor; }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    // z may be left out: {1, 2} becomes (1, 2, 0).
    constexpr Vector3(float x_, float y_, float z_ = 0) : x(x_), y(y_), z(z_) {}
    // Widening happens implicitly and gives z = 0. The way back loses z, so it has to be written
    // as a cast.
    constexpr Vector3(Vector2 flat) : x(flat.x), y(flat.y) {}
    explicit constexpr operator Vector2() const { return {x, y}; }

    static constexpr Vector3 One() { return {1, 1, 1}; }
    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }

    friend constexpr bool operator==(const Vector3&, const Vector3&) = default;
    friend constexpr Vector3 operator+(const Vector3& a, const Vector3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(const Vector3& a, const Vector3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator-(const Vector3& a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vector3 operator*(const Vector3& a, float factor) {
        return {a.x * factor, a.y * factor, a.z * factor};
    }
    friend constexpr Vector3 operator*(float factor, const Vector3& a) { return a * factor; }
    friend constexpr Vector3 operator/(const Vector3& a, float divisor) {
        return {a.x / divisor, a.y / divisor, a.z / divisor};
    }
    /// Component by component.
    friend constexpr Vector3 operator*(const Vector3& a, const Vector3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    constexpr Vector3& operator+=(const Vector3& other) { return *this = *this + other; }
    constexpr Vector3& operator-=(const Vector3& other) { return *this = *this - other; }
    constexpr Vector3& operator*=(float factor) { return *this = *this * factor; }
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    friend constexpr bool operator==(const Vector4&, const Vector4&) = default;
};

constexpr float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Dot(const Vector3& a, const Vector3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
// The order of the arguments matters: Cross(Right, Up) is (0, 0, 1), which is Forward, and
// swapping them gives the negative.
constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

template <class Vector>
float Length(const Vector& v) {
    return std::sqrt(Dot(v, v));
}
template <class Vector>
float Distance(const Vector& a, const Vector& b) {
    return Length(a - b);
}
/// The vector with length 1; a vector too short to have a direction gives the zero vector.
template <class Vector>
Vector Normalized(const Vector& v) {
    const float length = Length(v);
    // A length that is NaN fails this comparison as well and ends in the zero vector.
    return length > 1e-5f ? v / length : Vector{};
}
/// From a (t = 0) to b (t = 1); t is not limited.
template <class Value>
constexpr Value Mix(const Value& a, const Value& b, float t) {
    // Mix(2.0f, 10.0f, 0.25f) is 2 + 8 * 0.25 = 4, and a t of 1.5 runs on past b to 14. Value
    // needs +, - and a product with a float.
    return a + (b - a) * t;
}

constexpr float Pi = 3.14159265358979f;
constexpr float RadiansPerDegree = Pi / 180;

}  // namespace Engine

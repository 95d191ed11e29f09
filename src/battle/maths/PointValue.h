/*
 * Carries three floats between the navigation library and the battle's vectors, converting
 * implicitly both ways for the battle's Vector3 but only on request from the engine's.
 */
#pragma once

#include <cmath>

#include "battle/maths/Vector3.h"

/// A point as the navigation library takes and gives it.
struct PointValue {
    float x = 0, y = 0, z = 0;

    constexpr PointValue() = default;
    constexpr PointValue(float x_, float y_, float z_) : x(x_), y(y_), z(z_) {}
    constexpr PointValue(const BattleField::Utility::Vector3& v) : x(v.x()), y(v.y()), z(v.z()) {}
    constexpr explicit PointValue(const Engine::Vector3& v) : x(v.x), y(v.y), z(v.z) {}
    /// From three floats in a row.
    static constexpr PointValue At(const float* xyz) { return {xyz[0], xyz[1], xyz[2]}; }

    // One NaN or infinite coordinate is enough to fail.
    bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z); }
    constexpr BattleField::Utility::Vector3 Vector() const { return {x, y, z}; }
    constexpr void SetVector(const BattleField::Utility::Vector3& v) { *this = v; }
    constexpr operator BattleField::Utility::Vector3() const { return Vector(); }
};
// Without padding, points in an array lie as consecutive xyz floats; another field would stop the
// build here.
static_assert(sizeof(PointValue) == 3 * sizeof(float));

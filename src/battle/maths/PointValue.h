#pragma once

#include "battle/maths/Vector3.h"

/// A point as the navigation library takes and gives it.
struct PointValue {
    float x = 0, y = 0, z = 0;

    constexpr PointValue() = default;
    constexpr PointValue(float x_, float y_, float z_) : x(x_), y(y_), z(z_) {}
    constexpr PointValue(const BattleField::Utility::Vector3& v) : x(v.x()), y(v.y()), z(v.z()) {}
    constexpr explicit PointValue(const Engine::Vector3& v) : x(v.x), y(v.y), z(v.z) {}

    constexpr BattleField::Utility::Vector3 Vector() const { return {x, y, z}; }
    constexpr void SetVector(const BattleField::Utility::Vector3& v) { *this = v; }
    constexpr operator BattleField::Utility::Vector3() const { return Vector(); }
};
static_assert(sizeof(PointValue) == 3 * sizeof(float));

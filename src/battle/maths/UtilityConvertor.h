/*
 * Rounds vectors and quaternions to four decimals, and turns their components into integers that
 * show the exact bits of each float.
 */
#pragma once

#include <array>

#include "battle/maths/Mathf.h"
#include "battle/maths/Quaternion.h"
#include "battle/maths/Vector2.h"
#include "core/collections/Reinterpreter.h"

namespace BattleField::Utility::UtilityConvertor {

/// Each component to four decimals.
inline Vector3 Approximate(const Vector3& value) {
    return {Mathf::Approximate(value.x()), Mathf::Approximate(value.y()), Mathf::Approximate(value.z())};
}
inline Quaternion Approximate(const Quaternion& value) {
    // The constructor rounds as well, so the result has the same four decimals however it is
    // stored.
    return {Mathf::Approximate(value.x()), Mathf::Approximate(value.y()), Mathf::Approximate(value.z()),
            Mathf::Approximate(value.w())};
}

/// The bits of the components as floats.
constexpr std::array<int, 2> IntRepresent(Vector2 value) {
    return {Reinterpreter::Cast(value.x), Reinterpreter::Cast(value.y)};
}
constexpr std::array<int, 3> IntRepresent(const Vector3& value) {
    return {Reinterpreter::Cast(value.x()), Reinterpreter::Cast(value.y()), Reinterpreter::Cast(value.z())};
}
// Zeros of either sign come out different: 0 gives 0, but the negative zeros in identity() give
// -2147483648. A component of 1 gives 1065353216.
constexpr std::array<int, 4> IntRepresent(const Quaternion& value) {
    return {Reinterpreter::Cast(value.x()), Reinterpreter::Cast(value.y()), Reinterpreter::Cast(value.z()),
            Reinterpreter::Cast(value.w())};
}

}  // namespace BattleField::Utility::UtilityConvertor

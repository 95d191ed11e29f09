#pragma once

#include <cmath>
#include <limits>

#include "battle/maths/PortableMath.h"
#include "core/types/ToInteger.h"

/// The battle's functions of floats. Those that are not exact compute in double and round once.
namespace BattleField::Utility::Mathf {

inline constexpr int APPROXIMATE_PRECISION = 4;
inline constexpr float PI = 3.14159274f;
inline constexpr float Infinity = std::numeric_limits<float>::infinity();
inline constexpr float NegativeInfinity = -Infinity;
inline constexpr float Deg2Rad = 0.0174532924f;
inline constexpr float Rad2Deg = 57.2957802f;

/// To the nearest multiple of 1 / scale. 0 and tiny positive numbers give -0, tiny negative ones +0.
inline double RoundTiesTowardZero(double value, double scale) {
    return (value >= 0 ? std::ceil(value * scale - 0.5) : std::floor(value * scale + 0.5)) / scale;
}

/// Likewise to four decimals.
inline float Approximate(float f) {
    static_assert(APPROXIMATE_PRECISION == 4);
    return float(RoundTiesTowardZero(f, 1e4));
}

inline float Sin(float f) {
    return float(PortableMath::Sin(f));
}
inline float Cos(float f) {
    return float(PortableMath::Cos(f));
}
inline float Tan(float f) {
    return float(PortableMath::Tan(f));
}
inline float Atan(float f) {
    return float(PortableMath::Atan(f));
}
inline float Atan2(float y, float x) {
    return y == 0 && x == 0 ? 0 : float(PortableMath::Atan2(y, x));
}
inline float Pow(float f, float p) {
    return float(PortableMath::Pow(f, p));
}
inline float Log(float f) {
    return float(PortableMath::Log(f));
}
inline float Log10(float f) {
    return float(PortableMath::Log10(f));
}
inline float Sqrt(float f) {
    return std::sqrt(f);
}

inline float Abs(float f) {
    return std::fabs(f);
}
/// The smallest int stays itself.
constexpr int Abs(int value) {
    return value < 0 ? int(0u - unsigned(value)) : value;
}
constexpr float Min(float a, float b) {
    return a >= b ? b : a;
}
constexpr int Min(int a, int b) {
    return a < b ? a : b;
}
constexpr int Max(int a, int b) {
    return a > b ? a : b;
}

inline float Floor(float f) {
    return std::floor(f);
}
inline int CeilToInt(float f) {
    return Core::RoundUp(f);
}
inline int FloorToInt(float f) {
    return Core::RoundDown(f);
}

}  // namespace BattleField::Utility::Mathf

namespace GameLogic {
namespace Mathf = BattleField::Utility::Mathf;
namespace PortableMath = BattleField::Utility::PortableMath;
}  // namespace GameLogic

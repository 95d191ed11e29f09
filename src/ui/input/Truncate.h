#pragma once

#include <limits>

/// The whole part of what a slider shows; the nearest number for one that is beyond all ints.
constexpr int Truncate(float value) {
    constexpr float Beyond = 2147483648.0f;
    if (value >= Beyond) return std::numeric_limits<int>::max();
    return value < -Beyond ? std::numeric_limits<int>::min() : int(value);
}

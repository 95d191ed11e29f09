#pragma once

#include <cmath>
#include <concepts>
#include <limits>

/// From floating point to whole numbers, the same on every machine: what is out of range gives the nearest end of the
/// range and NaN gives 0, where a cast would be undefined.
///
///     Core::Truncate(2.9f) == 2        Core::RoundUp<std::int64_t>(1e30) == INT64_MAX
namespace Core {

/// Toward zero.
template <std::integral Whole = int, std::floating_point Real>
constexpr Whole Truncate(Real value) {
    using Limits = std::numeric_limits<Whole>;
    constexpr Real aboveMax = Real(Limits::max() / 2 + 1) * 2;  // a power of two, so exact
    if (value > Real(Limits::min()) && value < aboveMax) [[likely]]
        return Whole(value);
    return value > 0 ? Limits::max() : value < 0 ? Limits::min() : 0;
}

template <std::integral Whole = int, std::floating_point Real>
Whole RoundUp(Real value) {
    return Truncate<Whole>(std::ceil(value));
}

template <std::integral Whole = int, std::floating_point Real>
Whole RoundDown(Real value) {
    return Truncate<Whole>(std::floor(value));
}

/// To the nearest; 0.5 gives 0, 1.5 and 2.5 give 2.
template <std::integral Whole = int, std::floating_point Real>
Whole RoundHalfToEven(Real value) {
    return Truncate<Whole>(std::nearbyint(value));
}

}  // namespace Core

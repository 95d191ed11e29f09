/*
 * Holds a number as a 64-bit count of steps, so arithmetic between two Fixed values is integer
 * work. Sums and differences detect overflow directly, while products and quotients are formed in
 * 128 bits and narrowed by Saturated. Both ways end in End, which picks the nearer limit.
 */
#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <limits>
#include <stdexcept>
#include <string>

#include "core/types/ToInteger.h"

namespace BattleField::Utility {

/// A Q31.32 number: it counts in steps of 2^-32. Whatever leaves the range saturates. Conversions from floating point
/// and quotients are cut toward zero, products are rounded down.
class Fixed {
public:
    constexpr Fixed() = default;
    constexpr explicit Fixed(float value) : _raw(Core::Truncate<std::int64_t>(value * 0x1p32f)) {}
    constexpr explicit Fixed(double value) : _raw(Core::Truncate<std::int64_t>(value * 0x1p32)) {}
    // Cannot overflow: even the smallest int, -2^31, gives -2^63, which still fits.
    constexpr explicit Fixed(int value) : _raw(value * One) {}

    // Takes steps, not a value: FromRaw(1) is 2^-32.
    static constexpr Fixed FromRaw(std::int64_t raw) {
        Fixed number;
        number._raw = raw;
        return number;
    }
    static constexpr Fixed Pi() { return FromRaw(0x3'243F'6A88); }
    constexpr std::int64_t Raw() const { return _raw; }
    constexpr float ToFloat() const { return float(_raw) * 0x1p-32f; }
    constexpr double ToDouble() const { return double(_raw) * 0x1p-32; }
    /// To double and back, which changes only numbers of 2^21 and more.
    constexpr Fixed ThroughDouble() const {
        constexpr std::uint64_t exact = std::uint64_t(1) << 53;
        // Adding 2^53 as unsigned tests both bounds at once: it holds for raw values from -2^53 up
        // to just below 2^53, which a double represents exactly.
        if (std::uint64_t(_raw) + exact < 2 * exact) [[likely]]
            return *this;
        return Fixed(ToDouble());
    }

    // Folds the whole part into the fraction; otherwise all whole numbers would hash to 0. 1.0
    // gives 1.
    constexpr int GetHashCode() const { return int(_raw ^ (_raw >> 32)); }
    std::string ToString() const;

    friend constexpr auto operator<=>(Fixed, Fixed) = default;
    friend constexpr Fixed operator+(Fixed a, Fixed b) {
        std::int64_t sum = 0;
        // A sum overflows only when both signs agree, so the sign of b tells which end was passed.
        return __builtin_add_overflow(a._raw, b._raw, &sum) ? End(b._raw > 0) : FromRaw(sum);
    }
    friend constexpr Fixed operator-(Fixed a, Fixed b) {
        std::int64_t difference = 0;
        // Subtracting a negative b can only overflow upward, hence the reversed test.
        return __builtin_sub_overflow(a._raw, b._raw, &difference) ? End(b._raw < 0) : FromRaw(difference);
    }
    friend constexpr Fixed operator-(Fixed a) { return Fixed() - a; }
    // The shift rounds down: a raw -1 times 0.5 stays -1, whereas dividing it by 2 gives 0.
    friend constexpr Fixed operator*(Fixed a, Fixed b) { return Saturated(Wide(a._raw) * b._raw >> 32); }
    /// Throws std::domain_error when b is 0.
    friend constexpr Fixed operator/(Fixed a, Fixed b) {
        if (b._raw == 0) throw std::domain_error("A fixed-point number was divided by zero");
        // Scaling before the division keeps the 32 fraction bits: 1 / 3 gives raw 1431655765.
        return Saturated(Wide(a._raw) * One / b._raw);
    }

private:
    __extension__ using Wide = __int128;
    static constexpr std::int64_t One = std::int64_t(1) << 32;

    static constexpr Fixed End(bool upper) {
        using Limits = std::numeric_limits<std::int64_t>;
        return FromRaw(upper ? Limits::max() : Limits::min());
    }
    static constexpr Fixed Saturated(Wide raw) {
        // A value that survives the trip through 64 bits was in range.
        if (raw == std::int64_t(raw)) [[likely]]
            return FromRaw(std::int64_t(raw));
        return End(raw > 0);
    }

    std::int64_t _raw = 0;
};

// Of radians.
Fixed Sin(Fixed angle);
Fixed Cos(Fixed angle);

}  // namespace BattleField::Utility

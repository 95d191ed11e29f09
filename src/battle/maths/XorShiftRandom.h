#pragma once

#include <array>
#include <cstdint>

/// The seeded generator of battles: xorshift with 128 bits of state. Every draw is exactly one step, and servers draw
/// the same numbers. For one thread at a time.
class XorShiftRandom {
public:
    /// With a seed that differs from run to run.
    XorShiftRandom();
    explicit XorShiftRandom(int seed) { Reinitialise(seed); }

    void Reinitialise(int seed) {
        _x = std::uint32_t(seed) * 3575866506u;
        _y = Y;
        _z = Z;
        _w = W;
    }

    /// From 0 to the largest int.
    int NextInt() { return int(Step() & 0x7FFFFFFF); }
    /// From 0 to below the bound, or 0 for a bound of 0. A negative one throws std::out_of_range without a step.
    int Next(int upperBound);
    /// Likewise from the lower bound on.
    int Next(int lowerBound, int upperBound);
    /// From 0 to below 1.
    double NextDouble() { return NextInt() * REAL_UNIT_INT; }
    /// From 0 to 1, which rounding can reach.
    float NextFloat() { return float(NextDouble()); }
    float NextFloatNonZero() { return float((NextInt() | 1) * REAL_UNIT_INT); }

    /// For digests and tests: equal states draw equal numbers.
    std::array<std::uint32_t, 4> State() const { return {_x, _y, _z, _w}; }

private:
    static constexpr std::uint32_t Y = 842502087, Z = 3579807591, W = 273326509;
    static constexpr double REAL_UNIT_INT = 0x1p-31, REAL_UNIT_UINT = 0x1p-32;

    std::uint32_t Step() {
        const std::uint32_t t = _x ^ (_x << 11);
        _x = _y;
        _y = _z;
        _z = _w;
        return _w = (_w ^ (_w >> 19)) ^ (t ^ (t >> 8));
    }

    std::uint32_t _x, _y, _z, _w;
};

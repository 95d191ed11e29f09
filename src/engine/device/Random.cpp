/*
 * Produces pseudo-random numbers from a single 64-bit state, which starts from the clock, and
 * scales them to whole and fractional ranges.
 */
#include "engine/device/Random.h"

#include "engine/loop/Runtime.h"

namespace Engine {

Random::Random(Runtime& runtime) : _state(std::uint64_t(runtime.GetClock().Today().time_since_epoch().count())) {}

/// SplitMix64: any seed will do, and every 64-bit number comes once in a period.
std::uint64_t Random::Next() {
    std::uint64_t mixed = _state += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return mixed ^ mixed >> 31;
}

int Random::Between(int from, int end) {
    if (end <= from) return from;
    // In 64 bits, because the distance between two ints may not fit into an int.
    const auto range = std::uint64_t(std::int64_t(end) - from);
    // Scales 32 random bits by the range and keeps the upper half: for a range of 6, the bits
    // 0x80000000 give 3. The product fits into 64 bits and the result stays below the range.
    return int(from + std::int64_t((Next() >> 32) * range >> 32));
}

float Random::Between(float from, float to) {
    constexpr int Bits = 24;
    // A float holds 24 bits exactly. Dividing by 16777215, the largest such number, lets the part
    // reach 1 and so include `to`.
    const float part = float(Next() >> (64 - Bits)) / float((1 << Bits) - 1);
    return from + (to - from) * part;
}

}  // namespace Engine

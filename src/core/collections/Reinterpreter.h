#pragma once

#include <bit>
#include <cstdint>

/// The bits of a number as another type, to compare floating-point results exactly.
struct Reinterpreter {
    static constexpr float Cast(std::int32_t bits) { return std::bit_cast<float>(bits); }
    static constexpr std::int32_t Cast(float number) { return std::bit_cast<std::int32_t>(number); }
    static constexpr std::int64_t Cast(double number) { return std::bit_cast<std::int64_t>(number); }
};

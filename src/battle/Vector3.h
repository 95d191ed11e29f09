#pragma once

#include <cstdint>

namespace BattleField::Utility {

/// A place or direction in a battle. It counts in steps of 2^-32, so that it is the same on every machine.
class Vector3 {
public:
    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z) : _x(ToFixed(x)), _y(ToFixed(y)), _z(ToFixed(z)) {}

    constexpr float x() const { return ToFloat(_x); }
    constexpr float y() const { return ToFloat(_y); }
    constexpr float z() const { return ToFloat(_z); }

private:
    static constexpr std::int64_t ToFixed(float value) { return std::int64_t(value * 0x1p32f); }
    static constexpr float ToFloat(std::int64_t value) { return float(value) * 0x1p-32f; }

    std::int64_t _x = 0, _y = 0, _z = 0;
};

}  // namespace BattleField::Utility

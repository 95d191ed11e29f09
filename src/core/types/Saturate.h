#pragma once

#include <algorithm>
#include <cstdint>

namespace Core {

/// To 32 bits: what is out of range gives the nearest end of the range, where a cast would wrap around.
constexpr std::int32_t Saturate(std::int64_t value) {
    return std::int32_t(std::clamp<std::int64_t>(value, INT32_MIN, INT32_MAX));
}

}  // namespace Core

#pragma once

#include <cstdint>
#include <string_view>

namespace Core {

/// The same for a text in every process and on every machine.
constexpr std::int32_t TextHash(std::string_view text) {
    std::uint32_t hash = 2166136261u;
    for (const char c : text) hash = (hash ^ std::uint8_t(c)) * 16777619u;
    return std::int32_t(hash);
}

}  // namespace Core

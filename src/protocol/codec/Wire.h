#pragma once

#include <cstdint>

namespace Protocol {

/// The wire types of the protocol-buffers format: the low three bits of a tag.
enum class WireType : std::uint8_t { Varint = 0, Fixed64 = 1, Length = 2, GroupStart = 3, GroupEnd = 4, Fixed32 = 5 };

constexpr WireType WireTypeOf(std::uint32_t tag) {
    return static_cast<WireType>(tag & 7);
}

/// Records may lie this deep in each other. Deeper ones are refused before they exhaust the stack.
constexpr int MaxDepth = 100;

}  // namespace Protocol

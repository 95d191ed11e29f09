#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Tells the versions of a bundle apart.
struct Hash128 {
    std::array<std::uint8_t, 16> bytes{};

    /// 32 hexadecimal digits.
    std::string Text() const;
    /// Nothing unless the text is 32 hexadecimal digits.
    static std::optional<Hash128> Parse(std::string_view text);
    static Hash128 Of(std::string_view content);

    friend auto operator<=>(const Hash128&, const Hash128&) = default;
};

/// The checksum by which downloads are checked: the CRC-32 of the whole file.
std::uint32_t ChecksumOf(std::string_view content);

}  // namespace Engine

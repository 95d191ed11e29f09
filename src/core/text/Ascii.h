#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Core {

/// The text with a "?" for each UTF-16 unit that is no ASCII.
inline std::string ToAscii(std::string_view text) {
    std::string ascii;
    for (const char c : text) {
        const std::uint8_t byte = std::uint8_t(c);
        if (byte < 0x80)
            ascii += c;
        else if (byte >= 0xC0)  // begins a letter; those of four bytes are two units long
            ascii.append(byte >= 0xF0 ? 2 : 1, '?');
    }
    return ascii;
}

}  // namespace Core

/*
 * Turns hex colour text into float parts and back. Anything malformed gives an empty optional,
 * while ColorCode accepts parts outside 0 to 1 and clamps them.
 */
#include "engine/maths/ColorText.h"

#include <algorithm>
#include <cmath>

namespace Engine {

std::optional<Color> ParseColor(std::string_view text) {
    if (!text.starts_with('#')) return {};
    text.remove_prefix(1);
    const bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8) return {};
    const std::size_t digitsPerPart = isShort ? 1 : 2;
    float parts[4] = {0, 0, 0, 1};
    for (std::size_t i = 0; i < text.size() / digitsPerPart; ++i) {
        int value = 0;
        for (const char c : text.substr(i * digitsPerPart, digitsPerPart)) {
            const std::size_t digit = std::string_view("0123456789abcdefABCDEF").find(c);
            if (digit == std::string_view::npos) return {};
            // Capitals stand six places after their small letters: 'A' is found at 16 and counts
            // as 10.
            value = value * 16 + int(digit < 16 ? digit : digit - 6);
        }
        // Times 17 doubles a digit: "8" becomes 136, which is 0x88, and "F" becomes 255.
        parts[i] = float(isShort ? value * 17 : value) / 255;
    }
    return Color{parts[0], parts[1], parts[2], parts[3]};
}

std::string ColorCode(const Color& color, Alpha alpha) {
    std::string code;
    for (const float part : {color.r, color.g, color.b, color.a}) {
        // Rounds to the nearest step: 0.5 gives 127.5, then 128, written "80".
        const int value = int(std::lround(std::clamp(part, 0.f, 1.f) * 255));
        code += "0123456789ABCDEF"[value / 16];
        code += "0123456789ABCDEF"[value % 16];
    }
    if (alpha == Alpha::Drop) code.resize(6);
    return code;
}

}  // namespace Engine

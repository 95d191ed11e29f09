/*
 * Converts between UTF-8 bytes and whole characters, and replaces characters that would steer a
 * terminal. TakeCharacter does the decoding for FromUtf8 and Utf16Length, which call it until the
 * text is empty; Printable decodes, replaces and encodes again through ToUtf8. Bytes that do not
 * fit the pattern come out as U+FFFD one at a time, so reading goes on behind them.
 */
#include "engine/ui/Utf8.h"

#include <algorithm>
#include <cstdint>

namespace Engine {

// The text must not be empty, since at least one byte is taken off. Reading past the end gives 0,
// which is no continuation byte, so a character cut short ends as U+FFFD.
char32_t TakeCharacter(std::string_view& text) {
    const auto byte = [&text](std::size_t i) { return i < text.size() ? std::uint8_t(text[i]) : 0; };
    const unsigned lead = byte(0);
    const std::size_t length = lead < 0x80 ? 1 : lead >> 5 == 6 ? 2 : lead >> 4 == 14 ? 3 : lead >> 3 == 30 ? 4 : 0;
    // The mask strips the length bits: for C3 A9, 0xC3 & 0x1F is 3, and 3 << 6 | 0x29 makes 0xE9.
    char32_t character = length < 2 ? lead : lead & (0x7F >> length);
    for (std::size_t i = 1; i < length; ++i) {
        if (byte(i) >> 6 != 2) {
            // Only the lead byte goes, because the one that did not fit may begin the next
            // character.
            text.remove_prefix(1);
            return 0xFFFD;
        }
        character = character << 6 | (byte(i) & 0x3F);
    }
    text.remove_prefix(std::max<std::size_t>(length, 1));
    return length == 0 ? 0xFFFD : character;
}

std::u32string FromUtf8(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) characters += TakeCharacter(text);
    return characters;
}

int Utf16Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += Utf16Units(TakeCharacter(text));
    return length;
}

std::string ToUtf8(std::u32string_view characters) {
    std::string text;
    for (const char32_t c : characters) {
        // The first byte carries the length mark and the top bits, the following ones six bits
        // each: 0x20AC becomes E2 82 AC.
        const auto add = [&text, c](char32_t mark, int shift) { text += char(mark | (shift ? c >> shift : c)); };
        const auto follow = [&text, c](int shift) { text += char(0x80 | (c >> shift & 0x3F)); };
        if (c < 0x80) {
            add(0, 0);
        } else if (c < 0x800) {
            add(0xC0, 6);
        } else if (c < 0x10000) {
            add(0xE0, 12);
            follow(6);
        } else {
            add(0xF0, 18);
            follow(12);
            follow(6);
        }
        if (c >= 0x80) follow(0);
    }
    return text;
}

std::string Printable(std::string_view text) {
    const auto isUnsafe = [](char32_t c) {
        const bool isControl = c < U' ' || (c >= 0x7F && c < 0xA0);
        const bool turnsWriting = (c >= 0x202A && c <= 0x202E) || (c >= 0x2066 && c <= 0x2069);
        return (isControl && c != U'\n' && c != U'\t') || turnsWriting;
    };
    std::u32string characters = FromUtf8(text);
    std::ranges::replace_if(characters, isUnsafe, U'\uFFFD');
    return ToUtf8(characters);
}

}  // namespace Engine

#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Takes one character from the front of a text. A byte that begins no valid one counts as a character of its own.
char32_t TakeCharacter(std::string_view& text);
std::u32string FromUtf8(std::string_view text);
std::string ToUtf8(std::u32string_view characters);
/// How many units a character takes in UTF-16, which is what many limits count.
constexpr int Utf16Units(char32_t character) {
    return character < 0x10000 ? 1 : 2;
}
int Utf16Length(std::string_view text);

/// The text as a terminal may show it, whoever has written it; the log does so by itself. In place of what would steer
/// the terminal or turn the direction of writing around stands "\uFFFD". Tabs and line breaks stay.
std::string Printable(std::string_view text);

}  // namespace Engine

/*
 * Trims by whole UTF-8 sequences, first at the front and then at the back; the result points into
 * the caller's characters.
 */
#pragma once

#include <string_view>

namespace Core {

/// The text without the blanks at both ends, also those of other scripts.
inline std::string_view CutBlanks(std::string_view text) {
    constexpr std::string_view blanks[]{" ",      "\t",     "\n",     "\r",     "\u00A0",
                                        "\u2002", "\u2003", "\u2009", "\u200B", "\u3000"};
    // Gives the bytes to cut, or 0, which ends the loop: U+3000 followed by a space takes 3, then
    // 1.
    const auto lengthWhere = [&](auto isThere) -> std::size_t {
        for (const std::string_view blank : blanks)
            if (isThere(blank)) return blank.size();
        return 0;
    };
    while (const auto length = lengthWhere([&](std::string_view blank) { return text.starts_with(blank); }))
        text.remove_prefix(length);
    while (const auto length = lengthWhere([&](std::string_view blank) { return text.ends_with(blank); }))
        text.remove_suffix(length);
    return text;
}

}  // namespace Core

#pragma once

#include <algorithm>
#include <initializer_list>
#include <string>
#include <string_view>

namespace Core {

/// Keys stand in braces, or alone and with underscores.
inline const std::initializer_list<std::string_view> KeyMarks = {"{", "_"};

/// Behind a mark, takes its meaning away.
inline constexpr std::string_view Invisible = "\u200B";

/// What a player wrote, for a text that reads markup and keys: nothing in it is taken for either, and it stays in one
/// line. What begins like one of `kept` stays as it is, such as the `KeyMarks` of a text that may be a key.
inline std::string AsWritten(std::string_view text, std::initializer_list<std::string_view> kept = {}) {
    constexpr std::string_view Marks = "<{_\\";  // tags, keys and line breaks that are written out
    std::string written;
    for (; !text.empty(); text.remove_prefix(1)) {
        const char letter = text.front();
        const bool isKept = std::ranges::any_of(kept, [text](std::string_view each) { return text.starts_with(each); });
        written += letter == '\n' && !isKept ? ' ' : letter;
        if (Marks.find(letter) != Marks.npos && !isKept) written += Invisible;
    }
    return written;
}

/// The same text for a field in which it is edited, or for others: without what AsWritten has added.
inline std::string AsTyped(std::string written) {
    for (std::size_t at = 0; (at = written.find(Invisible, at)) != std::string::npos;)
        written.erase(at, Invisible.size());
    return written;
}

}  // namespace Core

#pragma once

#include <string_view>

namespace Engine {

/// The text without the spaces at both ends; Core::CutBlanks also takes other blanks.
constexpr std::string_view Trimmed(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    return text;
}

}  // namespace Engine

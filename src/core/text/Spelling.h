#pragma once

#include <unicode/unistr.h>

#include <string>
#include <string_view>

#include "core/text/Blanks.h"

namespace Core {

/// Whether two names differ at most in the case of their letters and in the blanks at their ends.
inline bool IsSameName(std::string_view one, std::string_view other) {
    const auto plain = [](std::string_view name) {
        return icu::UnicodeString::fromUTF8(std::string(CutBlanks(name))).foldCase();
    };
    return one == other || plain(one) == plain(other);
}

}  // namespace Core

#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace UI {

/// Codes in a text that show as pictures; a service of the runtime. The chat knows them and fills it in; until then
/// there are none. A picture takes as much room as some characters, and lengths count such places.
struct EmojiCodes {
    std::function<bool(std::string_view text)> HasEmoji;
    std::function<int(std::string_view text)> GetEmojiStringLength;
    /// The part of the text that fills so many places. It never ends within a code.
    std::function<std::string(std::string_view text, int startIndex, int length)> GetEmojiString;
};

}  // namespace UI

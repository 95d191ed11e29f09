#pragma once

#include <bitset>
#include <cstddef>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Engine {
class Runtime;
}

/// The texts that show as pictures, such as ":-)"; a service of the runtime. They stand in Config/Emoji.txt.
class EmojiIndex {
public:
    /// Reads the file. Without one there are no codes.
    explicit EmojiIndex(Engine::Runtime& runtime);
    /// A code and its emoji in each line, with a tab between them. Other lines are left out; of a code that stands
    /// there twice the first counts.
    explicit EmojiIndex(std::string_view table);

    /// The text with emoji for the codes. Of those that begin in one place the longest counts.
    std::string Replace(std::string_view text) const;

    // For input fields, see UI::EmojiCodes: a code fills one place, as a character does.
    bool HasEmoji(std::string_view text) const;
    int GetEmojiStringLength(std::string_view text) const;
    std::string GetEmojiString(std::string_view text, int startIndex, int length) const;

private:
    void Read(std::string_view table);
    /// Takes the code with which the text begins off it, and answers its emoji. Empty when there is none.
    std::string_view TakeCode(std::string_view& text) const;
    void SkipPlace(std::string_view& text) const;

    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, std::string, Hash, std::equal_to<>> _emojiIndex;
    // So that a long text is searched quickly, however many codes there are.
    std::vector<std::size_t> _lengths;  ///< that occur, the longest first
    std::bitset<256> _firstBytes;
};

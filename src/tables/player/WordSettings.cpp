/*
 * Loads three word lists and the character ranges that text input refuses. A reload turns the rows
 * of EmojiFilter into checked ranges, which serve both the direct test of characters and the
 * export as regex patterns. Until that table is loaded, nothing is refused and no patterns are
 * given.
 */
#include "tables/player/WordSettings.h"

#include <algorithm>

#include "core/log/Debug.h"

namespace TableManager {

KeyWordsSettings::KeyWordsSettings()
    : Table("KeyWords.bytes", {{"WordID", &Row::WordID}, {"KeyWord", &Row::KeyWord}}) {}

PresiceKeyWordsSettings::PresiceKeyWordsSettings()
    : Table("PresiceKeyWords.bytes", {{"WordID", &Row::WordID}, {"KeyWord", &Row::KeyWord}}) {}

SensitiveWordSettings::SensitiveWordSettings()
    : Table("SensitiveWord.bytes", {{"WordID", &Row::WordID}, {"KeyWord", &Row::KeyWord}}) {}

EmojiFilterSettings::EmojiFilterSettings()
    : Table("EmojiFilter.bytes", {{"ID", &Row::ID}, {"Begin", &Row::Begin}, {"End", &Row::End}}) {}

void EmojiFilterSettings::OnReload() {
    _refused.clear();
    for (const Row& row : GetAll()) {
        // An End of 0 marks a single character: Begin 169 with End 0 becomes the range 169 to 169.
        const int end = row.End == 0 ? row.Begin : row.End;
        // Reversed ranges and values outside 0 to 0xFFFF are logged and left out. Higher
        // characters need no row, as Refuses turns them all down, and patterns() writes four hex
        // digits.
        if (row.Begin >= 0 && row.Begin <= end && end <= 0xFFFF)
            _refused.push_back({char32_t(row.Begin), char32_t(end)});
        else
            CommonUtility::Debug::LogErrorFormat("EmojiFilter id: {0} is no range of characters: {1} to {2}", row.ID,
                                                 row.Begin, row.End, CommonUtility::LogTag::Designer);
    }
}

// Returns 0 in place of a refused character. The text so far and the position play no part.
char32_t EmojiFilterSettings::OnValidateInput(std::u32string_view, int, char32_t addedChar) {
    return IsEmoji({&addedChar, 1}) ? 0 : addedChar;
}

bool EmojiFilterSettings::IsEmoji(std::u32string_view text) {
    const EmojiFilterSettings& table = GetInstance();
    return table.IsLoaded() &&
           std::ranges::any_of(text, [&table](char32_t character) { return table.Refuses(character); });
}

// Surrogates and characters above 0xFFFF, such as U+1F600, are refused whatever the rows say.
bool EmojiFilterSettings::Refuses(char32_t character) const {
    const bool isSurrogate = character >= 0xD800 && character <= 0xDFFF;
    return isSurrogate || character > 0xFFFF || std::ranges::any_of(_refused, [character](const Range& range) {
               return character >= range.begin && character <= range.end;
           });
}

std::vector<std::string> EmojiFilterSettings::patterns() {
    const EmojiFilterSettings& table = GetInstance();
    if (!table.IsLoaded()) return {};
    // In UTF-16 text characters above 0xFFFF are surrogate pairs, so this one class covers both
    // fixed cases of Refuses.
    std::vector<std::string> patterns{"\\p{Cs}"};
    for (const auto& [begin, end] : table._refused)
        patterns.push_back(begin == end
                               ? Core::Format("[\\u{0:X4}]", std::uint32_t(begin))
                               : Core::Format("[\\u{0:X4}-\\u{1:X4}]", std::uint32_t(begin), std::uint32_t(end)));
    return patterns;
}

}  // namespace TableManager

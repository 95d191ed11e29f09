#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "tables/Table.h"

namespace TableManager {

/// A word that chat and names may not hold.
class KeyWordsSetting : public Tavrin::Table::TableRowParser {
public:
    int WordID = 0;
    std::string KeyWord;  ///< a forbidden word
};

class KeyWordsSettings : public Table<KeyWordsSettings, KeyWordsSetting> {
public:
    KeyWordsSettings();
};

/// A word that a name may not be.
class PresiceKeyWordsSetting : public Tavrin::Table::TableRowParser {
public:
    int WordID = 0;
    std::string KeyWord;  ///< a forbidden word
};

class PresiceKeyWordsSettings : public Table<PresiceKeyWordsSettings, PresiceKeyWordsSetting> {
public:
    PresiceKeyWordsSettings();
};

/// A word or character that names may not hold.
class SensitiveWordSetting : public Tavrin::Table::TableRowParser {
public:
    int WordID = 0;
    std::string KeyWord;  ///< a word or one character; an empty cell stands for the space
};

class SensitiveWordSettings : public Table<SensitiveWordSettings, SensitiveWordSetting> {
public:
    SensitiveWordSettings();
};

/// A range of characters that texts may not hold. Characters beyond U+FFFF are refused without a row.
class EmojiFilterSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int Begin = 0;  ///< the first refused character, at most 65535
    int End = 0;    ///< the last one; 0 when the row refuses only one
};

class EmojiFilterSettings : public Table<EmojiFilterSettings, EmojiFilterSetting> {
public:
    EmojiFilterSettings();

    /// The validator of input fields for free texts: answers the character, or 0 for a refused one. Before the table is
    /// loaded all pass.
    static char32_t OnValidateInput(std::u32string_view text, int charIndex, char32_t addedChar);
    /// Whether the text holds a refused character.
    static bool IsEmoji(std::u32string_view text);
    /// What is refused as regular expressions over UTF-16 units: "[\u2600-\u27BF]".
    static std::vector<std::string> patterns();

private:
    struct Range {
        char32_t begin, end;
    };

    void OnReload() override;
    bool Refuses(char32_t character) const;

    std::vector<Range> _refused;
};

}  // namespace TableManager

#pragma once

#include <string>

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
    std::string KeyWord;  ///< a word that a player-chosen name must not contain anywhere
};

class SensitiveWordSettings : public Table<SensitiveWordSettings, SensitiveWordSetting> {
public:
    SensitiveWordSettings();
};

/// A range of UTF-16 units that texts may not hold.
class EmojiFilterSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int Begin = 0;  ///< a refused UTF-16 code unit (0 to 65535)
    int End = 0;
};

class EmojiFilterSettings : public Table<EmojiFilterSettings, EmojiFilterSetting> {
public:
    EmojiFilterSettings();
};

}  // namespace TableManager

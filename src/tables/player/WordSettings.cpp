#include "tables/player/WordSettings.h"

namespace TableManager {

KeyWordsSettings::KeyWordsSettings()
    : Table("KeyWords.bytes", {{"WordID", &Row::WordID}, {"KeyWord", &Row::KeyWord}}) {}

PresiceKeyWordsSettings::PresiceKeyWordsSettings()
    : Table("PresiceKeyWords.bytes", {{"WordID", &Row::WordID}, {"KeyWord", &Row::KeyWord}}) {}

SensitiveWordSettings::SensitiveWordSettings()
    : Table("SensitiveWord.bytes", {{"WordID", &Row::WordID}, {"KeyWord", &Row::KeyWord}}) {}

EmojiFilterSettings::EmojiFilterSettings()
    : Table("EmojiFilter.bytes", {{"ID", &Row::ID}, {"Begin", &Row::Begin}, {"End", &Row::End}}) {}

}  // namespace TableManager

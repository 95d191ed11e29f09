/*
 * Collects the forbidden words of three tables into shared tries, then checks or masks texts
 * against them. The checking functions reach the words through BuiltWords, which tries to build
 * them first, so callers need no set-up call. While one of the tables is still missing nothing is
 * added, and the next call tries again.
 */
#include "player/filter/ForbiddenKeyHandler.h"

#include <algorithm>
#include <vector>

#include "core/text/Trie.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tables/player/WordSettings.h"

namespace {

struct ForbiddenWords {
    Trie ForbiddenWordKeys;
    Trie ForbiddenNameKeys;
    Trie PreciseForbiddenNameKeys;              ///< masked only where they stand alone
    std::vector<std::string> OneCharacterList;  ///< not allowed in names
    bool _isInit = false;
};

// After the first successful build _isInit turns the InitTries call into a quick return.
const ForbiddenWords& BuiltWords() {
    ForbiddenKeyHandler::InitTries();
    return Engine::Service<ForbiddenWords>();
}

template <class Table>
void AddKeyWords(Trie& trie) {
    for (const auto& row : Table::GetAll())
        if (!row.KeyWord.empty()) trie.AddWord(row.KeyWord);
}

bool IsOneCharacter(const std::string& text) {
    // In UTF-8 the bytes of the form 10xxxxxx continue a character, so only the others are
    // counted. For "é", bytes C3 A9, C3 counts and A9 does not, which gives 1; an empty text gives
    // 0.
    const auto beginsCharacter = [](unsigned char byte) { return (byte & 0xC0) != 0x80; };
    return std::ranges::count_if(text, beginsCharacter) == 1;
}

}  // namespace

void ForbiddenKeyHandler::InitTries() {
    HOTFIX_STATIC(ForbiddenKeyHandler, InitTries);
    using namespace TableManager;
    auto& words = Engine::Service<ForbiddenWords>();
    // All three tables are required before the first word is added. A partial build would leave
    // _isInit unset, and the next call would add the same words again.
    if (words._isInit || !KeyWordsSettings::GetInstance().IsLoaded() ||
        !PresiceKeyWordsSettings::GetInstance().IsLoaded() || !SensitiveWordSettings::GetInstance().IsLoaded())
        return;
    AddKeyWords<KeyWordsSettings>(words.ForbiddenWordKeys);
    AddKeyWords<PresiceKeyWordsSettings>(words.PreciseForbiddenNameKeys);
    AddKeyWords<SensitiveWordSettings>(words.ForbiddenNameKeys);
    for (const auto& row : SensitiveWordSettings::GetAll()) {
        // A row with an empty key word bans the space in names. IsOneCharacter is false for it, so
        // a row adds at most one entry.
        if (row.KeyWord.empty()) words.OneCharacterList.push_back(" ");
        if (IsOneCharacter(row.KeyWord)) words.OneCharacterList.push_back(row.KeyWord);
    }
    words._isInit = true;
}

bool ForbiddenKeyHandler::CheckIllegalWord(const std::string& text) {
    HOTFIX_STATIC(ForbiddenKeyHandler, CheckIllegalWord, text);
    return BuiltWords().ForbiddenWordKeys.Check(text);
}

bool ForbiddenKeyHandler::CheckCustomName(const std::string& text) {
    HOTFIX_STATIC(ForbiddenKeyHandler, CheckCustomName, text);
    const ForbiddenWords& words = BuiltWords();
    const auto occurs = [&](const std::string& character) { return text.find(character) != std::string::npos; };
    return std::ranges::any_of(words.OneCharacterList, occurs) || words.ForbiddenNameKeys.Check(text);
}

std::string ForbiddenKeyHandler::ProcessIllegalWord(const std::string& text) {
    HOTFIX_STATIC(ForbiddenKeyHandler, ProcessIllegalWord, text);
    if (text.empty()) return text;
    const ForbiddenWords& words = BuiltWords();
    // The precise pass runs first so that it judges whether a word stands alone by the original
    // text, before the general pass puts asterisks around it.
    return words.ForbiddenWordKeys.Process(words.PreciseForbiddenNameKeys.PreciseProcess(text));
}

/*
 * Loads a table of lines, each a code, a tab and its replacement, and finds those codes in text.
 * Read fills the map together with the set of first bytes and the list of code lengths; TakeCode
 * consults all three, and the other queries walk the text through it. An empty answer from
 * TakeCode means that no code starts there.
 */
#include "social/screens/chat/EmojiIndex.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Runtime.h"
#include "engine/ui/Utf8.h"

EmojiIndex::EmojiIndex(Engine::Runtime& runtime) {
    if (const auto file = runtime.Service<Engine::Assets>().LoadNow<Engine::TextAsset>("Config/Emoji.txt"))
        Read(file->Text());
}

EmojiIndex::EmojiIndex(std::string_view table) {
    Read(table);
}

void EmojiIndex::Read(std::string_view table) {
    while (!table.empty()) {
        const std::string_view line = table.substr(0, table.find('\n'));
        table.remove_prefix(std::min(line.size() + 1, table.size()));
        const std::size_t tab = line.find('\t');
        // An empty replacement would look like TakeCode's answer for no match, so such a line is
        // dropped, as is one without a tab or a code.
        if (tab == 0 || tab == std::string_view::npos || tab + 1 == line.size()) continue;
        _emojiIndex.try_emplace(std::string(line.substr(0, tab)), line.substr(tab + 1));
        _firstBytes.set(std::uint8_t(line.front()));
        if (std::ranges::find(_lengths, tab) == _lengths.end()) _lengths.push_back(tab);
    }
    // Longest first: with the codes ab and abc, the text abcd gives up abc, not ab.
    std::ranges::sort(_lengths, std::greater());
}

// The text must not be empty, as its first byte is read; it advances only on a match.
std::string_view EmojiIndex::TakeCode(std::string_view& text) const {
    if (!_firstBytes[std::uint8_t(text.front())]) return {};
    for (const std::size_t length : _lengths) {
        if (length > text.size()) continue;
        const auto found = _emojiIndex.find(text.substr(0, length));
        if (found == _emojiIndex.end()) continue;
        text.remove_prefix(length);
        return found->second;
    }
    return {};
}

std::string EmojiIndex::Replace(std::string_view text) const {
    std::string replaced;
    while (!text.empty()) {
        if (const std::string_view emoji = TakeCode(text); !emoji.empty()) {
            replaced += emoji;
        } else {
            replaced += text.front();
            text.remove_prefix(1);
        }
    }
    return replaced;
}

bool EmojiIndex::HasEmoji(std::string_view text) const {
    for (; !text.empty(); text.remove_prefix(1))
        if (!TakeCode(text).empty()) return true;
    return false;
}

void EmojiIndex::SkipPlace(std::string_view& text) const {
    if (TakeCode(text).empty()) Engine::TakeCharacter(text);
}

int EmojiIndex::GetEmojiStringLength(std::string_view text) const {
    int places = 0;
    for (; !text.empty(); ++places) SkipPlace(text);
    return places;
}

// Counts a code as one place: if :) is a code, start 1 and length 2 in a:)bc give :)b, with the
// code left unreplaced.
std::string EmojiIndex::GetEmojiString(std::string_view text, int startIndex, int length) const {
    for (int place = 0; place < startIndex && !text.empty(); ++place) SkipPlace(text);
    std::string_view rest = text;
    for (int place = 0; place < length && !rest.empty(); ++place) SkipPlace(rest);
    return std::string(text.substr(0, text.size() - rest.size()));
}

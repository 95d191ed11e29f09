/*
 * Finds keywords in UTF-8 texts and masks them. The nodes lie in one vector and refer to each
 * other by index, with the root's index doubling as the answer for a missing child. Keywords and
 * texts pass through the same Read, which makes the comparison blind to case. One search tries
 * every start and also finds keywords inside words; the other walks the text once and accepts only
 * whole words. Both deliver ranges of letters, which ForbidWords carries back to the bytes of the
 * original text.
 */
#include "core/text/Trie.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <stdexcept>

// Each letter remembers its range of bytes, since letters differ in length and the unmasked text
// must be copied exactly as it was. Broken bytes become a replacement letter but keep their range,
// so they are copied unchanged too.
Trie::Letters Trie::Read(std::string_view text) {
    Letters letters;
    letters.reserve(text.size());
    const std::int32_t size = std::int32_t(text.size());
    for (std::int32_t i = 0; i < size;) {
        const std::int32_t begin = i;
        UChar32 letter = 0;
        U8_NEXT(text.data(), i, size, letter);  // negative for bytes that are no text
        letters.push_back(
            {letter < 0 ? U'\uFFFD' : char32_t(u_tolower(letter)), std::uint32_t(begin), std::uint32_t(i)});
    }
    return letters;
}

bool Trie::IsBlankOrEOF(const Letters& text, std::size_t place) {
    // Both edges of the text lie outside its places.
    if (place >= text.size()) return true;
    const char32_t letter = text[place].letter;
    return letter == U'\n' || letter == U'\r' || letter == U' ' || letter == U'\u3000';
}

std::uint32_t Trie::GetChild(std::uint32_t node, char32_t letter) const {
    const std::vector<Child>& children = _nodes[node].children;
    const auto found = std::ranges::lower_bound(children, letter, {}, &Child::letter);
    // No node has the root as its child, so the root's index can safely stand for "not found".
    return found != children.end() && found->letter == letter ? found->node : Root;
}

std::uint32_t Trie::CreateChild(std::uint32_t node, char32_t letter) {
    const std::uint32_t created = std::uint32_t(_nodes.size());
    _nodes.emplace_back().deep = _nodes[node].deep + 1;
    // Taken only after the vector has grown, because growing may move the nodes and leave an
    // earlier reference dangling.
    std::vector<Child>& children = _nodes[node].children;
    // Inserts at the sorted place, which the binary search in GetChild depends on.
    children.insert(std::ranges::lower_bound(children, letter, {}, &Child::letter), {letter, created});
    return created;
}

void Trie::AddWord(std::string_view word) {
    if (word.empty()) throw std::invalid_argument("A keyword has at least one letter");
    std::uint32_t node = Root;
    for (const Letter& letter : Read(word)) {
        const std::uint32_t child = GetChild(node, letter.letter);
        node = child == Root ? CreateChild(node, letter.letter) : child;
    }
    // Marks the last node, which may already have children or the mark; adding a word twice
    // changes nothing.
    _nodes[node].isEnd = true;
}

std::size_t Trie::EndOfKeyword(const Letters& text, std::size_t begin) const {
    std::size_t end = begin;
    std::uint32_t node = Root;
    for (std::size_t i = begin; i < text.size(); ++i) {
        node = GetChild(node, text[i].letter);
        if (node == Root) break;
        // Goes on after a hit to find a longer keyword, but remembers the last complete one: with
        // "ab" and "abcd", the text "abce" ends at 2.
        if (_nodes[node].isEnd) end = i + 1;
    }
    return end;
}

std::vector<Trie::Match> Trie::FindWholeWords(const Letters& text) const {
    std::vector<Match> matches;
    std::uint32_t node = Root;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A blank sends the walk back to the root, so a keyword that contains one of these blanks
        // is found only by the other search.
        node = IsBlankOrEOF(text, i) ? Root : GetChild(node, text[i].letter);
        if (!_nodes[node].isEnd) continue;
        // The depth equals the number of letters walked since the root, which gives the start
        // without storing it.
        const std::size_t begin = i + 1 - _nodes[node].deep;
        // The walk can restart in the middle of a word, so the front is checked too: "cat" in
        // "concat" begins at 3, after an "n", and is refused. For a start of 0 the subtraction
        // wraps to the largest number, which counts as the text's edge.
        if (IsBlankOrEOF(text, i + 1) && IsBlankOrEOF(text, begin - 1)) matches.push_back({begin, i + 1});
    }
    return matches;
}

bool Trie::Check(std::string_view text) const {
    const Letters letters = Read(text);
    for (std::size_t i = 0; i < letters.size(); ++i)
        if (EndOfKeyword(letters, i) > i) return true;
    return false;
}

bool Trie::PreciseCheck(std::string_view text) const {
    return !FindWholeWords(Read(text)).empty();
}

std::string Trie::Process(std::string_view text) const {
    const Letters letters = Read(text);
    std::vector<Match> matches;
    for (std::size_t i = 0; i < letters.size();) {
        const std::size_t end = EndOfKeyword(letters, i);
        if (end > i) matches.push_back({i, end});
        // Jumps behind a match, or one letter on without one, so the matches are ordered and never
        // overlap.
        i = std::max(end, i + 1);
    }
    return ForbidWords(text, letters, matches);
}

std::string Trie::PreciseProcess(std::string_view text) const {
    const Letters letters = Read(text);
    return ForbidWords(text, letters, FindWholeWords(letters));
}

std::string Trie::ForbidWords(std::string_view text, const Letters& letters, const std::vector<Match>& matches) {
    std::string masked;
    masked.reserve(text.size());
    // Counts the bytes already dealt with. The matches must be in order, free of overlaps and made
    // from the letters of this same text; both searches deliver them so.
    std::size_t copied = 0;
    for (const Match& match : matches) {
        const std::size_t begin = letters[match.begin].begin;
        masked += text.substr(copied, begin - copied);
        // A letter above 0xFFFF takes two UTF-16 units and so gets two asterisks.
        for (std::size_t i = match.begin; i < match.end; ++i) masked.append(letters[i].letter > 0xFFFF ? 2 : 1, '*');
        copied = letters[match.end - 1].end;
    }
    masked += text.substr(copied);
    return masked;
}

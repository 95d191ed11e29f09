#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// A tree of keywords that finds and masks them in texts. The case of letters does not matter.
///
/// A keyword stands as a whole word when a blank or the text's edge bounds it: line feed, carriage return, space or
/// ideographic space.
///
/// A mask has one asterisk for each UTF-16 unit, as other programs of the game count characters.
class Trie {
public:
    Trie() : _nodes(1) {}

    /// The word must not be empty.
    void AddWord(std::string_view word);

    bool Check(std::string_view text) const;
    bool PreciseCheck(std::string_view text) const;

    /// Masks all keywords; from each place on the longest one.
    std::string Process(std::string_view text) const;
    /// Masks the keywords that stand as whole words.
    std::string PreciseProcess(std::string_view text) const;

private:
    struct Child {
        char32_t letter;
        std::uint32_t node;
    };
    struct TrieNode {
        std::vector<Child> children;  ///< by letter
        std::uint32_t deep = 0;       ///< letters from the root
        bool isEnd = false;           ///< a keyword ends here
    };
    static constexpr std::uint32_t Root = 0;  ///< also the answer for a missing child

    struct Letter {
        char32_t letter;  ///< in lower case
        std::uint32_t begin, end;
    };
    struct Match {
        std::size_t begin, end;
    };
    using Letters = std::vector<Letter>;

    static Letters Read(std::string_view text);
    static bool IsBlankOrEOF(const Letters& text, std::size_t place);
    static std::string ForbidWords(std::string_view text, const Letters& letters, const std::vector<Match>& matches);

    std::uint32_t GetChild(std::uint32_t node, char32_t letter) const;
    std::uint32_t CreateChild(std::uint32_t node, char32_t letter);
    /// The end of the longest keyword that begins at this place, or the place itself.
    std::size_t EndOfKeyword(const Letters& text, std::size_t begin) const;
    std::vector<Match> FindWholeWords(const Letters& text) const;

    std::vector<TrieNode> _nodes;
};

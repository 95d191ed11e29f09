/*
 * Runs texts through tries of forbidden words, once matching anywhere and once matching whole
 * words. Each row also checks that the yes-or-no answer agrees with the masking: it is true
 * exactly when masking changes the text.
 */
#include "core/text/Trie.h"

#include <gtest/gtest.h>

namespace {

Trie TrieOf(std::initializer_list<const char*> words) {
    Trie trie;
    for (const char* word : words) trie.AddWord(word);
    return trie;
}

TEST(TrieTest, MasksTheLongestKeywordFromEachPlaceOn) {
    struct Case {
        std::initializer_list<const char*> words;
        const char *text, *masked;
    };
    // The longest match wins, so "abc" masks three places of "abcd". If a longer word fails
    // midway, the shorter one found on the way still counts: "abce" becomes "**ce". Case is
    // ignored, also beyond ASCII, and bytes that are not valid UTF-8 pass through unchanged.
    for (const Case& c : std::initializer_list<Case>{
             {{"ab", "abc"}, "abcd", "***d"},
             {{"ab", "abc"}, "abab", "****"},
             {{"ab", "bcd"}, "abcd", "**cd"},  // what begins inside a mask is not looked for
             {{"abcd", "ab"}, "abce", "**ce"},
             {{"ab"}, "AB xAb", "** x**"},
             {{"ÄB"}, "äb", "**"},
             {{"坏蛋"}, "你是坏蛋吗", "你是**吗"},
             {{"😀"}, "a😀😁b", "a**😁b"},  // a mask counts UTF-16 units
             {{"ab"},
              "\xff"
              "ab\xc3",
              "\xff**\xc3"},
             {{"ab"}, "", ""},
         }) {
        const Trie trie = TrieOf(c.words);
        EXPECT_EQ(trie.Process(c.text), c.masked) << c.text;
        EXPECT_EQ(trie.Check(c.text), std::string_view(c.text) != c.masked) << c.text;
    }
}

TEST(TrieTest, WholeWordsStandBetweenBlanks) {
    const Trie trie = TrieOf({"bar", "barn", "two words"});
    struct Case {
        const char *text, *masked;
    };
    // Tabs, line breaks and the wide ideographic space count as blanks and are kept. A keyword
    // that contains a blank itself does not match here.
    for (const Case& c : {
             Case{"x bar y", "x *** y"},
             {"x bar", "x ***"},
             {"bar y", "*** y"},
             {"bar", "***"},
             {"a barn bar", "a **** ***"},
             {"xbar y", "xbar y"},
             {"xbar", "xbar"},
             {"bbar", "bbar"},
             {"x bars", "x bars"},
             {"x\tbar\ty", "x\tbar\ty"},
             {"x　BAR\ny", "x　***\ny"},
             {"two words", "two words"},
             {"", ""},
         }) {
        EXPECT_EQ(trie.PreciseProcess(c.text), c.masked) << c.text;
        EXPECT_EQ(trie.PreciseCheck(c.text), std::string_view(c.text) != c.masked) << c.text;
    }
}

}  // namespace

/*
 * Checks the lines drawn between two neighbouring rows of a tree. Each case gives the states of
 * the upper and the lower row and the links between places in them. The connection built from
 * these is turned into strings, one sign for each place, and compared with drawings that can be
 * read by eye.
 */
#include "research/screens/trees/TreeConnection.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>

namespace {

constexpr auto Lit = FrameState::Highlight, Plain = FrameState::Normal, None = FrameState::None;

/// A sign for each place: '#' highlighted, '+' plain, '.' nothing.
std::string Drawn(const TreeConnection::States& states) {
    std::string text;
    // The state is used as an index, so the signs must stand in the order of the enumeration's
    // values.
    for (const FrameState state : states) text += ".+#"[int(state)];
    return text;
}

/// The same for nodes: a small letter for a plain one.
std::string Drawn(const std::vector<TreeConnection::Node>& nodes) {
    std::string text;
    // In the cases below c marks a place where a bright upright line arrives, r one with only
    // plain upright lines, and h one that the crossing line merely passes.
    for (const auto& [state, highlighted] : nodes) text += (highlighted ? ".RCH" : ".rch")[int(state)];
    return text;
}

struct Case {
    const char* name;
    TreeConnection::States upper, lower;
    // Each pair names a place in the upper row, then one in the lower.
    TreeConnection::Links links;
    // Sign i of the middle stands for the stretch between places i and i + 1. A link from 3 to 1
    // thus fills signs 1 and 2, as in \".++..\".
    const char *up, *down, *middle, *nodes;
};

TEST(TreeConnectionTest, LinesLeadFromAMemberToThoseThatRequireItAndShineWhereBothAreReached) {
    // A link shines only if both ends are highlighted. Where a bright and a plain one share a
    // place or a stretch, the bright one wins, as at place 0 of the second case.
    for (const Case& c : {
             Case{"nothing is joined", {Lit, None, Lit}, {Lit, Plain, None}, {}, "...", "...", "...", "..."},
             Case{"one of two is reached",
                  {Lit, None, None, None, None},
                  {Plain, None, Lit, None, None},
                  {{0, 0}, {0, 2}},
                  "#....",
                  "+.#..",
                  "##...",
                  "CHC.."},
             Case{"none is reached",
                  {None, None, None, Plain, None},
                  {None, Plain, None, None, None},
                  {{3, 1}},
                  "...+.",
                  ".+...",
                  ".++..",
                  ".rhr."},
             Case{"a bright line passes a plain end",
                  {Lit, Plain, None},
                  {None, Plain, Lit},
                  {{0, 2}, {1, 1}},
                  "#+.",
                  ".+#",
                  "##.",
                  "CRC"},
             Case{"over seven places",
                  {None, Lit, None, None, None, None, Plain},
                  {None, Lit, None, Plain, None, None, Plain},
                  {{1, 1}, {1, 3}, {6, 6}},
                  ".#....+",
                  ".#.+..+",
                  ".++....",
                  ".Chr..r"},
         }) {
        const TreeConnection connection(c.upper, c.lower, c.links);
        EXPECT_EQ(Drawn(connection.up), c.up) << c.name;
        EXPECT_EQ(Drawn(connection.down), c.down) << c.name;
        EXPECT_EQ(Drawn(connection.middle), c.middle) << c.name;
        EXPECT_EQ(Drawn(connection.nodes), c.nodes) << c.name;
    }
}

}  // namespace

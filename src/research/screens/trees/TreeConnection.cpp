/*
 * Works out how the lines between two tiers look from the states of the members and their links.
 * The ends come first, the middle stretches are derived from them, and the nodes from both.
 */
#include "research/screens/trees/TreeConnection.h"

#include <algorithm>

// Everything is sized by the upper tier, so the lower one must be as wide and the links must stay
// within that width.
TreeConnection::TreeConnection(const States& upper, const States& lower, const Links& links)
    : up(upper.size()), down(upper.size()), middle(upper.size()), nodes(upper.size()) {
    // A reached parent at 0 and an unreached child at 2 give up[0] Highlight, down[2] Normal, and
    // Normal for middle[0] and middle[1].
    for (const auto& [parent, child] : links) {
        up[std::size_t(parent)] = upper[std::size_t(parent)];
        down[std::size_t(child)] = lower[std::size_t(child)];
    }
    // A stretch shines only for a link that does so at both ends.
    for (const auto& [parent, child] : links)
        for (auto place = std::size_t(std::min(parent, child)); place < std::size_t(std::max(parent, child)); ++place)
            middle[place] = std::max(middle[place], std::min(up[std::size_t(parent)], down[std::size_t(child)]));

    for (std::size_t place = 0; place < nodes.size(); ++place) {
        const FrameState ends = std::max(up[place], down[place]);
        // The stretch on the left is stored at the place before; place 0 has none.
        const FrameState sides = std::max(place > 0 ? middle[place - 1] : FrameState::None, middle[place]);
        if (ends == FrameState::Highlight)
            nodes[place] = {NodeState::Circle, true};
        else if (ends == FrameState::Normal)
            nodes[place] = {NodeState::Ring, sides == FrameState::Highlight};
        else if (sides != FrameState::None)
            nodes[place] = {NodeState::Horizontal, sides == FrameState::Highlight};
    }
}

#pragma once

#include <utility>
#include <vector>

/// How a line of a tree is drawn, the weakest first.
enum class FrameState { None, Normal, Highlight };

/// What marks the place where lines of a tree meet.
enum class NodeState { None, Ring, Circle, Horizontal };

/// The lines between two tiers of a tree of researches or talents. From each member of the upper tier one goes down to
/// the middle, runs along it and goes on down to the members that require it.
struct TreeConnection {
    /// By place: None where nobody stands, Highlight for a member that the player has.
    using States = std::vector<FrameState>;
    /// From places of the upper tier to places of the lower.
    using Links = std::vector<std::pair<int, int>>;

    struct Node {
        NodeState state = NodeState::None;
        bool highlighted = false;
    };

    /// Nothing.
    TreeConnection() = default;
    TreeConnection(const States& upper, const States& lower, const Links& links);

    States up, down;          ///< by place, above and below the middle
    States middle;            ///< each between its place and the next
    std::vector<Node> nodes;  ///< by place
};

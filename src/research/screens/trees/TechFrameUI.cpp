/*
 * Draws the lines between two tiers. TechFrameUI spreads the four lists of a connection over its
 * pieces by place, and each piece turns its state into visibility, colour and, for nodes, a
 * sprite.
 */
#include "research/screens/trees/TechFrameUI.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(TechFrame);
ENGINE_COMPONENT(TechNodeUI);
ENGINE_COMPONENT(TechFrameUI);

namespace {

/// Pieces without a state of their own show nothing.
template <class Pieces, class States>
void InitPieces(const Pieces& pieces, const States& states) {
    // Runs over the pieces, not the states, so that none keeps an old look: with 5 pieces and 3
    // states, places 3 and 4 get None.
    for (std::size_t place = 0; place < pieces.Size(); ++place)
        pieces[place]->Init(place < states.size() ? states[place] : typename States::value_type{});
}

}  // namespace

void TechFrame::Init(FrameState state) {
    HOTFIX(Init, state);
    GetObject().SetActive(state != FrameState::None);
    Get<ColorSwitcher>()->Switch(int(state));
}

void TechNodeUI::Init(TreeConnection::Node node) {
    HOTFIX(Init, node);
    GetObject().SetActive(node.state != NodeState::None);
    // None has no sprite, so the indices start one lower: Ring is 0, Circle 1 and Horizontal 2.
    Get<SpriteSwitcher>()->Switch(int(node.state) - 1);
    Get<ColorSwitcher>()->Switch(int(node.highlighted ? FrameState::Highlight : FrameState::Normal));
}

void TechFrameUI::Init(const TreeConnection& connection) {
    HOTFIX(Init, connection);
    InitPieces(UpFrames, connection.up);
    InitPieces(MiddleFrames, connection.middle);
    InitPieces(DownFrames, connection.down);
    InitPieces(NodeUIs, connection.nodes);
}

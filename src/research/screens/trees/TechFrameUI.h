#pragma once

#include "engine/template/Field.h"
#include "research/screens/trees/TreeConnection.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"

// The pieces of the lines of a tree, each in the colour of its FrameState.

/// One stretch.
class TechFrame : public Engine::Component {
public:
    using Requires = Engine::Companions<ColorSwitcher>;

    void Init(FrameState state);
};

/// The place where stretches meet. It has a sprite for each NodeState but None.
class TechNodeUI : public Engine::Component {
public:
    using Requires = Engine::Companions<ColorSwitcher, SpriteSwitcher>;

    void Init(TreeConnection::Node node);
};

/// All lines between two tiers.
class TechFrameUI : public Engine::Component {
public:
    void Init(const TreeConnection& connection);

private:
    // By place.
    Engine::FieldList<TechFrame> UpFrames{this, "UpFrames"};
    Engine::FieldList<TechFrame> MiddleFrames{this, "MiddleFrames"};  ///< to the next place
    Engine::FieldList<TechFrame> DownFrames{this, "DownFrames"};
    Engine::FieldList<TechNodeUI> NodeUIs{this, "NodeUIs"};
};

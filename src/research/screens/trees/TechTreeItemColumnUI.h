#pragma once

#include "engine/template/Field.h"
#include "research/screens/trees/TreeConnection.h"

class TechFrame;
class TechFrameUI;

/// One tier of a tree: its places, the lines that cross them, and those that come down to it from the tier above.
class TechTreeItemColumnUI : public Engine::Component {
public:
    /// Shows neither members nor lines.
    void ResetFrame();
    void ShowConnection(const TreeConnection& connection);
    void ShowHorizontalFrame(int place, FrameState state);
    void ShowVerticalFrame(int place, FrameState state);
    /// The item of a member, shown from now on.
    Engine::SceneObject& ShowItem(int place);

private:
    Engine::Field<TechFrameUI> FrameUI{this, "FrameUI"};
    // By place.
    Engine::FieldList<Engine::SceneObject> TechItems{this, "TechItems"};
    Engine::FieldList<TechFrame> HorizontalFrame{this, "HorizontalFrame"};
    Engine::FieldList<TechFrame> VerticalFrame{this, "VerticalFrame"};
};

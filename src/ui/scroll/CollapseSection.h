#pragma once

#include "engine/template/Event.h"

/// A part of a list that opens and closes. It closes when the selection leaves its items (CollapseItem).
class CollapseSection : public Engine::Component {
public:
    /// Does nothing without anything to show.
    void Expand();
    /// At its next fixed step, unless IsCollapsing is cleared until then.
    void Collapse();
    bool IsExpended() const { return _isExpanded; }
    bool IsCollapsing() const { return _isCollapsing; }
    void SetIsCollapsing(bool isCollapsing) { _isCollapsing = isCollapsing; }
    /// What holds the items.
    Engine::SceneObject* Content() const { return _content; }

    void OnCreated() override;
    void OnFixedFrame() override;

private:
    Engine::Field<Engine::SceneObject> _content{this, "_content"};
    Engine::Event<> _onExpanded{this, "_onExpanded"};
    Engine::Event<> _onCollapsed{this, "_onCollapsed"};
    bool _isExpanded = false;
    bool _isCollapsing = false;
};

#pragma once

#include "engine/template/Event.h"

/// Tells when the renderer on its object comes into the view of a camera and when it leaves that of all.
class VisibilityDetectableObject : public Engine::Component {
public:
    Engine::Event<> onVisible{this, "onVisible"};
    Engine::Event<> onInvisible{this, "onInvisible"};

    bool IsVisible() const { return _isVisible; }

    void OnCreated() override;
    void OnStart() override;

private:
    void OnVisibleChanged(bool isVisible);

    bool _isVisible = false;
};

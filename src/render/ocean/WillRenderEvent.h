#pragma once

#include "engine/object/Component.h"

/// Whoever implements it is tracked.
class IRenderEvent {
public:
    virtual void HappenWillRenderObject() = 0;

protected:
    ~IRenderEvent() = default;
};

/// Tells each time that a camera is about to draw the renderer of its object.
class WillRenderEvent : public Engine::Component {
public:
    Engine::Ref<IRenderEvent> RenderEventInterface;

    void OnCreated() override;

private:
    void OnWillRenderObject();
};

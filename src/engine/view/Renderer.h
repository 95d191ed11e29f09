#pragma once

#include "engine/object/Callback.h"
#include "engine/template/Field.h"
#include "engine/view/ActiveList.h"

namespace Engine {

class Camera;

/// Something that cameras see and draw while it is enabled.
class Renderer : public Component, public ActiveList<Renderer>::Member {
public:
    /// The upright box around all that is drawn.
    virtual Bounds WorldBounds() const = 0;

    /// Whether an enabled camera saw it when the last frame was drawn.
    bool IsVisible() const { return _visible; }
    /// Raised with the new state, in Stage::Visibility. One that is switched off while it is visible becomes invisible
    /// in the next frame; one that is destroyed stays silent.
    CallbackList<bool> onVisibleChanged;
    /// Raised for each camera that is about to draw it.
    CallbackList<Camera&> beforeDrawing;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    Bounds ToWorld(const Bounds& local) const;

private:
    friend class Visibility;

    bool _visible = false;
};

}  // namespace Engine

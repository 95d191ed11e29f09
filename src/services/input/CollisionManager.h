#pragma once

#include "engine/input/Input.h"
#include "engine/object/Callback.h"
#include "engine/object/SceneObject.h"

/// Tells what the first finger or the mouse does on the screen, and what it touches there.
class CollisionManager : public Engine::Component {
public:
    enum class TouchEventType { Press = 0, Release = 1, Move = 2, None = 3 };
    struct TouchInformation {
        TouchEventType _Type = TouchEventType::None;
        Engine::Vector2 _TouchPosition;  ///< in pixels
        Engine::Vector2 _TouchDelta;     ///< against the movement of the finger, as a view that it drags
    };
    /// Takes the touch, whether it is over the interface, and otherwise the object that it hits, if any.
    using TouchEventHandler = Engine::CallbackList<const TouchInformation&, bool, Engine::SceneObject*>;

    TouchEventHandler pressEventHandler, moveEventHandler, releaseEventHandler;

    void OnFrame() override;

private:
    Engine::Touch MouseAsTouch();

    Engine::Vector2 _mousePosition;
};

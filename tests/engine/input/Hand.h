#pragma once

#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/ui/Canvas.h"

namespace Engine {

/// On the screen.
inline Vector2 MiddleOf(const SceneObject& widget) {
    const RectTransform& rect = *widget.GetTransform().AsRect();
    return Canvas::Of(rect)->ToScreen(rect.ToWorld(rect.LocalRect().Center()));
}

/// What a player points with: the mouse, which the game has, or a finger. Nothing happens before the next frame.
struct Hand {
    enum Kind { Mouse, Finger };

    void Press(Vector2 point) {
        if (kind == Finger) return input.TouchDown(0, point);
        input.MouseMove(point);
        input.MouseDown(PointerButton::Left);
    }
    void Move(Vector2 point) { kind == Finger ? input.TouchMove(0, point) : input.MouseMove(point); }
    void Lift(Vector2 point) {
        if (kind == Finger) return input.TouchUp(0, point);
        input.MouseMove(point);
        input.MouseUp(PointerButton::Left);
    }

    Input& input = Service<Input>();
    Kind kind = Mouse;
};

}  // namespace Engine

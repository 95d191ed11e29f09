#pragma once

#include <vector>

#include "engine/ui/PointerSource.h"

namespace Engine {

/// Plays two fingers for the mouse wheel, so that all that can be pinched can be zoomed. They come down on both sides
/// of the mouse, rest for a moment as real ones do, move apart or together, and are taken away without a tap or a
/// swipe.
class WheelPinch {
public:
    /// Notches away from the player spread the fingers.
    void Turn(Vector2 mouse, float notches);
    /// Adds the fingers of this frame, if there are any. A pointer among the others that is down ends the pinch.
    void AddFingers(std::vector<PointerState>& pointers, float seconds);

private:
    bool _isDown = false, _isNew = false;
    Vector2 _center;
    float _age = 0, _idle = 0;      ///< seconds since the first notch, and since the last
    float _reach = 0, _wanted = 0;  ///< of each finger from the centre, in pixels
};

}  // namespace Engine

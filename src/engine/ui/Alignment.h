#pragma once

#include "engine/maths/Vector.h"

namespace Engine {

/// The two directions in which rectangles have a size.
enum class Axis { Horizontal, Vertical };
constexpr Axis BothAxes[] = {Axis::Horizontal, Axis::Vertical};
constexpr float Along(const Vector2& v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}
constexpr float& Along(Vector2& v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}

/// Where something stands in a larger rectangle. Data files use the numbers.
enum class Alignment {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};

/// The share of the free room that lies left of (x) and below (y) what is aligned.
constexpr Vector2 RoomBefore(Alignment alignment) {
    return {float(int(alignment) % 3) / 2, 1 - float(int(alignment) / 3) / 2};
}

}  // namespace Engine

/*
 * Small value types for colours, rectangles, boxes and rays, usable in constant expressions. Rect
 * keeps a corner and Bounds a centre, and both work out their other corners on demand, so no
 * stored values can disagree.
 */
#pragma once

#include <algorithm>

#include "engine/maths/Vector.h"

namespace Engine {

/// Components from 0 to 1.
struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    static constexpr Color White() { return {1, 1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }

    friend constexpr bool operator==(const Color&, const Color&) = default;
    friend constexpr Color operator+(const Color& a, const Color& b) {
        return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
    }
    friend constexpr Color operator-(const Color& a, const Color& b) {
        return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
    }
    // Alpha is scaled as well. None of these operators clamps, so sums and products can leave the
    // range from 0 to 1.
    friend constexpr Color operator*(const Color& a, float factor) {
        return {a.r * factor, a.g * factor, a.b * factor, a.a * factor};
    }
    friend constexpr Color operator*(const Color& a, const Color& b) {
        return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
    }
};

/// An upright rectangle; `min` is the lower left corner.
struct Rect {
    // Contains needs a positive size on both axes; a rectangle of size zero contains no point, not
    // even `min`.
    Vector2 min, size;

    constexpr Vector2 Max() const { return min + size; }
    constexpr Vector2 Center() const { return min + size / 2; }
    /// The lower and left edges belong to the rectangle, the upper and right ones do not.
    constexpr bool Contains(Vector2 p) const { return p.x >= min.x && p.y >= min.y && p.x < Max().x && p.y < Max().y; }
    friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

/// An upright box.
struct Bounds {
    // `size` is the full extent, not half of it.
    Vector3 center, size;

    constexpr Vector3 Min() const { return center - size / 2; }
    constexpr Vector3 Max() const { return center + size / 2; }
    // Grows the box just enough to hold the point. On one axis, centre 0 and size 2 with a point
    // at 4 give low -1 and high 4, so centre 1.5 and size 5. Both corners are taken before
    // `center` changes, since Min and Max depend on it.
    constexpr void Include(const Vector3& p) {
        const Vector3 low{std::min(Min().x, p.x), std::min(Min().y, p.y), std::min(Min().z, p.z)};
        const Vector3 high{std::max(Max().x, p.x), std::max(Max().y, p.y), std::max(Max().z, p.z)};
        center = (low + high) / 2;
        size = high - low;
    }
    friend constexpr bool operator==(const Bounds&, const Bounds&) = default;
};

struct Ray {
    Vector3 origin, direction;  ///< the direction has length 1
    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

}  // namespace Engine

#pragma once

#include <algorithm>

#include "engine/maths/Vector.h"

/// Segments and upright rectangles in the plane. Whatever touches counts as inside or crossing.
class LineConverttoRectangleClass {
public:
    struct Line {
        Engine::Vector2 p1, p2;
    };
    /// Two opposite corners in any order.
    struct Rectangle {
        Engine::Vector2 p1, p2;

        float MinX() const { return std::min(p1.x, p2.x); }
        float MaxX() const { return std::max(p1.x, p2.x); }
        float MinY() const { return std::min(p1.y, p2.y); }
        float MaxY() const { return std::max(p1.y, p2.y); }
    };

    static bool PointInsideRectangle(Engine::Vector2 point, const Rectangle& rectangle);
    /// 1 to the left, -1 to the right, 0 on it.
    static int PointAtLineLeftRight(Engine::Vector2 point, const Line& line);
    /// Two segments of one straight line always do.
    static bool IsTwoLineIntersect(const Line& line1, const Line& line2);
    /// Generous: also true for a line that misses while a corner of its bounding box lies inside. Which marches are
    /// deleted depends on that.
    static bool IsLineIntersectRect(const Line& line, const Rectangle& rectangle);
    /// The same without lines that leave the whole rectangle on one side.
    static bool LineConverttoRectangle(const Line& line, const Rectangle& rectangle);
};

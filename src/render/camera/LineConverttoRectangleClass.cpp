/*
 * Tests segments against upright rectangles with coordinate comparisons and the signs of cross
 * products, keeping no state. The coarse test accepts too much, and LineConverttoRectangle runs it
 * first and then drops the lines that have every corner on one side.
 */
#include "render/camera/LineConverttoRectangleClass.h"

#include <cstdlib>

#include "engine/script/Hotfix.h"

bool LineConverttoRectangleClass::PointInsideRectangle(Engine::Vector2 point, const Rectangle& rectangle) {
    HOTFIX_STATIC(LineConverttoRectangleClass, PointInsideRectangle, point, rectangle);
    return point.x >= rectangle.MinX() && point.x <= rectangle.MaxX() && point.y >= rectangle.MinY() &&
           point.y <= rectangle.MaxY();
}

int LineConverttoRectangleClass::PointAtLineLeftRight(Engine::Vector2 point, const Line& line) {
    HOTFIX_STATIC(LineConverttoRectangleClass, PointAtLineLeftRight, point, line);
    const Engine::Vector2 a = line.p1 - point, b = line.p2 - point;
    // For the point (0, 0) and a line from (1, -1) up to (1, 1) this is 1 * 1 - (-1) * 1 = 2, so
    // the point lies to the left.
    const float cross = a.x * b.y - a.y * b.x;
    return (cross > 0) - (cross < 0);
}

bool LineConverttoRectangleClass::IsTwoLineIntersect(const Line& line1, const Line& line2) {
    HOTFIX_STATIC(LineConverttoRectangleClass, IsTwoLineIntersect, line1, line2);
    const auto reachesAcross = [](const Line& line, const Line& other) {
        // Negative when the ends lie on different sides, zero when an end lies on the other line,
        // which is why touching counts.
        return PointAtLineLeftRight(line.p1, other) * PointAtLineLeftRight(line.p2, other) <= 0;
    };
    return reachesAcross(line1, line2) && reachesAcross(line2, line1);
}

bool LineConverttoRectangleClass::IsLineIntersectRect(const Line& line, const Rectangle& rectangle) {
    HOTFIX_STATIC(LineConverttoRectangleClass, IsLineIntersectRect, line, rectangle);
    for (const Engine::Vector2 point : {line.p1, line.p2, {line.p1.x, line.p2.y}, {line.p2.x, line.p1.y}})
        if (PointInsideRectangle(point, rectangle)) return true;
    const Engine::Vector2 a = rectangle.p1, c = rectangle.p2, b{a.x, c.y}, d{c.x, a.y};
    for (const Line& edge : {Line{a, b}, Line{a, d}, Line{c, b}, Line{c, d}})
        if (IsTwoLineIntersect(line, edge)) return true;
    return false;
}

bool LineConverttoRectangleClass::LineConverttoRectangle(const Line& line, const Rectangle& rectangle) {
    HOTFIX_STATIC(LineConverttoRectangleClass, LineConverttoRectangle, line, rectangle);
    if (PointInsideRectangle(line.p1, rectangle) || PointInsideRectangle(line.p2, rectangle)) return true;
    if (!IsLineIntersectRect(line, rectangle)) return false;
    const Engine::Vector2 a = rectangle.p1, c = rectangle.p2;
    int sides = 0;
    for (const Engine::Vector2 corner : {a, c, {a.x, c.y}, {c.x, a.y}}) sides += PointAtLineLeftRight(corner, line);
    // Four corners strictly on one side add up to 4 or -4, while one on the line adds 0 and keeps
    // the sum short of that. The line (0, 3) to (3, 0) passes the coarse test for the rectangle
    // (0, 0) to (1, 1), but its sum is -4, so it is rejected here.
    return std::abs(sides) != 4;
}

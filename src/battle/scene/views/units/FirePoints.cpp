/*
 * Deals out the points in a circle: with three of them 1, 2, 0, 1.
 */
#include "battle/scene/views/units/FirePoints.h"

void FirePoints::Clear() {
    _points.clear();
    _fireIndex = 0;
}

Engine::Transform* FirePoints::Next() {
    if (_points.empty()) return nullptr;
    _fireIndex = (_fireIndex + 1) % _points.size();
    return _points[_fireIndex];
}

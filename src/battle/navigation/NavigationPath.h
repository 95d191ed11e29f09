#pragma once

#include <array>
#include <cstddef>

#include "battle/maths/PointValue.h"

/// The corners of a way over the water, the start first. It needs no heap.
struct NavigationPath {
    static constexpr int _maxPathPoints = 256;

    std::array<PointValue, _maxPathPoints> points;
    int count = 0;

    /// The corner to steer for from `position`: the first after the start, or the next when the squared distance to
    /// that is below `sqrReach`. Only for a path that has a corner between its ends.
    BattleField::Utility::Vector3 NextCorner(const BattleField::Utility::Vector3& position, float sqrReach) const {
        return points[(position - points[1].Vector()).sqrMagnitude() < sqrReach ? 2 : 1];
    }
    bool HasCorners() const { return count > 2; }
};

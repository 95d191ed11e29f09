/*
 * Does the arithmetic of distances and turns in the x-z plane, without any state. The turning
 * methods first bring a difference within one turn, then add a part of it to the start angle, so
 * their results may lie outside 0 to 360.
 */
#include "base/scene/ambience/WindingUtility.h"

#include <algorithm>

#include "engine/script/Hotfix.h"

using Engine::Vector3;

namespace {

/// From 0 up to 360.
float WithinOneTurn(float degrees) {
    // Floor rounds down, so -30 becomes 330, where a plain remainder would stay negative.
    return degrees - std::floor(degrees / 360) * 360;
}

}  // namespace

float WindingUtility::DistanceSqr(Vector3 a, Vector3 b) {
    HOTFIX_STATIC(WindingUtility, DistanceSqr, a, b);
    return (a.x - b.x) * (a.x - b.x) + (a.z - b.z) * (a.z - b.z);
}

bool WindingUtility::IsInRange(Vector3 a, Vector3 b, float range) {
    HOTFIX_STATIC(WindingUtility, IsInRange, a, b, range);
    // Comparing squares saves the root; a point exactly at the range counts as inside.
    return DistanceSqr(a, b) <= range * range;
}

float WindingUtility::CalculateAngle(Vector3 from, Vector3 to) {
    HOTFIX_STATIC(WindingUtility, CalculateAngle, from, to);
    const float angle = std::atan2(to.z - from.z, to.x - from.x) * MagicNumber;
    // atan2 gives -180 to 180, and what lies below -90 moves up a turn: -135 becomes 225.
    return angle < -90 ? angle + 360 : angle;
}

float WindingUtility::CalculatePointSide(Vector3 l1, Vector3 l2, Vector3 p) {
    HOTFIX_STATIC(WindingUtility, CalculatePointSide, l1, l2, p);
    // The sign of a cross product: for l1 (0, 0), l2 (1, 0) and p (0, 1), as x and z, the sum is
    // 1, so p is on the left.
    return l1.x * l2.z + (l1.z - l2.z) * p.x + (l2.x - l1.x) * p.z - l1.z * l2.x < 0 ? -1 : 1;
}

Vector3 WindingUtility::AngleToDirection(float angle) {
    HOTFIX_STATIC(WindingUtility, AngleToDirection, angle);
    return {std::cos(angle * PerDegree), 0, std::sin(angle * PerDegree)};
}

float WindingUtility::DeltaAngle(float from, float to) {
    HOTFIX_STATIC(WindingUtility, DeltaAngle, from, to);
    const float way = WithinOneTurn(to - from);
    // From 10 to 350 the way is 340, which becomes -20. An exact half turn stays 180 in both
    // directions.
    return way > 180 ? way - 360 : way;
}

float WindingUtility::LerpAngle(float from, float to, float rate) {
    HOTFIX_STATIC(WindingUtility, LerpAngle, from, to, rate);
    return from + DeltaAngle(from, to) * std::clamp(rate, 0.0f, 1.0f);
}

float WindingUtility::ClockWiseAngle(float from, float to, float rate, bool clockwise) {
    HOTFIX_STATIC(WindingUtility, ClockWiseAngle, from, to, rate, clockwise);
    // From 10 to 350 it is -20 clockwise and 340 the other way.
    return from + (clockwise ? -WithinOneTurn(from - to) : WithinOneTurn(to - from)) * std::clamp(rate, 0.0f, 1.0f);
}

#pragma once

#include "engine/maths/Vector.h"

/// Geometry on the water: heights count for nothing. Angles are degrees, 0 along +x and 90 along +z.
struct WindingUtility {
    static constexpr float PerDegree = Engine::RadiansPerDegree;
    static constexpr float MagicNumber = 57.29578f;  ///< degrees in a radian

    static float DistanceSqr(Engine::Vector3 a, Engine::Vector3 b);
    static bool IsInRange(Engine::Vector3 a, Engine::Vector3 b, float range);
    /// From -90 up to 270; 0 for equal points.
    static float CalculateAngle(Engine::Vector3 from, Engine::Vector3 to);
    /// 1 to the left of the line from l1 to l2 and on it, -1 to its right.
    static float CalculatePointSide(Engine::Vector3 l1, Engine::Vector3 l2, Engine::Vector3 p);
    static Engine::Vector3 AngleToDirection(float angle);

    /// The shorter way round, from -180 to 180.
    static float DeltaAngle(float from, float to);
    /// This part of the shorter way; the rate is held between 0 and 1.
    static float LerpAngle(float from, float to, float rate);
    /// The same the given way round, as seen from above.
    static float ClockWiseAngle(float from, float to, float rate, bool clockwise);
};

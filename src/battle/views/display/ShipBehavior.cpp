/*
 * Plane geometry for the states that steer a ship: turning a heading, stepping ahead, testing
 * arrival and blending directions. The methods keep nothing between calls, so callers store the
 * returned heading, position and counter themselves. Headings are expected as unit vectors,
 * because dot products are read as cosines.
 */
#include "battle/views/display/ShipBehavior.h"

#include <algorithm>
#include <cmath>

#include "engine/script/Hotfix.h"

namespace AISystem {

using Engine::Vector2;

Vector2 ShipBehavior::ProcessFaceTarget(Vector2 selfDirection, Vector2 selfPosition, Vector2 targetPosition,
                                        float rotateSpeed, float deltaTime) {
    HOTFIX_STATIC(ShipBehavior, ProcessFaceTarget, selfDirection, selfPosition, targetPosition, rotateSpeed, deltaTime);
    constexpr float Astern = -0.9999f;
    Vector2 wanted = Normalized(targetPosition - selfPosition);
    const float agreement = Dot(selfDirection, wanted);
    if (wanted == Vector2() || agreement >= 1) return selfDirection;
    // The cap at 1 keeps a long frame from turning past the target. Speed 5 and 0.02 seconds give
    // 0.05, which turns a heading about 3 degrees towards a target at a right angle.
    const float part = std::min(rotateSpeed * 0.5f * deltaTime, 1.0f);
    // Halfway to the opposite direction there is none, so the turn begins to one side.
    if (agreement < Astern && part < 1) {
        // For heading (0, 1) this is (1, 0); the side nearer the target wins, and a tie goes
        // right.
        const Vector2 right{selfDirection.y, -selfDirection.x};
        wanted = Dot(right, wanted) >= 0 ? right : -right;
    }
    return Normalized(selfDirection + (wanted - selfDirection) * part);
}

bool ShipBehavior::ProcessTrackMovement(Vector2 selfDirection, float deltaTime, Vector2 targetPosition,
                                        float maxMoveSpeed, float moveAccelerationSpeed, float& outMoveAccTime,
                                        Vector2& outDestPosition) {
    HOTFIX_STATIC(ShipBehavior, ProcessTrackMovement, selfDirection, deltaTime, targetPosition, maxMoveSpeed,
                  moveAccelerationSpeed, outMoveAccTime, outDestPosition);
    constexpr float ApproachRange = 10;
    outMoveAccTime += deltaTime;
    outDestPosition += selfDirection * maxMoveSpeed;
    return Distance(outDestPosition, targetPosition) <= ApproachRange;
}

bool ShipBehavior::CheckLineMoveArrive(Vector2 currentPosition, Vector2 targetPosition, Vector2 nextPosition,
                                       float approachRange) {
    HOTFIX_STATIC(ShipBehavior, CheckLineMoveArrive, currentPosition, targetPosition, nextPosition, approachRange);
    return ArrivesStraight(currentPosition, targetPosition, nextPosition, approachRange);
}

Vector2 ShipBehavior::Slerp(Vector2 first, Vector2 second, float ratio) {
    HOTFIX_STATIC(ShipBehavior, Slerp, first, second, ratio);
    // Rounding can push the dot product just past 1, where acos gives NaN, hence the clamp. Unlike
    // in Lerp, the ratio counts for the second direction.
    const float cosine = Clamp(Dot(first, second), -1, 1), angle = std::acos(cosine) * ratio;
    return first * std::cos(angle) + Normalized(second - first * cosine) * std::sin(angle);
}

}  // namespace AISystem

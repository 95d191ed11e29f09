/*
 * Places the shot by time instead of speed: it stands at the point of an arc that fits the part of
 * its life that has passed, and the arc follows the target's current place. The height rate is
 * fixed at launch.
 */
#include "battle/scene/views/weapons/HighFlyClientUnit.h"

#include <algorithm>

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(BattleField::HighFlyClientUnit);

namespace BattleField {

using Engine::Vector3;

void HighFlyClientUnit::OnLaunched() {
    HOTFIX(OnLaunched);
    BaseFlyClientUnit::OnLaunched();
    if (!useSlerpHeight) return;
    ClampSlerpHeight();
    // The point at part 0 is the launch position itself and gives no direction, so this takes one
    // just after it.
    LookAt(PointAt(0.02f));
}

void HighFlyClientUnit::ClampSlerpHeight() {
    HOTFIX(ClampSlerpHeight);
    slerpHeightRate = 1;
    const float range = maxDistance - minDistance;
    if (range == 0) return CommonUtility::Debug::LogWarning("ClampSlerpHeight if (maxDistance - minDistance == 0)");
    const float distance = Distance(launchPosition, attackTargetPosition);
    // With distances from 0 to 20, a target at 10 gives 0.5, squared 0.25: a quarter of the way
    // from the near rate to the far one.
    const float part = std::clamp((distance - minDistance) / range, 0.0f, 1.0f);
    slerpHeightRate = Engine::Mix(minDistanceSlerpRate.Get(), maxDistanceSlerpRate.Get(), part * part);
}

Vector3 HighFlyClientUnit::PointAt(float part) const {
    HOTFIX(PointAt, part);
    Vector3 center = (attackTargetPosition + launchPosition) * 0.5f;
    // The centre lies below the gun, so turning around it from one end to the other lifts the path
    // into an arc.
    center.y = launchPosition.y - slerpHeightRate;
    return center + Slerp(launchPosition - center, attackTargetPosition - center, std::min(part, 1.0f));
}

void HighFlyClientUnit::UpdateDirection(float step) {
    HOTFIX(UpdateDirection, step);
    if (!useSlerpHeight) return BaseFlyClientUnit::UpdateDirection(step);
    const float part = (LunchedTime() + step) / expectedLifeTime;
    // Looks at the place one step ahead; past the end it keeps its heading.
    if (part <= 1) TurnTowards(PointAt(part), step);
}

void HighFlyClientUnit::MissileMove(float step) {
    HOTFIX(MissileMove, step);
    if (!useSlerpHeight) return BaseFlyClientUnit::MissileMove(step);
    GetTransform().SetPosition(PointAt(LunchedTime() / expectedLifeTime));
}

}  // namespace BattleField

/*
 * Flies a shot by speed and turn rate. Each step first turns the shot towards the target and then
 * moves it along its own forward axis, so the turn shapes the path.
 */
#include "battle/scene/views/weapons/BaseFlyClientUnit.h"

#include <algorithm>

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(BattleField::BaseFlyClientUnit);

namespace BattleField {

using Engine::Vector3;

void BaseFlyClientUnit::OnLaunched() {
    HOTFIX(OnLaunched);
    bulletSpeed = weaponUnit->UnitSetting()->Speed;
    rocketTurnSpeedValue = rocketTurnSpeed->x;
    body->Play(emitSound);
}

void BaseFlyClientUnit::Advance(float step) {
    HOTFIX(Advance, step);
    UpdateDirection(step);
    MissileMove(step);
}

void BaseFlyClientUnit::UpdateDirection(float step) {
    HOTFIX(UpdateDirection, step);
    // Half the speed is the way of half a second: at 20 units a second the fast turn starts within
    // 10 units, and max keeps it from then on.
    if (Distance(GetTransform().Position(), attackTargetPosition) < bulletSpeed / 2)
        rocketTurnSpeedValue = std::max(rocketTurnSpeedValue, rocketTurnSpeed->y);
    TurnTowards(attackTargetPosition, step);
}

void BaseFlyClientUnit::TurnTowards(const Vector3& point, float step) {
    HOTFIX(TurnTowards, point, step);
    constexpr float Reached = 0.01f;
    const Vector3 way = point - GetTransform().Position();
    if (Length(way) <= Reached) return;
    GetTransform().SetRotation(
        RotateTowards(GetTransform().Rotation(), Engine::Quaternion::LookRotation(way), rocketTurnSpeedValue * step));
}

void BaseFlyClientUnit::MissileMove(float step) {
    HOTFIX(MissileMove, step);
    Vector3 way = attackTargetPosition - GetTransform().Position();
    way.y = 0;
    // The square makes far shots hurry from the start and near ones keep their speed.
    const float needed = Dot(way, way) / (bulletSpeed * bulletSpeed);
    const float maxSpeed = weaponUnit->UnitSetting()->Speed * maxSpeedRate;
    // At speed 10 and 20 units away, needed is 400 / 100 = 4; with 2 s left the speed would double
    // to 20, but it stops at maxSpeed and never drops. OnUpdate calls Advance with time left, so
    // the divisor is above 0.
    if (needed > weaponRemainingTime)
        bulletSpeed =
            std::clamp(bulletSpeed * needed / weaponRemainingTime, bulletSpeed, std::max(bulletSpeed, maxSpeed));
    GetTransform().SetPosition(GetTransform().Position() + GetTransform().Forward() * (bulletSpeed * step));
}

}  // namespace BattleField

#pragma once

#include "battle/scene/views/weapons/WeaponBase.h"

namespace BattleField {

/// A shot that flies: it steers at its target, and speeds up when it would be late.
class BaseFlyClientUnit : public WeaponBase {
public:
    /// Degrees a second: at first, and from half a second's flight before the target on.
    Engine::Field<Engine::Vector2> rocketTurnSpeed{this, "rocketTurnSpeed", {180, 720}};
    Engine::Field<float> maxSpeedRate{this, "maxSpeedRate", 1};  ///< how many times its speed it may reach

protected:
    void OnLaunched() override;
    void Advance(float step) override;
    virtual void UpdateDirection(float step);
    virtual void MissileMove(float step);

    void TurnTowards(const Engine::Vector3& point, float step);

    float rocketTurnSpeedValue = 0;

private:
    float bulletSpeed = 0;  ///< units a second
};

}  // namespace BattleField

#pragma once

#include "battle/scene/views/display/BaseWeapon.h"

namespace WeaponSystem {

/// Turns towards the enemy, faster and faster, and hits when it arrives or its time is over.
class MissileWeapon : public BaseWeapon {
public:
    float StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) override;
    float GetDestHitTime() const override { return 2; }

protected:
    void SetUp() override;
    void ProcessUpdate(float deltaTime) override;

private:
    void OnHit();

    Engine::Field<Engine::SceneObject> _missleBody{this, "_missleBody", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _fireEffect{this, "_fireEffect", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _smokeEffect{this, "_smokeEffect", Engine::Unset::StaysEmpty};
    Engine::Field<float> _RotateAddRatioSpeed{this, "_RotateAddRatioSpeed", 1};
    Engine::Field<float> _moveAccelerationSpeed{this, "_moveAccelerationSpeed", 1};
    Engine::Field<float> _maxMoveSpeed{this, "_maxMoveSpeed", 400};
    Engine::Field<float> _maxLifeTime{this, "_maxLifeTime", 10};  ///< in seconds
    // In seconds; below 0 when the turn or the flight is over.
    float _ratioAccRatioTime = -1, _moveAccTime = -1, _trackRestTime = -1;
};

}  // namespace WeaponSystem

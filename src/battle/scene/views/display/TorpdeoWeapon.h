/*
 * Declares a shot that keeps to one depth and gathers speed as it runs, with its optional parts
 * and its tuning values set as fields.
 */
#pragma once

#include "battle/scene/views/display/BaseWeapon.h"

namespace WeaponSystem {

/// Runs below the surface, straight at the enemy.
class TorpdeoWeapon : public BaseWeapon {
public:
    float StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) override;
    // A fixed answer, whatever the distance; the run itself ends on arrival.
    float GetDestHitTime() const override { return 2; }

protected:
    void SetUp() override;
    void ProcessUpdate(float deltaTime) override;

private:
    Engine::Field<Engine::SceneObject> _torpdeoBody{this, "_torpdeoBody", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _torpdeoEffect{this, "_torpdeoEffect", Engine::Unset::StaysEmpty};
    Engine::Field<float> _moveAccelerationSpeed{this, "_moveAccelerationSpeed", 1};
    Engine::Field<float> _maxMoveSpeed{this, "_maxMoveSpeed", 400};
    // StartFight sets it to 0, so that each shot gathers speed afresh.
    float _moveAccTime = -1;  ///< in seconds
};

}  // namespace WeaponSystem

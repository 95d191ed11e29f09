#pragma once

#include "battle/scene/views/display/BaseWeapon.h"
#include "engine/view/LineRenderer.h"

namespace WeaponSystem {

/// Gathers its light, then shines at the enemy.
class LaserWeapon : public BaseWeapon {
public:
    float StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) override;
    float GetDestHitTime() const override { return _cohesionTime; }

protected:
    void SetUp() override;
    void ProcessUpdate(float deltaTime) override;

private:
    void ShowLine(bool show);

    Engine::Field<Engine::LineRenderer> _laserBody{this, "_laserBody"};
    Engine::Field<Engine::SceneObject> _cohesionEffect{this, "_cohesionEffect"};
    Engine::Field<float> _cohesionTime{this, "_cohesionTime"};  ///< in seconds, like the next one
    Engine::Field<float> _laserTime{this, "_laserTime"};
    // Below 0 while the phase does not run.
    float _restCohesionTime = -1, _restLaserTime = -1;
};

}  // namespace WeaponSystem

/*
 * Declares a weapon that is also the display of its own flight. The order of calls matters: the
 * carrier is set first, SetUp passes it to the processor, StartFight names the enemy and
 * StartAttack begins the flight.
 */
#pragma once

#include "battle/scene/views/display/AirplaneProcessor.h"
#include "battle/scene/views/display/BaseWeapon.h"

namespace WeaponSystem {

/// A carrier's plane, with a weapon of its own. StartFight arms it, StartAttack launches it.
class AirPlaneWeapon : public BaseWeapon, public AirplaneLogic::IDisplayInterface {
public:
    /// Before it starts.
    void SetBehaviorInterface(AirplaneLogic::IAirplaneBehavior& carrier) { _airplaneBehaviorInterface = &carrier; }

    float StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) override;
    void StartAttack();
    // Fixed, whatever the distance to the enemy.
    float GetDestHitTime() const override { return 3; }

    void FireEnemy() override;
    void OnFinishDown() override;

    void OnDestroyed() override;

protected:
    void SetUp() override;
    void ProcessUpdate(float deltaTime) override;

private:
    Engine::Field<Engine::SceneObject> _airplaneBody{this, "_airplaneBody", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _airplaneTrail{this, "_airplaneTrail", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _airplaneEffect{this, "_airplaneEffect", Engine::Unset::StaysEmpty};
    // Made in SetUp from a template; without one it stays empty and FireEnemy does nothing.
    Engine::Ref<BaseWeapon> _targetWeapon;
    AirplaneLogic::AirplaneProcessor _airplaneProcessor;
    // Read once, in SetUp, so a carrier set later does not reach the processor.
    Engine::Ref<AirplaneLogic::IAirplaneBehavior> _airplaneBehaviorInterface;
};

}  // namespace WeaponSystem

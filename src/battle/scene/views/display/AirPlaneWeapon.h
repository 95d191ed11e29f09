#pragma once

#include "battle/scene/views/display/AirplaneProcessor.h"
#include "battle/scene/views/display/BaseWeapon.h"
#include "engine/template/Template.h"

namespace WeaponSystem {

/// A carrier's plane, with a weapon of its own. StartFight arms it, StartAttack launches it.
class AirPlaneWeapon : public BaseWeapon, public AirplaneLogic::IDisplayInterface {
public:
    /// Before it starts.
    void SetBehaviorInterface(AirplaneLogic::IAirplaneBehavior& carrier) { _airplaneBehaviorInterface = &carrier; }

    float StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) override;
    void StartAttack();
    float GetDestHitTime() const override { return 3; }

    void FireEnemy() override;
    void OnFinishDown() override;

    void OnStart() override;
    void OnFrame() override;

private:
    Engine::Field<std::shared_ptr<Engine::Template>> _shootFireTemplate{this, "_shootFireTemplate"};  ///< of its weapon
    Engine::Ref<BaseWeapon> _targetWeapon;
    Engine::Ref<AISystem::ShipAI> _enemyAI;  ///< may end while the plane is on its way
    AirplaneLogic::AirplaneProcessor _airplaneProcessor;
    Engine::Ref<AirplaneLogic::IAirplaneBehavior> _airplaneBehaviorInterface;
};

}  // namespace WeaponSystem

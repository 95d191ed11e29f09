#include "battle/scene/views/display/AirPlaneWeapon.h"

#include "battle/scene/views/display/ShipDisplay.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WeaponSystem::AirPlaneWeapon);

namespace WeaponSystem {

void AirPlaneWeapon::OnStart() {
    HOTFIX(OnStart);
    BaseWeapon::OnStart();
    if (_shootFireTemplate.Get()) _targetWeapon = _shootFireTemplate.Get()->Instantiate().Get<BaseWeapon>();
    const auto data = std::make_shared<AirplaneLogic::AirplaneProcessorInitData>();
    data->AirplaneBehaviorInterface = _airplaneBehaviorInterface;
    data->DisplayInterface = this;
    data->SelfTransform = GetTransform();
    _airplaneProcessor.Initialize(data);
}

float AirPlaneWeapon::StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) {
    HOTFIX(StartFight, startTransform, enemyAI);
    _enemyAI = enemyAI;
    if (auto* const enemy = dynamic_cast<ShipDisplay*>(enemyAI.DisplayInterface))
        _airplaneProcessor.SetTargetTransform(enemy->GetTransform());
    _airplaneProcessor.SetOwnerShipTransform(startTransform);
    return BaseWeapon::StartFight(startTransform, enemyAI);
}

void AirPlaneWeapon::StartAttack() {
    HOTFIX(StartAttack);
    _airplaneProcessor.ChangeState("Raise");
}

void AirPlaneWeapon::OnFrame() {
    HOTFIX(OnFrame);
    _airplaneProcessor.Update(GetRuntime().Time().delta);
}

void AirPlaneWeapon::FireEnemy() {
    HOTFIX(FireEnemy);
    if (_targetWeapon && _enemyAI) _targetWeapon->StartFight(GetTransform(), *_enemyAI);
}

void AirPlaneWeapon::OnFinishDown() {
    HOTFIX(OnFinishDown);
    GetObject().SetActive(false);
}

}  // namespace WeaponSystem

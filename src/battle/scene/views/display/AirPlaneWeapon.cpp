/*
 * Lets an AirplaneProcessor fly the plane and serves as its display. SetUp hands over the
 * transform and the interfaces, StartFight the target and the owner ship, and StartAttack enters
 * the "Raise" state. ProcessUpdate drives the processor, which can call FireEnemy and OnFinishDown
 * through IDisplayInterface.
 */
#include "battle/scene/views/display/AirPlaneWeapon.h"

#include "battle/scene/views/display/ShipDisplay.h"
#include "battle/views/display/ShipAI.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WeaponSystem::AirPlaneWeapon);

namespace WeaponSystem {

void AirPlaneWeapon::SetUp() {
    HOTFIX(SetUp);
    // Without a scene interface the parts are left as they are, but the weapon and the processor
    // are still set up.
    if (const auto& scene = WeaponSystemInterface()) {
        if (_airplaneBody) scene->SetupAirplaneMeshBody(*_airplaneBody);
        if (_airplaneEffect) scene->SetupAirplaneEffect(*_airplaneEffect);
        if (_airplaneTrail) scene->SetupAirplaneTrailRender(*_airplaneTrail);
    }
    if (_shootFireTemplate.Get()) _targetWeapon = _shootFireTemplate.Get()->Instantiate().Get<BaseWeapon>();
    const auto data = std::make_shared<AirplaneLogic::AirplaneProcessorInitData>();
    data->AirplaneBehaviorInterface = _airplaneBehaviorInterface;
    data->DisplayInterface = this;
    data->SelfTransform = GetTransform();
    _airplaneProcessor.Initialize(data);
}

float AirPlaneWeapon::StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) {
    HOTFIX(StartFight, startTransform, enemyAI);
    const float hitTime = BaseWeapon::StartFight(startTransform, enemyAI);
    // Set only if there is a display for the enemy; the owner ship is set in either case.
    if (_enemyShipDisplay) _airplaneProcessor.SetTargetTransform(_enemyShipDisplay->GetTransform());
    _airplaneProcessor.SetOwnerShipTransform(startTransform);
    return hitTime;
}

void AirPlaneWeapon::StartAttack() {
    HOTFIX(StartAttack);
    // Kept apart from StartFight because the carrier first waits for its doors to open.
    _airplaneProcessor.ChangeState("Raise");
}

void AirPlaneWeapon::ProcessUpdate(float deltaTime) {
    HOTFIX(ProcessUpdate, deltaTime);
    _airplaneProcessor.Update(deltaTime);
}

void AirPlaneWeapon::FireEnemy() {
    HOTFIX(FireEnemy);
    // The shot starts from the plane's own transform, not from the carrier's.
    if (_targetWeapon && _enemyAI) _targetWeapon->StartFight(GetTransform(), *_enemyAI);
}

void AirPlaneWeapon::OnFinishDown() {
    HOTFIX(OnFinishDown);
    GetObject().SetActive(false);
}

void AirPlaneWeapon::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The processor was given a pointer to this object as its display, so it is released along
    // with it.
    _airplaneProcessor.Release();
}

}  // namespace WeaponSystem

/*
 * Opens the doors of a carrier, waits until they have moved and then launches its plane.
 * StartWeapon starts the countdown and OnFrame ends it. The doors close once the plane flies, open
 * for its landing and close behind it.
 */
#include "battle/scene/views/display/AirShipDisplay.h"

#include "battle/scene/views/display/AirPlaneWeapon.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(AirShipDisplay);

using WeaponSystem::AirPlaneWeapon;

void AirShipDisplay::OnStart() {
    HOTFIX(OnStart);
    ShipDisplay::OnStart();
    if (_targetAnimator) _motionLength = _targetAnimator->GetCurrent().length;
    // Has to happen before the plane's SetUp, which reads the carrier.
    if (auto* const plane = dynamic_cast<AirPlaneWeapon*>(_targetWeapon.Get())) plane->SetBehaviorInterface(*this);
}

float AirShipDisplay::StartWeapon(AISystem::ShipAI& targetAI) {
    HOTFIX(StartWeapon, targetAI);
    MoveDoors(true);
    _restOpenDoorTime = _motionLength;
    // The hit comes later by the opening of the doors: 3 from the base and a motion of 1.5 give
    // 4.5.
    return ShipDisplay::StartWeapon(targetAI) + _restOpenDoorTime;
}

void AirShipDisplay::OnFrame() {
    HOTFIX(OnFrame);
    // Below 0 no countdown runs. A rest of 0.02 and a frame of 0.03 give -0.01, which launches the
    // plane; the -1 then keeps the next frame from launching it again.
    if (_restOpenDoorTime < 0) return;
    _restOpenDoorTime -= GetRuntime().Time().delta;
    if (_restOpenDoorTime > 0) return;
    _restOpenDoorTime = -1;
    if (auto* const plane = dynamic_cast<AirPlaneWeapon*>(_targetWeapon.Get())) plane->StartAttack();
}

void AirShipDisplay::OnStartFly() {
    HOTFIX(OnStartFly);
    MoveDoors(false);
}

void AirShipDisplay::OnStartDown() {
    HOTFIX(OnStartDown);
    MoveDoors(true);
}

void AirShipDisplay::OnFinishDown() {
    HOTFIX(OnFinishDown);
    MoveDoors(false);
}

void AirShipDisplay::MoveDoors(bool isOpen) const {
    HOTFIX(MoveDoors, isOpen);
    if (_targetAnimator) _targetAnimator->SetFlag("apron_state", isOpen);
}

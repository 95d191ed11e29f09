/*
 * Carries what the shots have in common: where they start, whom they are fired at and where that
 * enemy was last seen. StartFight puts the weapon at the gun and shows it; from then on OnFrame
 * renews the enemy's place and passes the frame to ProcessUpdate, in which a derived weapon moves
 * or times itself.
 */
#include "battle/scene/views/display/BaseWeapon.h"

#include <algorithm>

#include "battle/scene/views/display/ShipDisplay.h"
#include "battle/views/display/ShipAI.h"
#include "battle/views/display/ShipBehavior.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WeaponSystem::BaseWeapon);

namespace WeaponSystem {

using Engine::Vector3;

namespace {

struct SceneOfWeapons {
    Engine::Ref<IWeaponSystem> scene;
};

}  // namespace

Engine::Ref<IWeaponSystem>& BaseWeapon::WeaponSystemInterface() {
    HOTFIX_STATIC(BaseWeapon, WeaponSystemInterface);
    return Engine::Service<SceneOfWeapons>().scene;
}

void BaseWeapon::Prepare() {
    // A shot may be fired before the weapon's first frame.
    if (std::exchange(_isPrepared, true)) return;
    // Has to come before StartFight shows the weapon. If it were left to a later OnStart, it would
    // hide a shot already on its way.
    GetObject().SetActive(false);
    SetUp();
}

float BaseWeapon::StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) {
    HOTFIX(StartFight, startTransform, enemyAI);
    Prepare();
    _startTransform = startTransform;
    _enemyAI = enemyAI;
    AISystem::IDisplay* const display = enemyAI.DisplayInterface;
    _enemyShipDisplay = display ? &dynamic_cast<ShipDisplay&>(*display) : nullptr;
    _StartPosition = startTransform.Position();
    _StartRotation = startTransform.Rotation();
    ReturnToStart();
    GetObject().SetActive(true);
    return GetDestHitTime();
}

void BaseWeapon::ReturnToStart() {
    GetTransform().SetLocalPosition(_StartPosition);
    GetTransform().SetLocalRotation(_StartRotation);
}

void BaseWeapon::OnFrame() {
    HOTFIX(OnFrame);
    constexpr float HeightOfHit = 30;
    // Once the enemy is gone or has finished breaking apart, the last place stays, so the shot
    // still has somewhere to go.
    if (_enemyAI && _enemyShipDisplay && !_enemyAI->IsFinishBroken()) {
        const Engine::Transform& enemy = _enemyShipDisplay->GetTransform();
        _lastEnemyPosition = enemy.LocalPosition() + Vector3{0, HeightOfHit, 0};
        _lastEnemyRotation = enemy.LocalRotation();
    }
    ProcessUpdate(GetRuntime().Time().delta);
}

// The step follows the nose as it is now, so callers turn the weapon first. The speed grows with
// the time in outMoveAccTime: at an acceleration of 100 and a limit of 400, a step is 150 units
// after 1.5 seconds and 400 from 4 seconds on.
bool BaseWeapon::ProcessTrackMovement(const Engine::Transform& transform, float deltaTime,
                                      const Vector3& targetPosition, float maxMoveSpeed, float moveAccelerationSpeed,
                                      float& outMoveAccTime, Vector3& destPosition) {
    HOTFIX_STATIC(BaseWeapon, ProcessTrackMovement, transform, deltaTime, targetPosition, maxMoveSpeed,
                  moveAccelerationSpeed, outMoveAccTime, destPosition);
    constexpr float ApproachRange = 10;
    outMoveAccTime += deltaTime;
    const Vector3 next =
        destPosition + transform.Forward() * std::min(maxMoveSpeed, outMoveAccTime * moveAccelerationSpeed);
    if (AISystem::ArrivesStraight(destPosition, targetPosition, next, ApproachRange)) return true;
    destPosition = next;
    return false;
}

}  // namespace WeaponSystem

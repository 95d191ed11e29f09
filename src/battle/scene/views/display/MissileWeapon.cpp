/*
 * Steers a missile at the enemy's last known place: each frame of the flight turns it, then moves
 * it along its nose, until it arrives or its lifetime runs out. _trackRestTime is both the clock
 * and the sign that a flight is on; StartFight sets it and OnHit takes it back to -1.
 */
#include "battle/scene/views/display/MissileWeapon.h"

#include <algorithm>

#include "core/state/StateMachine.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WeaponSystem::MissileWeapon);

namespace WeaponSystem {

void MissileWeapon::SetUp() {
    HOTFIX(SetUp);
    const auto& scene = WeaponSystemInterface();
    if (!scene) return;
    if (_missleBody) scene->SetupMissileMeshBody(*_missleBody);
    if (_fireEffect) scene->SetupMissileFireEffect(*_fireEffect);
    if (_smokeEffect) scene->SetupMissileSmokeEffect(*_smokeEffect);
}

// The time answered is the fixed one of GetDestHitTime. The flight is not bound to it and may last
// until _maxLifeTime.
float MissileWeapon::StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) {
    HOTFIX(StartFight, startTransform, enemyAI);
    const float hitTime = BaseWeapon::StartFight(startTransform, enemyAI);
    _ratioAccRatioTime = 0;
    _moveAccTime = 0;
    _trackRestTime = _maxLifeTime;
    if (const auto& scene = WeaponSystemInterface())
        scene->PlayMissileShootFireEffect(_shootFireTemplate, _StartPosition, _StartRotation, 1);
    return hitTime;
}

void MissileWeapon::ProcessUpdate(float deltaTime) {
    HOTFIX(ProcessUpdate, deltaTime);
    // Needed for a weapon without a hit template, which stays active after OnHit and must not set
    // off again.
    if (_trackRestTime < 0) return;
    _trackRestTime = std::max(_trackRestTime - deltaTime, 0.0f);
    // A missile that never arrives ends here as a hit, so its effect is still played at the
    // enemy's place.
    if (_trackRestTime == 0) {
        OnHit();
        return;
    }
    Engine::Vector3 position = GetTransform().LocalPosition();
    // Turning comes before moving, because ProcessTrackMovement steps along the nose.
    StateMachine::State::ProcessFaceTarget(GetTransform(), position, deltaTime, _RotateAddRatioSpeed,
                                           _lastEnemyPosition, _ratioAccRatioTime);
    if (ProcessTrackMovement(GetTransform(), deltaTime, _lastEnemyPosition, _maxMoveSpeed, _moveAccelerationSpeed,
                             _moveAccTime, position))
        OnHit();
    else
        GetTransform().SetLocalPosition(position);
}

void MissileWeapon::OnHit() {
    HOTFIX(OnHit);
    _trackRestTime = -1;
    ReturnToStart();
    // Without a hit template the missile stays in sight at its start, and no effect is played.
    if (!_hitTemplate.Get()) return;
    GetObject().SetActive(false);
    if (const auto& scene = WeaponSystemInterface())
        scene->PlayMissileHitEffect(_hitTemplate, _lastEnemyPosition, _lastEnemyRotation, 1);
}

}  // namespace WeaponSystem

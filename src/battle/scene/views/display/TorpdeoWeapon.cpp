/*
 * Sends a torpedo level through the water towards the enemy's last known place. StartFight lowers
 * it to its running depth, and ProcessUpdate aims and moves it each frame until it arrives, then
 * hides it and has the scene play the hit. No lifetime limits the run.
 */
#include "battle/scene/views/display/TorpdeoWeapon.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WeaponSystem::TorpdeoWeapon);

namespace WeaponSystem {

using Engine::Vector3;

namespace {

// Used for the torpedo and for its target alike, so that the way between them stays level.
constexpr float TorpedoHeight = -30;

}  // namespace

void TorpdeoWeapon::SetUp() {
    HOTFIX(SetUp);
    const auto& scene = WeaponSystemInterface();
    if (!scene) return;
    if (_torpdeoBody) scene->SetupTorpdeoMeshBody(*_torpdeoBody);
    if (_torpdeoEffect) scene->SetupTorpdeoEffect(*_torpdeoEffect);
}

float TorpdeoWeapon::StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) {
    HOTFIX(StartFight, startTransform, enemyAI);
    const float hitTime = BaseWeapon::StartFight(startTransform, enemyAI);
    _moveAccTime = 0;
    const Vector3& start = GetTransform().LocalPosition();
    // The base has just put the weapon at the gun's height, so this must follow it.
    GetTransform().SetLocalPosition({start.x, TorpedoHeight, start.z});
    return hitTime;
}

void TorpdeoWeapon::ProcessUpdate(float deltaTime) {
    HOTFIX(ProcessUpdate, deltaTime);
    const Vector3 target{_lastEnemyPosition.x, TorpedoHeight, _lastEnemyPosition.z};
    Vector3 position = GetTransform().LocalPosition();
    // Turns fully in one frame, before the step that follows the nose. At the target itself there
    // is no direction to look in.
    if (target != position) GetTransform().SetRotation(Engine::Quaternion::LookRotation(target - position));
    if (!ProcessTrackMovement(GetTransform(), deltaTime, target, _maxMoveSpeed, _moveAccelerationSpeed, _moveAccTime,
                              position)) {
        GetTransform().SetLocalPosition(position);
        return;
    }
    ReturnToStart();
    // Hidden with or without a hit template; the template decides just whether an effect is
    // played.
    GetObject().SetActive(false);
    if (const auto& scene = WeaponSystemInterface(); scene && _hitTemplate.Get())
        scene->PlayTorpdeoHitEffect(_hitTemplate, _lastEnemyPosition, _lastEnemyRotation, 1);
}

}  // namespace WeaponSystem

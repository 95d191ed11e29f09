/*
 * Runs a shot as two timers, one after the other: the light gathers at the gun, then a line joins
 * it to the enemy, and the hit effect is played when the line goes out. The weapon itself does not
 * travel. StartFight sets the first timer, and ProcessUpdate starts the second when the first is
 * over.
 */
#include "battle/scene/views/display/LaserWeapon.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WeaponSystem::LaserWeapon);

namespace WeaponSystem {

void LaserWeapon::SetUp() {
    HOTFIX(SetUp);
    ShowLine(false);
    _laserBody->points = std::vector<Engine::Vector3>(2);
    _cohesionEffect->SetActive(false);
}

void LaserWeapon::ShowLine(bool show) {
    _laserBody->SetEnabled(show);
}

float LaserWeapon::StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) {
    HOTFIX(StartFight, startTransform, enemyAI);
    const float hitTime = BaseWeapon::StartFight(startTransform, enemyAI);
    _restCohesionTime = _cohesionTime;
    // Ends the beam of a former shot that is fired again before it is over.
    _restLaserTime = -1;
    ShowLine(false);
    const auto& scene = WeaponSystemInterface();
    _cohesionEffect->SetActive(scene && scene->IsShowCohesionEffect());
    if (scene) scene->PlayLaserShootFireEffect(_shootFireTemplate, _StartPosition, _StartRotation, 1);
    return hitTime;
}

void LaserWeapon::ProcessUpdate(float deltaTime) {
    HOTFIX(ProcessUpdate, deltaTime);
    const auto& scene = WeaponSystemInterface();
    if (_restCohesionTime >= 0) {
        _restCohesionTime -= deltaTime;
        if (_restCohesionTime > 0) {
            if (_startTransform) _cohesionEffect->GetTransform().SetPosition(_startTransform->Position());
        } else {
            _restCohesionTime = -1;
            _cohesionEffect->SetActive(false);
            // The beam starts in this same frame, and the code below takes deltaTime from it at
            // once.
            _restLaserTime = _laserTime;
            ShowLine(scene && scene->IsShowLaserLinerRender());
        }
    }
    if (_restLaserTime < 0) return;
    _restLaserTime -= deltaTime;
    if (_restLaserTime > 0) {
        // The effect is hidden by now, but its place still marks the gun's end of the line. The
        // other end follows the enemy.
        _laserBody->points = {_cohesionEffect->GetTransform().Position(), _lastEnemyPosition};
        return;
    }
    _restLaserTime = -1;
    ShowLine(false);
    // Comes after both phases: with 1 second of gathering and 0.5 of beam, StartFight answers 1,
    // and this plays at about 1.5.
    if (scene) scene->PlayLaserHitEffect(_hitTemplate, _lastEnemyPosition, _lastEnemyRotation, 1);
}

}  // namespace WeaponSystem

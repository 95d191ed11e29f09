#pragma once

#include "battle/scene/views/display/IWeaponSystem.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

namespace AISystem {
class ShipAI;
}
class ShipDisplay;

namespace WeaponSystem {

/// A shot of the show. It is out of sight until it is fired, and used again for the next one. Speeds are units a frame,
/// whatever its length.
class BaseWeapon : public Engine::Component {
public:
    /// The scene names itself here before the weapons start. Without one nothing is seen but the weapons themselves.
    static Engine::Ref<IWeaponSystem>& WeaponSystemInterface();

    /// Fires it from there, also while it is still on its way. Answers the seconds until it arrives. Throws
    /// std::bad_cast for an enemy that is shown by anything but a ShipDisplay.
    virtual float StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI);
    virtual float GetDestHitTime() const { return 0; }

    void OnStart() override { Prepare(); }
    void OnFrame() override;

protected:
    /// Once, before the first shot.
    virtual void SetUp() {}
    virtual void ProcessUpdate([[maybe_unused]] float deltaTime) {}

    /// Moves the place on along the weapon's nose, faster and faster; answers true, and leaves it, at the target.
    static bool ProcessTrackMovement(const Engine::Transform& transform, float deltaTime,
                                     const Engine::Vector3& targetPosition, float maxMoveSpeed,
                                     float moveAccelerationSpeed, float& outMoveAccTime, Engine::Vector3& destPosition);
    void ReturnToStart();

    /// Of the shot where it arrives.
    Engine::Field<std::shared_ptr<Engine::Template>> _hitTemplate{this, "_hitTemplate"};
    /// Of the gun that fires it, or the weapon that it carries.
    Engine::Field<std::shared_ptr<Engine::Template>> _shootFireTemplate{this, "_shootFireTemplate"};
    Engine::Ref<Engine::Transform> _startTransform;
    // Either may end while the shot is on its way.
    Engine::Ref<AISystem::ShipAI> _enemyAI;
    Engine::Ref<ShipDisplay> _enemyShipDisplay;
    Engine::Vector3 _StartPosition;
    Engine::Quaternion _StartRotation;
    // Where the enemy was last seen.
    Engine::Vector3 _lastEnemyPosition;
    Engine::Quaternion _lastEnemyRotation;

private:
    void Prepare();

    bool _isPrepared = false;
};

}  // namespace WeaponSystem

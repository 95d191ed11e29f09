#pragma once

#include "engine/object/Transform.h"
#include "engine/template/Field.h"

namespace AISystem {
class ShipAI;
}

namespace WeaponSystem {

/// A shot of the show. It is out of sight until it is fired, and used again for the next one.
class BaseWeapon : public Engine::Component {
public:
    /// Fires it from there. Answers the seconds until it arrives.
    virtual float StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI);
    virtual float GetDestHitTime() const { return 0; }

    void OnStart() override;
};

}  // namespace WeaponSystem

#pragma once

#include "core/types/EnumNames.h"
#include "engine/maths/Vector.h"

// What the ships of a developers' show, which fight for the eye alone, share with the minds that steer them. The show
// takes place on a plane, whose y is the scene's z.
namespace AISystem {

NAMED_ENUM(Type, Battle = 0, Destroy = 1, AircraftCarrier = 2, Submarine = 3, ALL = 4);

class ShipAI;

/// How a mind shows its ship.
class IDisplay {
public:
    virtual void SetPosition(Engine::Vector2 position) = 0;
    virtual void SetDirection(Engine::Vector2 direction) = 0;
    /// The ship breaks apart.
    virtual void Broken() = 0;
    /// From 1, where the ship was at first, to 0 at the surface.
    virtual void SetHeightRatio(float ratio) = 0;
    /// Answers the seconds until the shot arrives.
    virtual float StartWeapon(ShipAI& targetAI) = 0;
    virtual void SetBurnEffectState(bool show) = 0;

protected:
    ~IDisplay() = default;
};

}  // namespace AISystem

#pragma once

#include "engine/maths/Vector.h"

namespace AISystem {

class ShipAI;
struct CrowdAgent;

/// What the states of a mind see of it.
class IShipBehavior {
public:
    virtual float GetRotateAddRatioSpeed() const = 0;
    virtual float GetRotateSpeed() const = 0;
    virtual float GetMoveAccelerationSpeed() const = 0;
    virtual float GetMaxMoveSpeed() const = 0;
    virtual CrowdAgent& GetTargetRVOAgent() const = 0;
    virtual bool HasEncircleBehavior() const = 0;
    /// Chooses one when there is none. Null when nobody is left.
    virtual ShipAI* GetEnemyAI() = 0;
    virtual float GetRatioAccRatioTime() const = 0;
    virtual float GetMoveAccTime() const = 0;
    virtual Engine::Vector2 GetOldPosition() const = 0;
    /// The square of the range of its guns, counted from so near to the enemy's edge.
    virtual float GetSqrshootDistance(float nearDistance) const = 0;
    virtual Engine::Vector2 GetDirection() const = 0;
    virtual float GetAttackInterval() const = 0;
    virtual bool IsInvisible() const = 0;
    virtual void SetRatioAccRatioTime(float time) = 0;
    virtual void SetMoveAccTime(float time) = 0;
    virtual void SetDirection(Engine::Vector2 direction) = 0;
    /// Whether the shot destroys the enemy.
    virtual bool AttackEnemy() = 0;
    virtual void SetHeightRatio(float ratio) = 0;
    virtual void BrokenDisplay() = 0;

protected:
    ~IShipBehavior() = default;
};

}  // namespace AISystem

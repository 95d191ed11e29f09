#pragma once

#include "battle/units/base/BaseUnit.h"

/// What a unit can be to others. Each role is a unit, and BaseUnit finds it again: AsAttacker(), AsTarget().
namespace GameLogic {

class IAttackableUnit : public virtual BaseUnit {
public:
    int TargetUnitInfoId = 0;

    virtual bool IsAttackable() const = 0;
    /// Seconds until it may fire again.
    virtual float AttackCoolDown() const = 0;
    virtual float AttackRange() const = 0;
    virtual void Attack(ITargetableUnit& target) = 0;
    /// One of its projectiles has arrived. Target and identifier may be null.
    virtual void OnWeaponReachedTarget(ITargetableUnit*, FireIdentifier*) {}
    /// For the views.
    virtual float GetWeaponReachTargetTime(const ITargetableUnit& target) const = 0;

protected:
    IAttackableUnit() { _roles.attacker = this; }
};

/// An attacker that locks on a target keeps a Handle of it.
class ITargetableUnit : public virtual BaseUnit {
public:
    virtual bool IsSeen() const = 0;
    virtual void SetIsSeen(bool) {}
    virtual bool IsTargetable() const = 0;
    virtual float AntiDetectionRange() { return 0; }

    /// Claims hit points for a shot that is on its way; false when none are left. Damage 0 only asks.
    virtual bool PredictAttack(IAttackableUnit* attacker, int damage) = 0;
    virtual void OnGiveUpAttack(const FireIdentifier& identifier) = 0;
    /// The attacker may be null.
    virtual void ApplyDamage(int damage, IAttackableUnit* attacker, bool ignoreShield, bool isLowBound) = 0;
    /// A projectile has arrived: the notice of a hit whose damage came earlier. Both may be null.
    virtual void OnWeaponReached(IAttackableUnit* attacker, FireIdentifier* identifier) = 0;
    /// Asks for the death check of the next late update.
    virtual void CheckDead() = 0;

    /// Whether the unit is within the range. `distance` leads from this one to it, along the water.
    virtual bool CheckDistance(IUnit& unit, float sqrAttackRange, BattleField::Utility::Vector3& distance) = 0;
    /// The attacker's place around the unit.
    virtual BattleField::Utility::Vector3 TargetPosition(IAttackableUnit& attacker) = 0;
    /// Frees that place. The attacker drops its handle afterwards.
    virtual void ReleaseTarget(IAttackableUnit& from) = 0;

protected:
    ITargetableUnit() { _roles.target = this; }
};

/// What the main target of a stage has beyond being a target.
class IMainTargetUnit : public virtual BaseUnit {
public:
    /// A shield that lasts as long as its provider.
    virtual void AddShield(ITargetableUnit& shieldProvider, int value) = 0;

protected:
    IMainTargetUnit() { _roles.mainTarget = this; }
};

/// A building that is an obstacle only while a ship is near. In stages the module asks it about every ship.
class ObstacleChecker {
public:
    virtual bool DistanceCheck(const BaseShip& unit) const = 0;
    virtual void AddCylinderObstacle() = 0;
    virtual void RemoveObstacle() = 0;

protected:
    ~ObstacleChecker() = default;
};

}  // namespace GameLogic

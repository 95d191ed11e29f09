#pragma once

#include <optional>

#include "battle/maths/Fixed.h"
#include "battle/units/base/UnitRoles.h"
#include "battle/units/ships/FsmUnit.h"

namespace GameLogic {

/// What ships and towers share: a cooldown, numbered shots, and the road of a shot.
///
/// The damage of a shot is decided when it is fired. The target books it at once, so that others look elsewhere; it
/// lands at the start of the next frame, and the projectile brings only the notice.
class ArmedUnit : public FsmUnit, public IAttackableUnit {
public:
    /// It goes on falling below 0.
    float AttackCoolDown() const final { return _cooldown.ToFloat(); }
    void SetAttackCoolDown(float seconds) { _cooldown = BattleField::Utility::Fixed(seconds); }
    /// The number of the next shot, which is used up by asking.
    int FireIdentifierIndex() { return _fireIdentifierIndex++; }

    void OnUpdate(float deltaTime) override;

protected:
    struct Shot {
        int damage = 0;
        bool isCritical = false;
        bool isLowBound = false;
        int bookedBounce = 0;
    };

    /// The time between two shots, from which the battle takes what thinking costs.
    void SetShotInterval(float seconds);
    void RestartCoolDown() { SetAttackCoolDown(_cachedCoolDown); }

    /// Works the damage out, which draws a number, and has the target book it. Nothing when the target refuses.
    std::optional<Shot> Aim(ITargetableUnit& target, float damageRate);
    Handle<FireIdentifier> NextIdentifier(const Shot& shot);
    void CreateMissile(ITargetableUnit& target, const Shot& shot, const Handle<WeaponSetting>& weapon);
    void LogShot(const ITargetableUnit& target, int damage);
    void SendDamage(ITargetableUnit& target, const Shot& shot);

    /// A value of detection or of stealth with the effects that change it, cut to a whole number.
    float WithEffects(BattleEffectAffectedAbility ability, float base) const;

private:
    BattleField::Utility::Fixed _cooldown;
    float _cachedCoolDown = 0;
    int _fireIdentifierIndex = 0;
};

/// Puts a projectile into the launcher's battle. Throws std::runtime_error without a weapon.
void LaunchProjectile(IAttackableUnit& launcher, const Vector3& from, ITargetableUnit& target,
                      Handle<FireIdentifier> identifier, const Handle<WeaponSetting>& weapon);
/// Seconds from the shot until the projectile has come this far.
float FlightTime(const Vector3& from, const Vector3& to, const WeaponSetting& weapon);
/// Whether the other is nearer than the range, heights aside. `distance` leads to it.
bool IsWithinRange(const IUnit& self, const IUnit& other, float sqrRange, Vector3& distance);

}  // namespace GameLogic

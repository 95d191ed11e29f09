#pragma once

#include <string_view>

#include "battle/units/base/UnitRoles.h"

namespace GameLogic {

/// The record of one shot. It travels with the projectile.
class FireIdentifier final : public Pooled {
public:
    FireIdentifier(IAttackableUnit* attackUnit, int fireSequenceID, int damage, bool isCriticle, int bookedBounce = 0)
        : AttackerUnit(attackUnit),
          FireSequenceID(fireSequenceID),
          Damage(damage),
          isCriticle(isCriticle),
          bookedBounce(bookedBounce) {}

    Handle<IAttackableUnit> AttackerUnit;
    int FireSequenceID;  ///< each attacker counts its own shots
    int Damage;
    bool isCriticle;
    int bookedBounce;  ///< what the attacker expects to come back
};

class WeaponSetting final : public BaseSetting {
public:
    float Speed = 0;          ///< units a second; above 0
    float DelayFireTime = 0;  ///< seconds between the shot and the start of the flight
    // For the views.
    float FireCDTime = 0;  ///< seconds between the bullets of a volley
    int BulletCount = 0;
    float BodySize = 0;
};
using WeaponServerSetting = WeaponSetting;
using WeaponClientSetting = WeaponSetting;

class WeaponInfo final : public BaseUnitInfo {
public:
    WeaponInfo() { UnitType = UnitType::Weapon; }

    Handle<ITargetableUnit> Target;
    Handle<FireIdentifier> Identifier;
    BattleField::Utility::Vector3 launcherPosition;

    IAttackableUnit* Launcher() const { return _launcher.Get(); }
    /// The flight begins where the launcher is now.
    void SetLauncher(IAttackableUnit* launcher);

private:
    Handle<IAttackableUnit> _launcher;
};

/// A projectile. It stays where it was launched and counts its time of flight down; then it tells its launcher and its
/// target, and ends. It carries no damage: that has landed long before.
class Weapon : public virtual BaseUnit {
public:
    Weapon() { _roles.weapon = this; }

    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;
    void OnUpdate(float deltaTime) override;

    WeaponInfo* UnitInfo() const { return _info; }
    WeaponSetting* UnitSetting() const { return _setting; }

    float remainingTime = 0;  ///< seconds

protected:
    void OnCreate() override;
    void OnDestroy() override {}

private:
    WeaponInfo* _info = nullptr;
    WeaponSetting* _setting = nullptr;
    bool _reached = false;
};

}  // namespace GameLogic

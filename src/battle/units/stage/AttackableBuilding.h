#pragma once

#include "battle/units/ships/ArmedUnit.h"
#include "battle/units/stage/Building.h"

namespace GameLogic {

/// A tower that shoots and cannot be shot at.
class AttackableBuilding : public virtual Building, public ArmedUnit {
public:
    bool IsAttackable() const override { return true; }
    float AttackRange() const final { return UnitSetting()->AttackRange; }
    /// Once it finds its ammunition gone, or has no weapon, it stays silent for the rest of the battle.
    void Attack(ITargetableUnit& target) override;
    void OnWeaponReachedTarget(ITargetableUnit* target, FireIdentifier* identifier) final;
    float GetWeaponReachTargetTime(const ITargetableUnit& target) const final;

    /// Whether the unit is within the range. `distance` leads to it, along the water.
    bool CheckDistance(IUnit& unit, float sqrAttackRange, Vector3& distance) const {
        return IsWithinRange(*this, unit, sqrAttackRange, distance);
    }
    float HandleBattleEffectWithDetect() final;
    /// Its mind has chosen to attack.
    void LogAttackTarget(const ITargetableUnit& target);

protected:
    void OnCreate() override;
    void OnDestroy() override { ClearMind(); }
    Handle<AI::IFSMModule> GetFsmModule() final;

private:
    void UseAmmo(const ITargetableUnit& target, int damage);
};

}  // namespace GameLogic

#pragma once

#include "battle/units/base/UnitRoles.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/StageUnitSettings.h"
#include "battle/units/ships/FsmUnit.h"

namespace GameLogic {

/// A tripwire of a stage: the first enemy within its radius fires its approach triggers, and it is gone.
class OnceUnit : public FsmUnit, public IAttackableUnit {
public:
    /// Throws std::invalid_argument unless the info is a building's and the setting its own.
    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;

    BaseBuildingInfo* UnitInfo() const { return static_cast<BaseBuildingInfo*>(BaseUnit::UnitInfo()); }
    OnceUnitSetting* UnitSetting() const { return static_cast<OnceUnitSetting*>(BaseUnit::UnitSetting()); }

    bool IsAttackable() const final { return true; }
    float AttackCoolDown() const final { return 0; }
    float AttackRange() const final { return UnitSetting()->effectRadius; }
    /// The target is not touched.
    void Attack(ITargetableUnit& target) final;
    /// It has no projectile: throws std::logic_error.
    float GetWeaponReachTargetTime(const ITargetableUnit& target) const final;

protected:
    void OnCreate() override;
    void OnDestroy() override {}
    Handle<AI::IFSMModule> GetFsmModule() final;
};

}  // namespace GameLogic

#pragma once

#include "battle/units/settings/ShipKindSettings.h"
#include "battle/units/ships/BaseShip.h"

namespace GameLogic {

/// A ship whose mind follows each shot up with weaker ones at the enemies around the target.
class Destroyer : public BaseShip {
public:
    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;

    DestroyerSetting* UnitSetting() const { return static_cast<DestroyerSetting*>(BaseShip::UnitSetting()); }

    /// One of those shots. It leaves the cooldown alone.
    void AttackSub(ITargetableUnit& target);

protected:
    Handle<AI::IFSMModule> GetFsmModule() override;
};

}  // namespace GameLogic

/*
 * Sets this ship apart from a plain one in three places: the records it accepts, the mind it
 * builds with its order of targets, and the follow-up shot from the secondary battery.
 */
#include "battle/units/kinds/Destroyer.h"

#include <utility>

#include "battle/ai/DestroyerAI.h"
#include "battle/units/settings/UnitSetUp.h"

namespace GameLogic {

void Destroyer::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                         Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    // Has to precede the base call: UnitSetting() casts without checking, and the handles are
    // moved away below.
    RequireRecords<ShipInfo, DestroyerSetting>(info, setting);
    BaseShip::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);
}

Handle<AI::IFSMModule> Destroyer::GetFsmModule() {
    const auto mind = Context().Make<AI::DestroyerAI>();
    mind->searchOrder = {UnitType::Worker, UnitType::Submarine, UnitType::AircraftCarrier, UnitType::Destroyer,
                         UnitType::Battleship};
    mind->multiAttackCount = UnitSetting()->multiAttackCount;
    mind->multiAttackRate = UnitSetting()->multiAttackRate;
    return mind;
}

// A target that CanFireAt refuses is passed over silently.
void Destroyer::AttackSub(ITargetableUnit& target) {
    if (CanFireAt(target))
        FireDirectly(Battery::Secondary, target, UnitSetting()->multiAttackRate, UnitSetting()->subWeaponSetting);
}

}  // namespace GameLogic

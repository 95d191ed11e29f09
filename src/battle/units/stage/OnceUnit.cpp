/*
 * A unit that acts once: its state machine comes from GetFsmModule, and Attack sends the approach
 * event and then removes the unit.
 */
#include "battle/units/stage/OnceUnit.h"

#include <stdexcept>
#include <utility>

#include "battle/ai/OnceUnitAI.h"
#include "battle/units/settings/UnitSetUp.h"

namespace GameLogic {

void OnceUnit::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                        Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    // Checked before the base class takes the records, because UnitInfo and UnitSetting cast them
    // without a check.
    RequireRecords<BaseBuildingInfo, OnceUnitSetting>(info, setting);
    BaseUnit::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);
}

void OnceUnit::OnCreate() {
    PlaceUnit(*this, *UnitInfo());
}

Handle<AI::IFSMModule> OnceUnit::GetFsmModule() {
    return Context().Make<AI::OnceUnitAI>();
}

void OnceUnit::Attack(ITargetableUnit&) {
    // The event goes out before the unit is marked dead and destroyed.
    CheckIsSendBattleEvent(InvokeEvent::UnitApproach);
    SetIsDead(true);
    Destroy(false);
}

float OnceUnit::GetWeaponReachTargetTime(const ITargetableUnit&) const {
    throw std::logic_error("A unit that strikes once fires no projectile");
}

}  // namespace GameLogic

/*
 * Moves an aura with its parent and attaches its effect to the targets in range once per
 * effectTerm. The position is set before Spread, so the search runs around the place where the
 * parent is now.
 */
#include "battle/units/stage/AuraUnit.h"

#include <utility>

#include "battle/module/IBattleModule.h"
#include "battle/units/base/UnitRoles.h"
#include "battle/units/settings/UnitSetUp.h"

namespace GameLogic {

void AuraUnit::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                        Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    RequireRecords<AuraInfo, AuraUnitSetting>(info, setting);
    BaseUnit::ReLocate(name, module, std::move(info), std::move(setting), createEmptyVisibleUnit);
}

void AuraUnit::OnUpdate(float deltaTime) {
    if (IsDestroyed() || IsDead()) return;
    if (!Parent() || Parent()->IsDestroyed()) {
        SetIsDead(true);
        if (!Parent()) Destroy(false);  // Otherwise the parent does it.
        return;
    }
    Transform().SetPosition(Parent()->unitPosition());

    _lastEffectTime += deltaTime;
    if (_lastEffectTime < UnitSetting()->effectTerm) return;
    // The rest is carried over so that the rhythm does not drift: at a term of 1 s, a time of 1.25
    // leaves 0.25.
    _lastEffectTime -= UnitSetting()->effectTerm;
    Spread();
}

void AuraUnit::Spread() {
    const AuraUnitSetting& setting = *UnitSetting();
    BattleList<ITargetableUnit*> affected(Memory());
    for (const CampType camp : {CampType::Attacker, CampType::Defender}) {
        // Without an effectCamp the value falls back to the camp of this round, so both camps
        // pass.
        if (setting.effectCamp.value_or(camp) != camp) continue;
        const TargetList found = BattleModule()->GetTargetableUnitsByCampInRange(*this, camp, setting.effectRadius);
        affected.insert(affected.end(), found.begin(), found.end());
    }
    // Both searches are finished before the first effect is attached. Each unit is tested right
    // before its turn, so one that an earlier effect has destroyed is skipped.
    for (ITargetableUnit* const unit : affected)
        if (unit->Enabled() && !unit->IsDestroyed()) unit->AttatchBattleEffect(setting.effectId);
}

}  // namespace GameLogic

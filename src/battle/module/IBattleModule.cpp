/*
 * Provides what battle modules share: a context with its event bus, the arithmetic of ability
 * effects, the passing on of log records, and a list of living units that Hold fills, LetGo
 * shortens and DestroyRemainingUnits empties.
 */
#include "battle/module/IBattleModule.h"

#include "battle/units/base/BaseUnit.h"
#include "core/types/ToInteger.h"
#include "tables/ships/BattleEffectSettings.h"

namespace GameLogic {

namespace {

// Shares are summed, not compounded: 200 with effects of (10, 0.1) and (5, 0.2) becomes 15 + 1.3 *
// 200 = 275.
double ChangedByEffects(BattleEffectAffectedAbility type, double value, const SideEffectList& effects) {
    double added = 0, addedShare = 0;
    for (const auto& effect : effects) {
        if (!effect->Is(BattleEffectType::ValueChange, type)) continue;
        added += effect->data->Value1;
        addedShare += effect->data->Value2;
    }
    return added + (1 + addedShare) * value;
}

}  // namespace

IBattleModule::IBattleModule() : _context(BattleContext::Create()), _eventSystem(*_context) {}

IBattleModule::~IBattleModule() = default;

void IBattleModule::HandleValue(BattleEffectAffectedAbility type, int& value, const SideEffectList& effects) {
    value = Core::Truncate(ChangedByEffects(type, value, effects));
}

void IBattleModule::HandleValue(BattleEffectAffectedAbility type, float& value, const SideEffectList& effects) {
    value = float(ChangedByEffects(type, value, effects));
}

void IBattleModule::OnLogEvent(std::shared_ptr<Simulator::EventLog> log) {
    if (onLogEvent) onLogEvent(ElapsedFrames(), std::move(log));
}

void IBattleModule::ReleaseUsedLog() {
    std::apply([this](auto&... handlers) { (handlers.ReleaseUsedLog(_context->switches.USE_POOL), ...); }, logCreator);
}

void IBattleModule::Hold(BaseUnit& unit) {
    unit._placeAmongLiving = int(_livingUnits.size());
    _livingUnits.emplace_back(&unit);
}

// The last unit takes the freed slot: when 1 of 0 to 3 goes, 3 moves to 1. Its place is written
// before this unit's becomes -1, so letting go of the last unit also ends at -1, and a second call
// does nothing.
void IBattleModule::LetGo(BaseUnit& unit) {
    if (unit._placeAmongLiving < 0) return;
    _livingUnits.back()->_placeAmongLiving = unit._placeAmongLiving;
    std::swap(_livingUnits[std::exchange(unit._placeAmongLiving, -1)], _livingUnits.back());
    _livingUnits.pop_back();
}

// Ends only if Destroy brings the unit to LetGo. Taking the last one afresh each time allows for
// units that go along with it.
void IBattleModule::DestroyRemainingUnits() {
    while (!_livingUnits.empty()) _livingUnits.back()->Destroy(true);
}

}  // namespace GameLogic

/*
 * Counts effects down and leaves flags or ticks behind for the unit to collect; no effect removes
 * itself here.
 */
#include "battle/units/records/SideEffects.h"

#include "battle/units/base/Weapon.h"
#include "tables/ships/BattleEffectSettings.h"

namespace GameLogic {

IBattleSideEffect::IBattleSideEffect(const TableManager::BattleEffectSetting& row)
    : data(&row), duration(row.Duration), _type(BattleEffectType(row.Type)), _checkType(row.CheckType) {}

void TimerSideEffect::Update(float dt) {
    duration -= dt;
    if (duration <= 0) needRemove = true;
}

void BuffEffect::Update(float dt) {
    _interval -= dt;
    // The interval starts at 0, hence the tick at the first update. Each tick sets it back to a
    // full second: with updates of 0.4 s, every third one ticks.
    if (_interval <= 0) {
        ++buffTime;
        _interval = 1;
    }
    TimerSideEffect::Update(dt);
}

IntervalEffect::IntervalEffect(const TableManager::BattleEffectSetting& row, Handle<GameLogic::WeaponSetting> setting)
    : IBattleSideEffect(row), WeaponSetting(std::move(setting)), oriDuration(row.Duration) {}

IntervalEffect::~IntervalEffect() = default;

void IntervalEffect::Update(float dt) {
    duration -= dt;
    // Worked out anew each time, so the signal has to be read before the next update.
    timeup = duration <= 0;
    if (timeup) duration = oriDuration;
}

}  // namespace GameLogic

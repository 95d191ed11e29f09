#pragma once

#include "battle/BattleTypes.h"
#include "battle/memory/Pooled.h"

namespace TableManager {
class BattleEffectSetting;
}

namespace GameLogic {

class IntervalEffect;

/// A battle effect that stays on a unit. It only counts time, in seconds; the unit acts on what it signals.
class IBattleSideEffect : public Pooled {
public:
    /// Null once the effect has ended, while the unit still lists it.
    const TableManager::BattleEffectSetting* data;
    float duration;  ///< what is left
    bool needRemove = false;

    virtual void Update(float dt) = 0;

    /// Whether it has not ended and its row has this Type, and this CheckType.
    bool Is(BattleEffectType type) const { return data && _type == type; }
    bool Is(BattleEffectType type, int checkType) const { return Is(type) && _checkType == checkType; }
    bool Is(BattleEffectType type, BattleEffectStateType state) const { return Is(type, int(state)); }
    bool Is(BattleEffectType type, BattleEffectAffectedAbility ability) const { return Is(type, int(ability)); }

    /// The ticks of a buff since the last call.
    virtual int TakeBuffTime() { return 0; }
    virtual IntervalEffect* AsInterval() { return nullptr; }

protected:
    explicit IBattleSideEffect(const TableManager::BattleEffectSetting& row);

private:
    BattleEffectType _type;
    int _checkType;
};

/// The effects of a unit, in the order in which they were attached.
using SideEffectList = BattleList<Handle<IBattleSideEffect>>;

/// Ends after the row's duration.
class TimerSideEffect : public IBattleSideEffect {
public:
    explicit TimerSideEffect(const TableManager::BattleEffectSetting& row) : IBattleSideEffect(row) {}
    void Update(float dt) override;
};

/// A timer whose row is a DelayTrigger: at its end the unit attaches the row's trigger.
using DelayEffect = TimerSideEffect;

/// Never ends.
class AllTimeSideEffect final : public IBattleSideEffect {
public:
    explicit AllTimeSideEffect(const TableManager::BattleEffectSetting& row) : IBattleSideEffect(row) { duration = -1; }
    void Update(float) override {}
};

/// A timer that ticks at its first update and then once a second.
class BuffEffect final : public TimerSideEffect {
public:
    using TimerSideEffect::TimerSideEffect;
    void Update(float dt) override;
    int TakeBuffTime() override { return std::exchange(buffTime, 0); }

    int buffTime = 0;  ///< ticks that were not handled yet

private:
    float _interval = 0;
};

/// Never ends, and signals each time that the row's duration has passed.
class IntervalEffect final : public IBattleSideEffect {
public:
    IntervalEffect(const TableManager::BattleEffectSetting& row, Handle<GameLogic::WeaponSetting> setting);
    ~IntervalEffect() override;
    void Update(float dt) override;
    IntervalEffect* AsInterval() override { return this; }

    Handle<GameLogic::WeaponSetting> WeaponSetting;  ///< of what is fired at each signal
    float oriDuration;
    bool timeup = false;  ///< the last update signalled
};

}  // namespace GameLogic

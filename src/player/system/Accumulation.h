#pragma once

#include <cstdint>
#include <optional>

#include "core/types/Stopwatch.h"
#include "engine/object/Tracked.h"
#include "events/properties/SubscribableField.h"

// Between two words of the server the client lets resources, stamina and energy grow by itself. The fields belong to
// the player's subsystem and outlive these.

/// What has been collected towards the next unit, and since when.
class Accumulation {
public:
    /// Drops what was collected. Nothing grows before the first call.
    void Reset() {
        _timeInterval.emplace();
        _accumulation = 0;
    }

protected:
    template <class T>
    using Field = CommonUtility::EventSystem::SubscribableField<T>;

    /// Since the last call or reset, counted in whole milliseconds; nothing before the first reset.
    std::optional<float> TakeSeconds();

    float _accumulation = 0;

private:
    std::optional<Core::Stopwatch> _timeInterval;
};

class ResourceAccumulation : public Accumulation {
public:
    ResourceAccumulation(Field<std::int64_t>& res, const Field<std::int32_t>& revenue, const Field<float>& bonus,
                         const Field<std::int64_t>& max)
        : _resource(res), _revenue(revenue), _bonus(bonus), _max(max) {}

    /// Stops at the cap.
    void Update();

private:
    Field<std::int64_t>& _resource;
    const Field<std::int32_t>& _revenue;
    const Field<float>& _bonus;
    const Field<std::int64_t>& _max;
};

class StaminaAccumulation : public Accumulation, public Engine::Tracked {
public:
    StaminaAccumulation(Field<std::int32_t>& stamina, const Field<float>& staminaBonus,
                        const Field<std::int32_t>& staminaMax);
    ~StaminaAccumulation() override;

    /// Takes one step at most, which may pass the maximum.
    void Update();
    void Reset();
    /// The step under way takes this long in place of the usual interval.
    void SetServerRemainSec(int seconds) {
        Accumulation::Reset();
        _serverRemainSec = seconds;
    }

    // In seconds.
    int Interval() const { return _interval; }
    int IntervalThisTime() const { return _serverRemainSec.value_or(_interval); }
    /// Both are 0 when stamina is full.
    int GetOnePointTime() const;
    int GetEstimatedTimeToFull() const;

private:
    void RefreshInterval();
    void OnBonusChanged() { RefreshInterval(); }
    bool IsFull() const { return _stamina.Value() >= _staminaMax.Value(); }

    Field<std::int32_t>& _stamina;
    const Field<std::int32_t>& _staminaMax;
    const Field<float>& _staminaBonus;
    int _interval = 1;
    std::optional<int> _serverRemainSec;
    CommonUtility::EventSystem::Counted<CommonUtility::EventSystem::EventListener> _staminaBounsListener;
};

class EnergyAccumulation : public Accumulation {
public:
    EnergyAccumulation(Field<std::int32_t>& energy, const Field<float>& energyRevenue,
                       const Field<std::int32_t>& energyMax)
        : _energy(energy), _energyMax(energyMax), _energyRevenue(energyRevenue) {}

    /// The last step may pass the maximum.
    void Update();
    /// In seconds; negative above the maximum.
    float GetEstimatedTimeToFull() const;

private:
    Field<std::int32_t>& _energy;
    const Field<std::int32_t>& _energyMax;
    const Field<float>& _energyRevenue;  ///< a bonus
};

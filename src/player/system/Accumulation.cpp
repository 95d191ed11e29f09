/*
 * Estimates on the client how resources, stamina and energy grow between updates. Each Update
 * takes the seconds since the last one, gathers them in _accumulation, and moves whole units or
 * steps into the player's field while the remainder stays for the next time. A field that is
 * already full resets the accumulation instead.
 */
#include "player/system/Accumulation.h"

#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventListener.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

using TableManager::ParameterSettings;

// Restarts the clock, so each stretch of time counts once; call it once per update. Empty without
// a clock.
std::optional<float> Accumulation::TakeSeconds() {
    if (!_timeInterval) return {};
    const auto passed = std::chrono::duration_cast<std::chrono::milliseconds>(_timeInterval->Elapsed());
    _timeInterval->Restart();
    return float(passed.count()) / 1000;
}

void ResourceAccumulation::Update() {
    HOTFIX(Update);
    const auto seconds = TakeSeconds();
    if (!seconds) return;
    if (_resource.Value() >= _max.Value()) return Reset();
    // With a revenue of 3600, a bonus of 0.5 and a revenue time of 3600, two seconds add 2 * 5400
    // / 3600 = 3 units.
    _accumulation += *seconds * (float(_revenue.Value()) * (_bonus.Value() + 1)) /
                     ParameterSettings::SingleSetting().ResourceRevenueTime;
    if (!(_accumulation > 1)) return;
    const int units = Core::RoundDown(_accumulation);
    // Subtracting from the maximum avoids the overflow that adding to a large stock could cause.
    const bool fits = _resource.Value() <= _max.Value() - units;
    _resource.SetValue(fits ? _resource.Value() + units : _max.Value());
    // Gathering 3.4 pays out 3 and keeps 0.4; once the stock is capped, the rest is dropped.
    _accumulation = fits ? _accumulation - float(units) : 0;
}

StaminaAccumulation::StaminaAccumulation(Field<std::int32_t>& stamina, const Field<float>& staminaBonus,
                                         const Field<std::int32_t>& staminaMax)
    : _stamina(stamina),
      _staminaMax(staminaMax),
      _staminaBonus(staminaBonus),
      _staminaBounsListener(staminaBonus.AddValueChangeListener(&StaminaAccumulation::OnBonusChanged, this)) {
    RefreshInterval();
    Reset();
}

StaminaAccumulation::~StaminaAccumulation() {
    // The listener holds a pointer to this object, so it must not outlive it.
    _staminaBounsListener->Unregister();
}

void StaminaAccumulation::Reset() {
    HOTFIX(Reset);
    Accumulation::Reset();
    _serverRemainSec.reset();
}

void StaminaAccumulation::RefreshInterval() {
    HOTFIX(RefreshInterval);
    const auto usual = float(ParameterSettings::SingleSetting().StaminaRevenue_1);
    // A higher bonus shortens the step: 300 seconds with a bonus of 0.25 become 225. It stays at
    // least 1 even for a bonus of 1 or more.
    _interval = std::max(1, Core::RoundHalfToEven(usual * (1 - _staminaBonus.Value())));
}

void StaminaAccumulation::Update() {
    HOTFIX(Update);
    const auto seconds = TakeSeconds();
    if (!seconds) return;
    if (IsFull()) return Reset();
    _accumulation += *seconds;
    // Read before _serverRemainSec is cleared below, so the same interval is both tested and
    // subtracted.
    const auto interval = float(IntervalThisTime());
    if (!(_accumulation > interval)) return;
    _stamina.SetValue(Core::Truncate(double(_stamina.Value()) + ParameterSettings::SingleSetting().StaminaRevenue_2));
    _serverRemainSec.reset();
    _accumulation = IsFull() ? 0 : _accumulation - interval;
}

int StaminaAccumulation::GetOnePointTime() const {
    HOTFIX(GetOnePointTime);
    // The seconds gathered are floored, so the countdown shows whole seconds: 300 less 120.7 gives
    // 180.
    return IsFull() ? 0 : Core::Truncate(IntervalThisTime() - std::floor(double(_accumulation)));
}

int StaminaAccumulation::GetEstimatedTimeToFull() const {
    HOTFIX(GetEstimatedTimeToFull);
    if (IsFull()) return 0;
    // Widened before subtracting, so that extreme values cannot overflow.
    const auto missing = float(std::int64_t(_staminaMax.Value()) - _stamina.Value());
    const int steps = Core::RoundUp(missing / float(ParameterSettings::SingleSetting().StaminaRevenue_2));
    // Only the first step is partly done; the others take the full interval. If 25 are missing at
    // 10 a step, that is 3 steps: 180 seconds left plus 2 * 300 make 780.
    return steps < 2 ? GetOnePointTime() : Core::Truncate(GetOnePointTime() + double(_interval) * (steps - 1));
}

void EnergyAccumulation::Update() {
    HOTFIX(Update);
    const auto seconds = TakeSeconds();
    if (!seconds) return;
    if (_energy.Value() >= _energyMax.Value()) return Reset();
    const auto& rates = ParameterSettings::SingleSetting();
    // EnergyRevenue_2 units come per EnergyRevenue_1 seconds, raised by the bonus.
    _accumulation += *seconds * (rates.EnergyRevenue_2 * (_energyRevenue.Value() + 1) / rates.EnergyRevenue_1);
    if (!(_accumulation > 1)) return;
    const float units = std::floor(_accumulation);
    _energy.SetValue(Core::Truncate(double(_energy.Value()) + units));
    _accumulation -= units;
}

float EnergyAccumulation::GetEstimatedTimeToFull() const {
    HOTFIX(GetEstimatedTimeToFull);
    const auto& rates = ParameterSettings::SingleSetting();
    // The rate of Update turned round: 30 missing at 1 unit per 60 seconds and a bonus of 0.5 take
    // 30 * 60 / 1.5 = 1200 seconds.
    return float(std::int64_t(_energyMax.Value()) - _energy.Value()) * rates.EnergyRevenue_1 /
           (rates.EnergyRevenue_2 * (_energyRevenue.Value() + 1));
}

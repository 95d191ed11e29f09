/*
 * Works out the present resistance from the last value that the server told, the time of that
 * value and the length of a step. Nothing ticks: each query counts the steps since then anew, so
 * the stored fields change only through Update and Reset.
 */
#include "world/weapons/WeaponResistanceClientInfo.h"

#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "world/map/SyncFields.h"

using TableManager::ParameterSettings;

WeaponResistanceClientInfo::WeaponResistanceClientInfo(const Wire::WeaponResistanceInfo& info)
    : _lastUpdatedTime(Utility::Time::WireTimeStart) {
    Update(info);
}

void WeaponResistanceClientInfo::Update(const Wire::WeaponResistanceInfo& info) {
    HOTFIX(Update, info);
    if (info.lastUpdatedValue.Specified()) _lastUpdatedValue = info.lastUpdatedValue;
    if (info.lastUpdatedTimeOffset.Specified())
        _lastUpdatedTime = Utility::Time::WireTimeStart + info.lastUpdatedTimeOffset;
    if (info.interval.Specified()) _interval = info.interval;
}

// The interval becomes 0 as well, so CurrentValue gives 0 whatever the time is.
void WeaponResistanceClientInfo::Reset() {
    HOTFIX(Reset);
    *this = {};
}

std::int64_t WeaponResistanceClientInfo::Elapsed() const {
    HOTFIX(Elapsed);
    // SecondsUntil is negative for a past time, so the sign is turned to count upwards.
    return -Sync::SecondsUntil(_lastUpdatedTime);
}

int WeaponResistanceClientInfo::CurrentValue() const {
    HOTFIX(CurrentValue);
    // This also keeps the division below from dividing by 0.
    if (_interval == 0) return _lastUpdatedValue;
    // Only whole steps count. With a value of 12, a decline of 5 and an interval of 60, 130
    // seconds make 2 steps and leave 2; 180 seconds make 3, and -3 becomes 0.
    const std::int64_t steps = Core::Saturate(Elapsed() / _interval);
    return std::max(Core::Saturate(_lastUpdatedValue - steps * ParameterSettings::SingleSetting().ResistanceDecline_2),
                    0);
}

std::int64_t WeaponResistanceClientInfo::RemainingTime() const {
    HOTFIX(RemainingTime);
    // The last, partial step takes its full time, hence floats and rounding up: 12 / 5 = 2.4 gives
    // 3 steps, so after 130 seconds 3 * 60 - 130 = 50 remain.
    const std::int64_t steps =
        Core::RoundUp(float(_lastUpdatedValue) / float(ParameterSettings::SingleSetting().ResistanceDecline_2));
    return std::max<std::int64_t>(steps * _interval - Elapsed(), 0);
}

float WeaponResistanceClientInfo::Percentage() const {
    HOTFIX(Percentage);
    return float(CurrentValue()) / float(ParameterSettings::SingleSetting().MaxResistance);
}

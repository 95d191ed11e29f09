/*
 * Holds the state of one power tower and works out its effect, its power and whether its charge
 * still runs. Update merges what the server sends, and CheckBuffUpState compares the end of the
 * charge with the server's clock. The outcome is kept in _isBuffUp, on which EffectValue, Power
 * and RestBuffUpTime all depend, so they are only as current as the last check.
 */
#include "defences/towers/PowerTowerInfo.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "services/time/WireTime.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

using Utility::Time::ServerNow;

PowerTowerInfo::PowerTowerInfo(const Wire::PowerTowerInfo& info) {
    Update(info);
}

// Leaves the duration at 0, so such a tower has no charge until an Update brings one.
PowerTowerInfo::PowerTowerInfo(int id, int tableId, int effectId, float effectValue, EPowerTowerStatus status)
    : _id(id), _tableId(tableId), _effectId(effectId), _effectValue(effectValue), _status(status) {}

void PowerTowerInfo::Update(const Wire::PowerTowerInfo& info) {
    HOTFIX(Update, info);
    if (info.id.Specified()) _id = info.id;
    if (info.powerTowerId.Specified()) _tableId = info.powerTowerId;
    if (info.effectIndex.Specified()) _effectId = info.effectIndex;
    if (info.effectValue.Specified()) _effectValue = info.effectValue;
    if (info.status.Specified()) _status = info.status.As<EPowerTowerStatus>();
    if (info.startTimeOffset.Specified()) _startTimeOffset = info.startTimeOffset;
    if (info.duration.Specified()) _duration = info.duration;
    if (info.spaceId.Specified()) _spaceId = info.spaceId;
    if (info.newFlag.Specified()) _isNew = info.newFlag == 1;
    // Has to follow the assignments, since it reads the new start and duration.
    CheckBuffUpState(true);
}

const TableManager::PowerTowerSetting* PowerTowerInfo::Setting() const {
    HOTFIX(Setting);
    return TableManager::PowerTowerSettings::Get(_tableId);
}

const TableManager::PowerTowerEffectSetting* PowerTowerInfo::EffectSetting() const {
    HOTFIX(EffectSetting);
    return TableManager::PowerTowerEffectSettings::Get(_effectId);
}

float PowerTowerInfo::EffectValue() const {
    // With a value of 10 and a rate of 1.5, a charged tower yields 15.
    HOTFIX(EffectValue);
    return _isBuffUp ? _effectValue * TableManager::ParameterSettings::SingleSetting().PowerTowerChargeEffectRate
                     : _effectValue;
}

int PowerTowerInfo::Power() const {
    HOTFIX(Power);
    const auto* const effect = EffectSetting();
    // Also guards the division below.
    if (!effect || effect->ValueMax == 0) return 0;
    // The power depends on the share of the maximum: a value of 30 with a maximum of 40 passes
    // 0.75.
    return TableManager::PowerTowerSetting::GetPower(effect->BasePower, EffectValue() / effect->ValueMax);
}

std::int64_t PowerTowerInfo::StartTime() const {
    HOTFIX(StartTime);
    return Utility::Time::WireTimeStart + _startTimeOffset;
}

int PowerTowerInfo::RestBuffUpTime() const {
    HOTFIX(RestBuffUpTime);
    const auto now = ServerNow();
    // A charge that starts at 1000 and lasts 600 has 400 seconds left at 1200.
    return _isBuffUp && now ? int(StartTime() + _duration - *now) : 0;
}

bool PowerTowerInfo::CheckBuffUpState(bool force) {
    HOTFIX(CheckBuffUpState, force);
    const auto* const time = Utility::Time::TimeManager::Instance();
    if (!time) return false;
    const std::uint64_t frame = time->GetRuntime().Time().frame;
    // Further calls in the same frame skip this block and give the same answer as the first.
    if (force || _updateFrameCount != frame) {
        _updateFrameCount = frame;
        _isBuffUpLastFrame = _isBuffUp;
        _isBuffUp = _duration != 0 && ServerNow() < StartTime() + _duration;
    }
    // Makes both flags equal, so a change that came with an Update is not reported as a change by
    // the clock.
    if (force) _isBuffUpLastFrame = _isBuffUp;
    return _isBuffUp != _isBuffUpLastFrame;
}

/*
 * Estimates the ammunition between server records from the time elapsed. InitData sets the base
 * count, start time and rate from which Count works; remainTime counts down to the end time. While
 * the server time is unknown, Count returns the stored base.
 */
#include "defences/wall/AmmoBind.h"

#include "core/text/ORVUtility.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "services/time/WireDate.h"
#include "services/time/WireTime.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

using Utility::Time::ServerNow;

int AmmoBind::Count() const {
    HOTFIX(Count);
    const auto now = ServerNow();
    if (state == EAmmoState::eFull || !now) return _count;
    const auto* const player = _owner.GetOtherSystem<PlayerSystem>();
    const float bonus = player ? player->GetAbilityValue(eGateAmmoRestoreBonus, 0) : 0;
    // With _value 0.5, a bonus of 0.5 and 60 seconds gone, 1.5 * 30 gives 45, so a base of 100
    // reads as 145.
    const float change = (1 + bonus) * (float(*now - _initTime) * _value) * float(_operation);
    return int(std::int64_t(_count) + Core::Truncate(change));
}

std::string AmmoBind::remainTime() const {
    HOTFIX(remainTime);
    const auto now = ServerNow();
    return state == EAmmoState::eFull || !now ? "" : ORVUtility::SecondsToRemainingTimeString(_endTime - *now);
}

void AmmoBind::InitData(const Wire::Ammo& ammo, CommonUtility::EventSystem::EventSystem& eventSystem) {
    HOTFIX(InitData, ammo, eventSystem);
    // This must precede the changes below, because Count reads the old rate, start time and state.
    // Growth so far moves into the base, and counting restarts from now.
    _count = Count();  // for a record without one
    _value = TableManager::ParameterSettings::SingleSetting().GateAmmoRestore_1;
    _initTime = ServerNow().value_or(0);
    if (ammo.switchTimeOffset.Specified()) _endTime = Utility::Time::WireTimeStart + ammo.switchTimeOffset;
    if (ammo.state.Specified()) {
        state = ammo.state.As<EAmmoState>();
        _operation = state == EAmmoState::eFull ? 0 : 1;
    }
    if (ammo.count.Specified()) _count = ammo.count;
    if (ammo.maxCount.Specified()) maxCount = ammo.maxCount;
    eventSystem.SendEvent(NotifyAmmoRefresh::Allocate());
}

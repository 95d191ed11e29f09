/*
 * Turns the server's message about a timed reward into a countdown for the UI. The constructor
 * fixes the reward and its time; the getters then run Update first, which reads the server's clock
 * and refreshes the cached values they return.
 */
#include "events_and_quests/activities/TimerRewardInfoBind.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "protocol/messages/Store.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemSettings.h"

TimerRewardInfoBind::TimerRewardInfoBind(const Wire::TimerRewardInfo& info) : HasReward(info.indexId > 0) {
    // Without a reward the item stays null and the time keeps its default.
    if (!HasReward) return;
    AvailableTime = Utility::Time::ServerTimeOf(info.availableTime);
    if (const auto* const item = TableManager::ItemSettings::Get(info.itemId)) {
        ItemInfo = std::make_shared<ItemInfoBind>(*item);
        ItemInfo->Amount = info.amount;
    } else {
        Debug::LogErrorFormat("The timer reward is the unknown item {0}", info.itemId.Value());
    }
}

void TimerRewardInfoBind::Update() {
    const TimeManager* const time = TimeManager::Instance();
    if (!time) return;
    const Core::DateTime now = time->ServerDateTime();
    IsDirty = std::exchange(_lastUpdateTime, now.Second()) != now.Second();
    if (!IsDirty) return;
    // Strictly later: with 0.4 seconds left, or exactly on time, the seconds already read 0 while
    // the reward is not yet gettable.
    _isGettable = now > AvailableTime;
    if (!_isGettable) _remainingTime = AvailableTime - now;
    // The cast drops fractions, so 2.7 seconds show as 2.
    _remainingSec = _isGettable ? 0 : std::int64_t(_remainingTime.TotalSeconds());
}

bool TimerRewardInfoBind::IsGettable() {
    Update();
    return _isGettable;
}

std::int64_t TimerRewardInfoBind::GetRemainingSeconds() {
    Update();
    return _remainingSec;
}

Core::TimeSpan TimerRewardInfoBind::GetRemainingTimeSpan() {
    Update();
    return _remainingTime;
}

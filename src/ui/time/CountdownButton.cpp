/*
 * Keeps the end in Unix seconds and writes what is left of it into the caption, at once and then
 * from a schedule.
 */
#include "ui/time/CountdownButton.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "services/time/WireDate.h"
#include "services/time/WireTime.h"

ENGINE_COMPONENT(CountdownButton);

void CountdownButton::Set(std::int64_t endTime) {
    HOTFIX(Set, endTime);
    _endTime = endTime + Utility::Time::WireTimeStart;
    InitCountdown();
}

void CountdownButton::InitCountdown() {
    HOTFIX(InitCountdown);
    // Without this a second Set would leave the earlier schedule running beside the new one.
    RemoveSchedule();
    _scheduleId = Schedule(0.5f, &CountdownButton::SetRemainTime);
    SetRemainTime(_scheduleId, 0);
}

void CountdownButton::RemoveSchedule() {
    HOTFIX(RemoveSchedule);
    // An id of 0 means that nothing is scheduled, so repeated calls do no harm.
    if (_scheduleId != 0) Unschedule(std::exchange(_scheduleId, 0));
}

void CountdownButton::SetRemainTime(std::int32_t key, float elapsed) {
    HOTFIX(SetRemainTime, key, elapsed);
    if (const auto now = Utility::Time::ServerNow(); now && CountdownTime)
        CountdownTime->SetText(ORVUtility::SecondsToRemainingTimeString(_endTime - *now));
}

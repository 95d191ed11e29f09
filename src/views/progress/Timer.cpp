/*
 * Turns the remaining time of a job into countdown callbacks. Initialize reports the state at
 * once. After that the owner polls MoveNext, which goes through RefreshView and reports only when
 * the truncated seconds differ from those last told.
 */
#include "views/progress/Timer.h"

#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleInfoBind.h"

void Timer::Initialize(std::shared_ptr<ScheduleInfoBind> scheduleInfo) {
    HOTFIX(Initialize, scheduleInfo);
    _scheduleInfo = std::move(scheduleInfo);
    if (!_scheduleInfo) return;
    onCountDown(false, _scheduleInfo->RemainingTime(), _scheduleInfo->PassedTimeFinalPercantage());
    RefreshView();
}

bool Timer::MoveNext() {
    HOTFIX(MoveNext);
    if (!_scheduleInfo) return true;
    RefreshView();
    // The call that finds the job over still gives false; true comes with the next one.
    return false;
}

void Timer::RefreshView() {
    HOTFIX(RefreshView);
    // The owner may begin with another job when it is called.
    const std::shared_ptr<ScheduleInfoBind> schedule = _scheduleInfo;
    if (!schedule) return;
    const auto remaining = std::int32_t(schedule->RemainingTime());
    if (remaining == _remainingTime) return;
    _remainingTime = remaining;
    if (remaining >= 1) return onCountDown(false, remaining, schedule->PassedTimeFinalPercantage());
    _scheduleInfo = nullptr;
    onCountDown(true, 0, 1);
}

/*
 * Feeds a timed job to a Timer and draws what it reports: the elapsed rate as a fill, the
 * remaining time as text. Initialize enables the bar, and OnFrame advances the timer and disables
 * the bar once MoveNext returns true.
 */
#include "views/progress/ProgressBar.h"

#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleInfoBind.h"

ENGINE_COMPONENT(ProgressBar);

void ProgressBar::Initialize(std::shared_ptr<ScheduleInfoBind> schedule) {
    HOTFIX(Initialize, schedule);
    // A job already running goes on undisturbed.
    if (!schedule) return;
    _timer.onCountDown = {this, &ProgressBar::OnCountdown};
    _timer.Initialize(std::move(schedule));
    SetEnabled(true);
}

void ProgressBar::OnFrame() {
    HOTFIX(OnFrame);
    if (_timer.MoveNext()) SetEnabled(false);
}

void ProgressBar::OnCountdown([[maybe_unused]] bool isOver, std::int64_t remainingTime, float elapsedRate) {
    HOTFIX(OnCountdown, isOver, remainingTime, elapsedRate);
    if (_processRate) _processRate->SetFillAmount(elapsedRate);
    if (_remainingTime) _remainingTime->SetSeconds(remainingTime);
}

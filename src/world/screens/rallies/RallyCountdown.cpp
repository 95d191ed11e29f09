/*
 * Follows a span of time on the wire clock by looking twice a second and calling back when the
 * second has changed. _now holds the time of the last look, so IsTimeUp and Show agree with each
 * other between looks.
 */
#include "world/screens/rallies/RallyCountdown.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/ui/Slider.h"
#include "events/component/ITimers.h"
#include "services/time/WireDate.h"
#include "ui/text/UITextHandler.h"

void RallyCountdown::Start(std::int64_t startTime, std::int64_t duration, Engine::Callback<void()> onTick) {
    Stop();
    _startTime = startTime;
    _deliverTime = startTime + duration;
    _now = Utility::Time::WireTimeNow();
    _onTick = std::move(onTick);
    ITimers* const timers = Engine::Service<TimerSource>().Get();
    // If the time is already up no timer is needed, but the callback still comes once.
    if (!IsTimeUp() && timers)
        _scheduleId = timers->Schedule({}, 0.5f, {this, [this](std::int32_t, float) { OnUpdateSchedule(); }}, false);
    _onTick();
}

void RallyCountdown::Stop() {
    // Clearing the id first makes a second Stop harmless, such as the one from the destructor.
    const std::int32_t key = std::exchange(_scheduleId, 0);
    if (key == 0 || !Engine::Runtime::CurrentOrNull()) return;
    if (ITimers* const timers = Engine::Service<TimerSource>().Get()) timers->Unschedule(key);
}

void RallyCountdown::OnUpdateSchedule() {
    const std::int64_t now = Utility::Time::WireTimeNow();
    // Most looks fall within a second already reported and end here.
    if (std::exchange(_now, now) == now) return;
    if (IsTimeUp()) Stop();
    _onTick();
}

void RallyCountdown::Show(UITextHandler& text, Engine::Slider& bar) const {
    const std::int64_t duration = _deliverTime - _startTime;
    text.SetText(ORVUtility::SecondsToRemainingTimeString(std::max<std::int64_t>(_deliverTime - _now, 0)));
    // From 1000 to 1300, at 1075, the text gets 225 seconds and the bar 75 / 300 = 0.25. An empty
    // span shows a full bar and avoids dividing by zero.
    bar.SetValue(IsTimeUp() || duration <= 0 ? 1 : float(_now - _startTime) / float(duration));
}

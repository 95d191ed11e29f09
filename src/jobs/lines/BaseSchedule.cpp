/*
 * Works out how long a countdown has run and which share of it is over, reading the clock once a
 * frame.
 */
#include "jobs/lines/BaseSchedule.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"

std::int64_t BaseSchedule::PassedTime() const {
    const auto* const time = Utility::Time::TimeManager::Instance();
    if (!time) return _cachedPassedTime;
    const std::uint64_t frame = time->GetRuntime().Time().frame;
    if (_updatedFrame != frame) {
        _updatedFrame = frame;
        // Started at 1000, it gives 0 at 990; an unknown server time gives 0 too.
        _cachedPassedTime = std::max<std::int64_t>(Utility::Time::ServerNow().value_or(StartDate) - StartDate, 0);
    }
    return _cachedPassedTime;
}

float BaseSchedule::PassedTimeFinalPercantage() const {
    return DurationFinal() == 0 ? 1 : float(PassedTimeFinal()) / float(DurationFinal());
}

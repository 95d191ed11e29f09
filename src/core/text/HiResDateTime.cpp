/*
 * Reads time as an anchor date plus the stopwatch's elapsed time, both under one lock.
 */
#include "core/text/HiResDateTime.h"

#include "engine/loop/Runtime.h"

namespace ORVUtility {

Core::DateTime HiResDateTime::UtcNow() {
    HiResDateTime& clock = Engine::Service<HiResDateTime>();
    const std::lock_guard guard(clock._lock);
    const Core::DateTime systemNow = Core::DateTime::UtcNow();
    // Counts from the anchor, not the last call: 8 seconds on it stays, 11 seconds on it is
    // renewed.
    if (systemNow - clock._startTime > _maxIdle) clock.Reset(systemNow);
    return clock._startTime + Core::TimeSpan(clock._stopWatch.Elapsed());
}

void HiResDateTime::Reset(Core::DateTime systemNow) {
    _startTime = systemNow;
    _stopWatch.Restart();
}

}  // namespace ORVUtility

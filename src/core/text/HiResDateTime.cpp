#include "core/text/HiResDateTime.h"

#include "engine/loop/Runtime.h"

namespace ORVUtility {

Core::DateTime HiResDateTime::UtcNow() {
    HiResDateTime& clock = Engine::Service<HiResDateTime>();
    const std::lock_guard guard(clock._lock);
    const Core::TimeSpan stopWatch = Engine::Runtime::Current().GetClock().SinceStart();
    const Core::DateTime systemNow = Core::DateTime::UtcNow();
    if (!clock._started || systemNow - clock._startTime > _maxIdle) clock.Reset(systemNow, stopWatch);
    return clock._startTime + (stopWatch - clock._stopWatch);
}

void HiResDateTime::Reset(Core::DateTime systemNow, Core::TimeSpan stopWatch) {
    _startTime = systemNow;
    _stopWatch = stopWatch;
    _started = true;
}

}  // namespace ORVUtility

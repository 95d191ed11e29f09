#include "engine/loop/Clock.h"

#include "engine/loop/Runtime.h"

namespace Engine {

using std::chrono::steady_clock;
using std::chrono::system_clock;

Clock::Clock(Mode mode)
    : _mode(mode),
      _started(steady_clock::now()),
      _dateAtStart(std::chrono::duration_cast<Duration>(system_clock::now().time_since_epoch()).count()) {}

const Clock& Clock::Current() {
    if (Runtime* const runtime = Runtime::CurrentOrNull()) return runtime->GetClock();
    static const Clock machineClock;
    return machineClock;
}

Clock::Duration Clock::SinceStart() const {
    const Duration advanced(_advanced.load(std::memory_order_relaxed));
    return _mode == Mode::Stepped ? advanced : advanced + (steady_clock::now() - _started);
}

Clock::Date Clock::Today() const {
    return Date(Duration(_dateAtStart.load(std::memory_order_relaxed)) + SinceStart());
}

void Clock::Advance(Duration by) {
    _advanced.fetch_add(by.count(), std::memory_order_relaxed);
}

void Clock::SetToday(Date today) {
    _dateAtStart.store((today.time_since_epoch() - SinceStart()).count(), std::memory_order_relaxed);
}

}  // namespace Engine

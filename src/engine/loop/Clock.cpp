#include "engine/loop/Clock.h"

#include "engine/loop/Runtime.h"

namespace Engine {

using std::chrono::steady_clock;
using std::chrono::system_clock;

namespace {

/// From here a running clock counts how far the machine's date has moved.
Clock::Date MachineDateAtStart() {
    static const Clock::Date date = system_clock::now();
    return date;
}

}  // namespace

Clock::Clock(Mode mode)
    : _mode(mode),
      _started(steady_clock::now()),
      _dateAtStart((mode == Mode::Running ? MachineDateAtStart() : system_clock::now()).time_since_epoch().count()) {}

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
    const Date start{Duration(_dateAtStart.load(std::memory_order_relaxed))};
    if (_mode == Mode::Stepped) return start + SinceStart();
    // Read anew, since it also moves while the machine sleeps, and when somebody sets it.
    return start + Duration(_advanced.load(std::memory_order_relaxed)) + (system_clock::now() - MachineDateAtStart());
}

void Clock::Advance(Duration by) {
    _advanced.fetch_add(by.count(), std::memory_order_relaxed);
}

void Clock::SetToday(Date today) {
    _dateAtStart.fetch_add((today - Today()).count(), std::memory_order_relaxed);
}

}  // namespace Engine

#pragma once

#include <atomic>
#include <chrono>

namespace Engine {

/// The one source of time: frame time, stopwatches, time-outs and the device's date all come from here.
/// Reading is safe from any thread.
class Clock {
public:
    enum class Mode {
        Running,  ///< follows the machine's clocks
        Stepped,  ///< stands still until Advance moves it, so that tests decide what time it is
    };

    using Duration = std::chrono::nanoseconds;
    using Date = std::chrono::sys_time<Duration>;

    explicit Clock(Mode mode = Mode::Running);

    /// The runtime's clock. A process without a runtime, such as a battle computer, has a running one of its own.
    static const Clock& Current();

    /// Time since the clock was made; never runs backwards, and stands still while the device sleeps.
    Duration SinceStart() const;
    /// The device's date, in UTC. It jumps when the player sets it, and when the device wakes up.
    Date Today() const;

    /// Moves both clocks ahead.
    void Advance(Duration by);
    /// Changes the device's date and leaves SinceStart alone, as a player does in the device's settings.
    void SetToday(Date today);

private:
    const Mode _mode;
    const std::chrono::steady_clock::time_point _started;
    std::atomic<Duration::rep> _advanced{0};
    std::atomic<Duration::rep> _dateAtStart;
};

}  // namespace Engine

#pragma once

#include <limits>

#include "core/types/DateTime.h"

namespace Utility {

/// A flag that becomes true at a moment on the device's clock. A new one is true.
class TimedBool {
public:
    void Begin(int seconds) { Begin(Core::TimeSpan(std::chrono::seconds(seconds))); }
    void Begin(Core::TimeSpan duration) {
        _duration = duration;
        Restart();
    }
    /// Waits for the last duration again, from now on.
    void Restart() { _deadline = Core::DateTime::UtcNow() + _duration; }
    /// Begins the next period where the last one ended.
    void Continue() { _deadline += _duration; }
    void Clear() { *this = TimedBool(); }

    bool ToBool() const { return Core::DateTime::UtcNow() >= _deadline; }
    explicit operator bool() const { return ToBool(); }

    // In seconds.
    double Duration() const { return _duration.TotalSeconds(); }
    double DurationUntilTrue() const {
        const Core::DateTime now = Core::DateTime::UtcNow();
        return _deadline <= now ? 0 : (_deadline - now).TotalSeconds();
    }

private:
    Core::DateTime _deadline;
    Core::TimeSpan _duration{std::numeric_limits<std::int64_t>::min()};
};

}  // namespace Utility

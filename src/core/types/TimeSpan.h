#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <string>

namespace Core {

/// A signed duration in ticks of 100 nanoseconds.
class TimeSpan {
public:
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

    static constexpr std::int64_t TicksPerSecond = Ticks::period::den;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : _ticks(ticks) {}
    /// Any std::chrono duration; what is finer than a tick is cut off.
    template <class Rep, class Period>
    constexpr TimeSpan(std::chrono::duration<Rep, Period> duration)
        : _ticks(std::chrono::duration_cast<Ticks>(duration).count()) {}

    static constexpr TimeSpan FromSeconds(double seconds) { return std::chrono::duration<double>(seconds); }

    constexpr std::int64_t Count() const { return _ticks; }
    constexpr Ticks Duration() const { return Ticks(_ticks); }

    // The parts of the clock form: 90 seconds have 1 minute and 30 seconds. All are negative in a negative span.
    constexpr int Days() const { return int(_ticks / (86400 * TicksPerSecond)); }
    constexpr int Hours() const { return int(_ticks / (3600 * TicksPerSecond) % 24); }
    constexpr int Minutes() const { return int(_ticks / (60 * TicksPerSecond) % 60); }
    constexpr int Seconds() const { return int(_ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return int(_ticks / (TicksPerSecond / 1000) % 1000); }

    // The whole span in one unit.
    constexpr double TotalDays() const { return TotalSeconds() / 86400; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr double TotalSeconds() const { return double(_ticks) / TicksPerSecond; }
    constexpr double TotalMilliseconds() const { return double(_ticks) / (TicksPerSecond / 1000); }

    /// "00:01:30", "1.02:03:04", "-00:00:00.5000000".
    std::string ToString() const;

    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a._ticks + b._ticks); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a._ticks - b._ticks); }
    constexpr TimeSpan operator-() const { return TimeSpan(-_ticks); }
    constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }

private:
    std::int64_t _ticks = 0;
};

}  // namespace Core

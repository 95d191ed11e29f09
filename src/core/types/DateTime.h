#pragma once

#include <compare>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "core/types/TimeSpan.h"

namespace Core {

enum class DateTimeKind { Unspecified, Utc, Local };

/// A date and time of day between the years 1 and 9999, in ticks of 100 nanoseconds since 0001-01-01.
///
/// The kind says which clock it was read from; only the two conversions look at it. Two of them compare by their
/// ticks alone, so convert before comparing a local one with a universal one.
class DateTime {
public:
    constexpr DateTime() = default;
    /// Throws std::out_of_range, like all arithmetic that leaves the range of dates.
    constexpr explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified)
        : _ticks(ticks), _kind(kind) {
        if (!IsInRange(ticks)) throw std::out_of_range("The date lies outside the years 1 to 9999");
    }
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);

    // The device's clock, as the engine tells it.
    static DateTime UtcNow();
    static DateTime Now();
    /// The local date at midnight.
    static DateTime Today() { return Now().Date(); }

    static constexpr DateTime FromUnixSeconds(std::int64_t seconds) {
        constexpr std::int64_t far = LastTick / TimeSpan::TicksPerSecond;
        if (seconds < -far || seconds > far) throw std::out_of_range("The date lies outside the years 1 to 9999");
        return DateTime(UnixEpoch + seconds * TimeSpan::TicksPerSecond, DateTimeKind::Utc);
    }
    /// Whole seconds since 1970 of a universal date and time.
    constexpr std::int64_t UnixSeconds() const {
        return _ticks / TimeSpan::TicksPerSecond - UnixEpoch / TimeSpan::TicksPerSecond;
    }

    /// Reads "2019-03-07", "2019/3/7 09:05", "2019-03-07T09:05:30.25" and the like; a final "Z" makes it universal.
    static std::optional<DateTime> Parse(std::string_view text);

    constexpr std::int64_t Ticks() const { return _ticks; }
    constexpr DateTimeKind Kind() const { return _kind; }
    constexpr DateTime WithKind(DateTimeKind kind) const { return DateTime(_ticks, kind); }
    static constexpr bool IsInRange(std::int64_t ticks) { return ticks >= 0 && ticks <= LastTick; }

    int Year() const { return int(YearMonthDay().year()); }
    int Month() const { return int(unsigned(YearMonthDay().month())); }
    int Day() const { return int(unsigned(YearMonthDay().day())); }
    /// 0 for Sunday to 6 for Saturday.
    int DayOfWeek() const { return int((_ticks / TicksPerDay + 1) % 7); }
    constexpr int Hour() const { return TimeOfDay().Hours(); }
    constexpr int Minute() const { return TimeOfDay().Minutes(); }
    constexpr int Second() const { return TimeOfDay().Seconds(); }
    constexpr int Millisecond() const { return TimeOfDay().Milliseconds(); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TicksPerDay); }
    constexpr DateTime Date() const { return DateTime(_ticks - _ticks % TicksPerDay, _kind); }

    /// In the device's time zone; anything but a local date counts as universal.
    DateTime ToLocalTime() const;
    /// Anything but a universal date counts as one of the device's time zone.
    DateTime ToUniversalTime() const;

    DateTime AddDays(double days) const { return *this + TimeSpan::FromSeconds(days * 86400); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromSeconds(hours * 3600); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromSeconds(minutes * 60); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }

    /// By default "03/07/2019 09:05:30"; see Format for patterns.
    std::string ToString(std::string_view pattern = {}) const;

    friend constexpr bool operator==(const DateTime& a, const DateTime& b) { return a._ticks == b._ticks; }
    friend constexpr auto operator<=>(const DateTime& a, const DateTime& b) { return a._ticks <=> b._ticks; }
    friend constexpr TimeSpan operator-(const DateTime& a, const DateTime& b) { return TimeSpan(a._ticks - b._ticks); }
    friend constexpr DateTime operator+(const DateTime& a, TimeSpan b) {
        std::int64_t sum = 0;
        if (__builtin_add_overflow(a._ticks, b.Count(), &sum)) sum = -1;
        return DateTime(sum, a._kind);
    }
    friend constexpr DateTime operator-(const DateTime& a, TimeSpan b) { return a + -b; }
    constexpr DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    constexpr DateTime& operator-=(TimeSpan span) { return *this = *this - span; }

private:
    static constexpr std::int64_t TicksPerDay = 86400 * TimeSpan::TicksPerSecond;
    static constexpr std::int64_t UnixEpoch = 719162 * TicksPerDay;
    static constexpr std::int64_t LastTick = 3652059 * TicksPerDay - 1;

    std::chrono::year_month_day YearMonthDay() const {
        return std::chrono::sys_days(
            std::chrono::days(int((_ticks - UnixEpoch) / TicksPerDay - ((_ticks - UnixEpoch) % TicksPerDay < 0))));
    }

    std::int64_t _ticks = 0;
    DateTimeKind _kind = DateTimeKind::Unspecified;
};

}  // namespace Core

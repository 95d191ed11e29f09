/*
 * Builds dates from calendar parts, from the engine's clock and from text, and moves them between
 * local and universal time. A calendar date becomes a day number, which is joined with the time of
 * day into a single count of ticks. The constructor that takes the parts checks their ranges, so
 * Parse only reads digits and separators and turns that exception into an empty result. Now goes
 * through UtcNow and ToLocalTime, which asks the system for the time zone.
 */
#include "core/types/DateTime.h"

#include <algorithm>
#include <charconv>
#include <ctime>

#include "core/types/Format.h"
#include "engine/loop/Clock.h"

namespace Core {

namespace {

/// Days since 0001-01-01; throws when there is no such day.
std::int64_t DayNumber(int year, int month, int day) {
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                           std::chrono::day(unsigned(day))};
    if (!date.ok() || year < 1 || year > 9999) throw std::out_of_range("There is no such date");
    // 0001-01-01 gives 0 and 1970-01-01 gives 719162, the day count behind UnixEpoch.
    return (std::chrono::sys_days(date) - std::chrono::sys_days(std::chrono::year(1) / 1 / 1)).count();
}

/// Reads one whole number and the separator behind it, if it is there.
class Reader {
public:
    explicit Reader(std::string_view text) : _text(text) {}

    bool Number(int& number, std::size_t mostDigits) {
        // substr cuts at the end of the text, so a run of digits that reaches it needs no special
        // case. Digits beyond the limit stay unread and make the next separator or AtEnd fail, as
        // in "20190307".
        const std::string_view digits = _text.substr(0, std::min(mostDigits, _text.find_first_not_of("0123456789")));
        if (digits.empty()) return false;
        std::from_chars(digits.data(), digits.data() + digits.size(), number);
        _text.remove_prefix(digits.size());
        _read = digits.size();
        return true;
    }
    /// How many digits the last number had.
    std::size_t Digits() const { return _read; }
    bool Skip(char separator) {
        if (!_text.starts_with(separator)) return false;
        _text.remove_prefix(1);
        return true;
    }
    bool AtEnd() const { return _text.empty(); }

private:
    std::string_view _text;
    std::size_t _read = 0;
};

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind)
    : _ticks(DayNumber(year, month, day) * TicksPerDay +
             (std::int64_t(hour) * 3600 + minute * 60 + second) * TimeSpan::TicksPerSecond),
      _kind(kind) {
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59)
        throw std::out_of_range("There is no such time of day");
}

DateTime DateTime::UtcNow() {
    const TimeSpan sinceEpoch = Engine::Clock::Current().Today().time_since_epoch();
    // The clock counts from 1970 and ticks from the year 1, hence the shift by UnixEpoch.
    return DateTime(UnixEpoch + sinceEpoch.Count(), DateTimeKind::Utc);
}

DateTime DateTime::Now() {
    return UtcNow().ToLocalTime();
}

DateTime DateTime::ToLocalTime() const {
    if (_kind == DateTimeKind::Local) return *this;
    const std::time_t seconds = UnixSeconds();
    std::tm local{};
    localtime_r(&seconds, &local);
    // Only the offset is taken from the broken-down time; adding it to the ticks keeps the
    // fraction of a second.
    const std::int64_t ticks = _ticks + local.tm_gmtoff * TimeSpan::TicksPerSecond;
    // Near either end of the range the offset could lead outside it, where the constructor would
    // throw; the result stops at the end instead.
    return DateTime(std::clamp(ticks, std::int64_t(0), LastTick), DateTimeKind::Local);
}

DateTime DateTime::ToUniversalTime() const {
    if (_kind == DateTimeKind::Utc) return *this;
    std::tm local{};
    local.tm_year = Year() - 1900;
    local.tm_mon = Month() - 1;
    local.tm_mday = Day();
    local.tm_hour = Hour();
    local.tm_min = Minute();
    local.tm_sec = Second();
    // A negative value lets mktime find out whether daylight saving time applies on that date.
    local.tm_isdst = -1;
    const std::int64_t ticks =
        UnixEpoch + std::mktime(&local) * TimeSpan::TicksPerSecond + _ticks % TimeSpan::TicksPerSecond;
    // mktime knows whole seconds only, so the rest below a second was added from the ticks.
    return DateTime(std::clamp(ticks, std::int64_t(0), LastTick), DateTimeKind::Utc);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    Reader reader(text);
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, fraction = 0;
    const auto dateSeparator = [&] { return reader.Skip('-') || reader.Skip('/'); };
    if (!reader.Number(year, 4) || !dateSeparator() || !reader.Number(month, 2) || !dateSeparator() ||
        !reader.Number(day, 2))
        return {};
    if (reader.Skip(' ') || reader.Skip('T')) {
        if (!reader.Number(hour, 2) || !reader.Skip(':') || !reader.Number(minute, 2)) return {};
        // Seconds may be missing, but a colon without a number behind it is an error.
        if (reader.Skip(':') && !reader.Number(second, 2)) return {};
        if (reader.Skip('.')) {
            if (!reader.Number(fraction, 7)) return {};
            // Scales the fraction to ticks: ".25" reads 25 with two digits, and five more zeros
            // make it 2500000, a quarter of a second.
            for (std::size_t digits = reader.Digits(); digits < 7; ++digits) fraction *= 10;
        }
    }
    const DateTimeKind kind = reader.Skip('Z') ? DateTimeKind::Utc : DateTimeKind::Unspecified;
    if (!reader.AtEnd()) return {};
    try {
        // Well-formed text can still name no date, such as "2019-02-30"; the constructor finds
        // that out.
        return DateTime(year, month, day, hour, minute, second, kind) + TimeSpan(fraction);
    } catch (const std::out_of_range&) {
        return {};
    }
}

std::string DateTime::ToString(std::string_view pattern) const {
    std::string text;
    Argument(*this).AppendTo(text, pattern);
    return text;
}

std::string TimeSpan::ToString() const {
    std::string text;
    Argument(*this).AppendTo(text, {});
    return text;
}

}  // namespace Core

/*
 * Turns second counts and dates into display texts. Many functions go through builders that live
 * as long as the program, one for each layout; each call sets the value and then either returns
 * the text or hands it to a text element. The string and the element overloads of a function share
 * one builder, so their layouts cannot drift apart. The other functions put their text together
 * directly, from the unit tables, the translations or a date format.
 */
#include "core/text/CacheStringBuilder.h"
#include "core/text/ORVUtility.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"

namespace ORVUtility {

namespace {

constexpr std::int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

// Expects a count from 0 to below one day, because the hours are used as a table index without a
// limit. 3725 is split into 1 hour, 2 minutes and 5 seconds.
void AppendClock(std::string& builder, std::int64_t secondsOfDay) {
    builder += DigiTable2[secondsOfDay / Hour];
    builder += ':';
    builder += DigiTable2[secondsOfDay / Minute % 60];
    builder += ':';
    builder += DigiTable2[secondsOfDay % 60];
}

CacheStringBuilder<std::int64_t> cacheFullRemainingTimeStringBuilder(30, [](std::string& builder,
                                                                            std::int64_t seconds) {
    if (seconds < 0) {
        builder += "---";
        return;
    }
    // The days come on top of the clock, which then shows just the rest: 90,061 gives "1d " and
    // the clock for 1 hour, 1 minute and 1 second.
    if (seconds >= Day) builder += std::to_string(seconds / Day) + "d ";
    AppendClock(builder, seconds % Day);
});

// From one day on, this layout shows whole days only and drops the rest, so 172,799 seconds still
// count as 1 day. The negative case must come first, since it would otherwise pass as less than a
// day and reach the tables.
CacheStringBuilder<std::int64_t> cacheScheduleRemainingTimeStringBuilder(30, [](std::string& builder,
                                                                                std::int64_t seconds) {
    if (seconds < 0)
        builder += "---";
    else if (seconds < Day)
        AppendClock(builder, seconds);
    else
        builder += QueryTimeTableString(seconds / Day, DaysTable);
});

CacheStringBuilder<Core::DateTime> cacheDateTimeToHistoryMessageBuilder(30, [](std::string& builder,
                                                                               const Core::DateTime& date) {
    builder += date.ToString("MM/dd HH:mm");
});

// Has no format of its own, so SetFormat must run before a value is set, as
// DateTimeToHistoryMessageString does. The caller also keeps spans of a day or more away, so the
// hours tell the whole span.
CacheStringBuilder<Core::TimeSpan> cacheDateTimeToHistoryMessageTimeSpanBuilder(
    30, nullptr, [](std::string& builder, const Core::TimeSpan& elapsed, std::string_view format) {
        // Uses the same test as the caller's choice of format; if one changes, the other must too,
        // or minutes would appear in the text meant for hours.
        const int count = elapsed.Hours() < 1 ? elapsed.Minutes() : elapsed.Hours();
        builder += Core::Format(Core::RuntimeFormat{format}, count);
    });

CacheStringBuilder<Core::DateTime> cacheDateTimeStringBuilder(30, [](std::string& builder, const Core::DateTime& date) {
    builder += date.ToString("HH:mm:ss");
});

CacheStringBuilder<Core::DateTime> cacheDateTimeToDateStringBuilder(30, [](std::string& builder,
                                                                           const Core::DateTime& date) {
    // Month and day are plain numbers without leading zeros, as in 2024/3/7.
    builder += Core::Format("{0}/{1}/{2}", date.Year(), date.Month(), date.Day());
});

template <class T>
std::string TextOf(CacheStringBuilder<T>& builder, const T& value) {
    // The value must be set before the text is read, since the builder outlives the call and would
    // otherwise still hold the text of an earlier one.
    builder.SetValue(value);
    return builder.ToString();
}

template <class T>
void Show(CacheStringBuilder<T>& builder, const T& value, ITextElementHandle* handler) {
    builder.SetValue(value);
    builder.UpdateTextHandler(handler);
}

/// The local date of a time tag's number, or nothing when it is no number or there is no such date.
std::optional<Core::DateTime> ReadTimeTag(std::string_view number) {
    // The range is tested on the plain number, before the conversion, so that only seconds a
    // DateTime can represent reach FromUnixSeconds.
    static const std::int64_t earliest = Core::DateTime().UnixSeconds();
    static const std::int64_t latest = Core::DateTime(9999, 12, 31, 23, 59, 59).UnixSeconds();
    const auto seconds = Core::ParseInteger<std::int64_t>(number);
    if (!seconds || *seconds < earliest || *seconds > latest) return {};
    return Core::DateTime::FromUnixSeconds(*seconds).ToLocalTime();
}

}  // namespace

std::string SecondsToFullRemainingString(std::int64_t seconds) {
    return TextOf(cacheFullRemainingTimeStringBuilder, seconds);
}

void SecondsToFullRemainingString(std::int64_t seconds, ITextElementHandle* handler) {
    Show(cacheFullRemainingTimeStringBuilder, seconds, handler);
}

std::string TimeSpanToScheduleRemainingTimeString(std::int64_t seconds) {
    return TextOf(cacheScheduleRemainingTimeStringBuilder, seconds);
}

void TimeSpanToScheduleRemainingTimeString(std::int64_t seconds, ITextElementHandle* handler) {
    Show(cacheScheduleRemainingTimeStringBuilder, seconds, handler);
}

std::string SecondsToFullTimeString(std::int64_t seconds) {
    const auto& getTextValue = Engine::Service<TextSources>().getTextValue;
    std::string text;
    // Without a translation source the bare key is written and the count is lost. The parameter
    // needs to live only for the duration of the call.
    const auto append = [&](std::string_view key, std::int64_t count) {
        const std::string parameter = std::to_string(count);
        text += getTextValue ? getTextValue(key, {&parameter, 1}) : std::string(key);
    };
    seconds = std::max<std::int64_t>(0, seconds);
    if (seconds >= Day) append("TimeInfo_04", seconds / Day);
    if (const std::int64_t hours = seconds / Hour % 24; hours > 0) append("TimeInfo_01", hours);
    // Zero minutes are shown only below an hour, so that the text is never empty: 0 and 45 seconds
    // both give 0 minutes, 3,600 gives just 1 hour, and 90,000 gives 1 day and 1 hour.
    if (const std::int64_t minutes = seconds / Minute % 60; minutes > 0 || seconds < Hour)
        append("TimeInfo_02", minutes);
    return text;
}

std::string SecondsToShortTimeString(std::int64_t seconds, std::int32_t maxDayLimit) {
    seconds = std::max<std::int64_t>(0, seconds);
    if (seconds >= Day) {
        const std::int64_t days = seconds / Day;
        // A limit of 0 means no limit; with a limit of 7, ten days read as 7.
        return QueryTimeTableString(maxDayLimit != 0 ? std::min<std::int64_t>(days, maxDayLimit) : days, DaysTable);
    }
    // Hours stay below 24 and minutes below 60 here, so the tables are read directly; only days
    // can outgrow theirs and need the fallback of QueryTimeTableString.
    return seconds >= Hour ? HoursTable[seconds / Hour] : MinutesTable[seconds / Minute];
}

std::string ItemSecondsString(std::int32_t seconds, UnitLetter letter) {
    seconds = std::max(0, seconds);
    const auto text = [letter](std::int64_t count, const Digit2String& table) {
        // The table carries the unit's letter; without it, the bare count is written and the
        // reader must learn the unit elsewhere.
        return letter == UnitLetter::Show ? QueryTimeTableString(count, table) : QueryDigiTableString(count);
    };
    // The largest unit that leaves no rest; hours and days only from two of them on.
    if (seconds == 0 || seconds % Minute != 0) return text(seconds, SecondsTable);
    if (seconds < 2 * Hour || seconds % Hour != 0) return text(seconds / Minute, MinutesTable);
    if (seconds < 2 * Day || seconds % Day != 0) return text(seconds / Hour, HoursTable);
    return text(seconds / Day, DaysTable);
}

std::string DateTimeToHistoryMessageString(const Core::DateTime& dateTime, std::string_view hourFormat,
                                           std::string_view minuteFormat, const Core::DateTime& now) {
    // A date later than now, for instance from clocks that differ, counts as just happened and
    // gives 0 minutes instead of a negative span.
    const Core::TimeSpan elapsed = std::max(now, dateTime) - dateTime;
    if (elapsed.Days() >= 1) return TextOf(cacheDateTimeToHistoryMessageBuilder, dateTime);
    // The format has to be set before TextOf sets the value, because the builder needs it to write
    // the text.
    cacheDateTimeToHistoryMessageTimeSpanBuilder.SetFormat(elapsed.Hours() < 1 ? minuteFormat : hourFormat);
    return TextOf(cacheDateTimeToHistoryMessageTimeSpanBuilder, elapsed);
}

std::string DateTimeToTimeString(const Core::DateTime& dt) {
    return TextOf(cacheDateTimeStringBuilder, dt);
}

std::string DateTimeToDateString(const Core::DateTime& dt) {
    return TextOf(cacheDateTimeToDateStringBuilder, dt);
}

std::string GetCultureDateTimeString(const Core::DateTime& dt, std::string_view languageCode) {
    return dt.ToString(languageCode == "en" ? "MM/dd/yyyy HH:mm" : "yyyy/MM/dd HH:mm");
}

std::string ParseTimeTag(std::string_view content, std::string_view languageCode) {
    constexpr std::string_view opening = "<%t";
    std::string text;
    while (true) {
        const std::size_t begin = content.find(opening);
        if (begin == content.npos) break;
        const std::size_t number = begin + opening.size(), end = content.find('>', number);
        // A tag without its closing mark ends the search; what was converted so far stays, and the
        // rest is kept as it came.
        if (end == content.npos) break;
        const auto date = ReadTimeTag(content.substr(number, end - number));
        // An unreadable or impossible date also stops the loop, so this tag and all later ones
        // remain in the text unchanged.
        if (!date) break;
        text += content.substr(0, begin);
        text += GetCultureDateTimeString(*date, languageCode);
        // Continues behind the closing mark, so a date just written is not searched again.
        content.remove_prefix(end + 1);
    }
    // Appends what follows the last converted tag, or the whole content when there was none.
    return text += content;
}

}  // namespace ORVUtility

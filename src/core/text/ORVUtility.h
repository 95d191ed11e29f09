#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

#include "core/text/Digit2String.h"
#include "core/text/TextSources.h"
#include "core/types/DateTime.h"
#include "core/types/EnumNames.h"
#include "core/types/ITextElementHandle.h"
#include "engine/maths/Geometry.h"

namespace Engine {
class SceneObject;
}
enum class EItemType : int;

/// The short texts that the player sees: numbers, durations, dates, names and places, always in the same form.
///
/// Main thread only.
namespace ORVUtility {

using Utility::UI::ITextElementHandle;

// Numbers. Short forms are cut, never rounded: 1,999 is 1.99K.

/// A whole number of any type.
struct WholeNumber {
    template <std::integral T>
    constexpr WholeNumber(T value)
        : negative(value < T(0)), magnitude(negative ? 0 - std::uint64_t(value) : std::uint64_t(value)) {}

    bool negative;
    std::uint64_t magnitude;
};

/// 1,234,567
std::string ConvertIntToStringWithCommas(WholeNumber value);
/// 999, 1.05K, 12.3K, 1.23M, 2.1B. Negative numbers have no short form.
std::string ConvertToKmb(WholeNumber value);
/// 999, 1.05K, 2500K
std::string ConvertToK(std::int64_t value);
/// 999,999,999 and then 1.23B
std::string ConvertToBOrAddCommas(WholeNumber value);
/// How strong an enemy is, roughly: from "<5K" to ">1M".
std::string BigNumberExpress(std::int64_t num);
std::string QueryDigiTableString(std::int64_t value);
/// The number with the table's unit, also beyond the table: 120d.
std::string QueryTimeTableString(std::int64_t value, const Digit2String& table);
/// Appends the number.
void Digits(std::string& builder, std::int32_t number);
/// Appends the number with at most 3 decimals, all or none of them: 16.70, 12.
void RoundDigits(std::string& builder, float number, int digits);
/// MCMXCIV; nothing below 1.
std::string RomanNumerals(std::int32_t number);
/// "-" without a rank, and "100+" from the highest shown rank on.
std::string RankString(std::int32_t rank, std::int32_t max);
inline std::string RankString100(std::int32_t rank) {
    return RankString(rank, 100);
}
inline std::string RankString50(std::int32_t rank) {
    return RankString(rank, 50);
}
/// VIP 7
std::string VIPString(std::int32_t vip);

// Durations in seconds.

/// 09:05:07, 1d 02:03:04; "---" below zero.
std::string SecondsToFullRemainingString(std::int64_t seconds);
void SecondsToFullRemainingString(std::int64_t seconds, ITextElementHandle* handler);
inline std::string SecondsToRemainingTimeString(std::int64_t seconds) {
    return SecondsToFullRemainingString(seconds);
}
inline void SecondsToRemainingTimeString(std::int64_t seconds, ITextElementHandle* handler) {
    SecondsToFullRemainingString(seconds, handler);
}
/// 09:05:07, 3d; "---" below zero.
std::string TimeSpanToScheduleRemainingTimeString(std::int64_t seconds);
void TimeSpanToScheduleRemainingTimeString(std::int64_t seconds, ITextElementHandle* handler);
/// Days, hours and minutes in the player's language.
std::string SecondsToFullTimeString(std::int64_t seconds);
/// The largest unit alone: 5d, 3h, 12m. More days than the limit show as the limit; 0 for no limit.
std::string SecondsToShortTimeString(std::int64_t seconds, std::int32_t maxDayLimit);

enum class UnitLetter { Show, Omit };
/// What an item's duration is called: 30s, 60m, 90m, 2h, 24h, 2d.
std::string ItemSecondsString(std::int32_t seconds, UnitLetter letter = UnitLetter::Show);

// Dates.

/// The age of a message in one of the patterns, for which {0} is the count; from one day on its date, 03/07 09:05.
std::string DateTimeToHistoryMessageString(const Core::DateTime& dateTime, std::string_view hourFormat,
                                           std::string_view minuteFormat,
                                           const Core::DateTime& now = Core::DateTime::Now());
/// 09:05:07
std::string DateTimeToTimeString(const Core::DateTime& dt);
/// 2019/3/7
std::string DateTimeToDateString(const Core::DateTime& dt);
/// 03/07/2019 09:05 in English ("en"), otherwise 2019/03/07 09:05.
std::string GetCultureDateTimeString(const Core::DateTime& dt, std::string_view languageCode);
/// Replaces the time tags in a text by local dates: "<%t1551949500>", in seconds since 1970. A tag that cannot be read
/// stays as it is, and so does all that follows it.
std::string ParseTimeTag(std::string_view content, std::string_view languageCode);

// Mark-up.

constexpr std::string_view COLOR_CODE_YELLOW = "E3D093FF";
constexpr std::string_view COLOR_CODE_GREEN = "82CE8FFF";
constexpr std::string_view COLOR_CODE_RED = "F99898FF";

enum class TextStyle { Normal, Bold, Italic, Both };
constexpr int OwnSize = -1;

/// The colour code has eight or six digits and no "#".
std::string RichTextEffect(std::string_view content, std::string_view colorCode,
                           TextStyle textStyle = TextStyle::Normal, int size = OwnSize);
std::string RichTextEffect(std::string_view content, const Engine::Color& color,
                           TextStyle textStyle = TextStyle::Normal, int size = OwnSize);
/// Of captains and parts, whose qualities count from 1 to 5; 0 is white as well.
Engine::Color CaptainQualityColor(std::int32_t quality);
/// 3 / 5, the first in red when there is too little.
std::string ItemNeedAmountText(std::int32_t amount, std::int32_t needAmount);
/// 1,000 Gold
std::string ItemAmountText(EItemType itemType, std::int64_t amount);

// Names and places.

/// [ABC]Bob, or Bob without an alliance.
std::string NameWithGuildName(std::string_view shortGuildName, std::string_view name);
std::string NameWithColoringGuildName(std::string_view shortGuildName, std::string_view name);
/// #12 [ABC]Bob; without a kingdom the blank stays.
std::string NameWithKingdomAndGuild(std::int32_t kingdomID, std::string_view shortGuildName, std::string_view name);
/// X:5
std::string CoordinateSymbolString(std::string_view symbol, std::int32_t v);
/// K:3 X:5 Y:7, without the kingdom when it is below 1.
std::string CoordinateString(std::int32_t k, std::int32_t x, std::int32_t y);
inline std::string CoordinateString(std::int32_t x, std::int32_t y) {
    return CoordinateString(0, x, y);
}
/// 500M, 1.5KM
std::string DistanceString(std::int32_t distance);
/// Between two points on the map; a whole tile is 1KM wide.
std::string DistanceString(Engine::Vector2 now, Engine::Vector2 target);

// The application.

/// "unknown error code: 0" for a code that does not exist.
std::string GetErrorCodeDescription(EErrorCode errorCode);

struct ApplicationVersion {
    std::int32_t major = 0, minor = 0, patch = 0;
    friend bool operator==(const ApplicationVersion&, const ApplicationVersion&) = default;
};
/// Reads "1.2.3"; parts that are missing or no numbers are 0.
ApplicationVersion ConvertToVersion(std::string_view ver);
/// Of the installed application.
ApplicationVersion GetApplicationVersion();
/// The same as a record with these three fields, such as ProtocolDefine::ClientVersion.
template <class Record>
Record GetApplicationVersion() {
    const ApplicationVersion version = GetApplicationVersion();
    Record record;
    record.major = std::uint32_t(version.major);
    record.minor = std::uint32_t(version.minor);
    record.patch = std::uint32_t(version.patch);
    return record;
}

/// The platforms that the client runs on, by the numbers that servers and data files use.
enum class RuntimePlatform { MacEditor = 0, WindowsPlayer = 2, WindowsEditor = 7, IOSPlayer = 8, Android = 11 };
RuntimePlatform GetRuntimePlatform();
/// The address of the live chat in English, otherwise of the customer service.
std::string GetHelpURL();
inline std::string GetPaymentHelpURL() {
    return GetHelpURL();
}
/// When a Windows program file was linked, on a clock 8 hours ahead of UTC. Throws std::runtime_error when the file
/// cannot be read or is none.
Core::DateTime GetLinkerTime(const std::string& assembly);
/// "Canvas/Panel/Title"
std::string PathOfSceneObject(const Engine::SceneObject& go);

/// The value of exactly this name, or the one of number 0.
template <Core::NamedEnum E>
E GetCurrentEnumValueFromString(std::string_view enumName) {
    return Core::EnumFromName<E>(enumName).value_or(E{});
}
/// The value of this number if it has a name, or the one of number 0.
template <Core::NamedEnum E>
E GetCurrentEnumValueFromIntValue(std::int32_t enumValue) {
    return Core::EnumName(E(enumValue)).empty() ? E{} : E(enumValue);
}

}  // namespace ORVUtility

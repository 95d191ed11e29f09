/*
 * Converts between Unix seconds, message times and DateTime by shifting with WireTimeStart and
 * asking TimeManager for the clocks.
 */
#include "services/time/WireDate.h"

#include <limits>

#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"

namespace Utility::Time {

std::optional<std::int64_t> ServerNow() {
    constexpr auto Unknown = std::numeric_limits<std::int64_t>::min();
    const auto* const time = TimeManager::Instance();
    // A missing manager and a manager without server time both end as the smallest integer, which
    // becomes nullopt.
    const std::int64_t now = time ? time->ToServerTime(Core::DateTime::UtcNow()) : Unknown;
    return now == Unknown ? std::nullopt : std::optional(now);
}

std::int64_t WireTimeNow() {
    // Unix second 1483228860 gives 60; an unknown time gives -1483228800.
    return ServerNow().value_or(0) - WireTimeStart;
}

Core::DateTime ServerTimeOf(std::int64_t wireTime) {
    return TimeManager::ToDateTime(WireTimeStart + wireTime);
}

Core::DateTime LocalTimeOf(std::int64_t wireTime) {
    return TimeManager::Instance()->ToLocalTime(WireTimeStart + wireTime);
}

std::int64_t WireTimeOf(Core::DateTime localTime) {
    // Raising negative results to 0 also catches the smallest integer, from which the subtraction
    // would overflow.
    return std::max<std::int64_t>(TimeManager::Instance()->ToServerTime(localTime), 0) - WireTimeStart;
}

}  // namespace Utility::Time

#pragma once

#include <cstdint>
#include <limits>
#include <optional>

#include "services/time/TimeManager.h"

/// The server's time in Unix seconds; nothing while it is not known.
inline std::optional<std::int64_t> ServerNow() {
    const auto* const time = Utility::Time::TimeManager::Instance();
    constexpr auto Unknown = std::numeric_limits<std::int64_t>::min();
    const std::int64_t now = time ? time->ToServerTime(Core::DateTime::Now()) : Unknown;
    return now == Unknown ? std::nullopt : std::optional(now);
}

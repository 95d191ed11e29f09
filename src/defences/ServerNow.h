#pragma once

#include <cstdint>
#include <optional>

#include "services/time/TimeManager.h"

/// The server's time in Unix seconds; nothing without the time service.
inline std::optional<std::int64_t> ServerNow() {
    const auto* const time = Utility::Time::TimeManager::Instance();
    return time ? std::optional(time->ToServerTime(Core::DateTime::Now())) : std::nullopt;
}

#pragma once

#include <array>
#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

#include "engine/loop/Clock.h"

/// The device's time zone while this lives.
class TimeZone {
public:
    /// Where the clocks change.
    static constexpr const char* CentralEurope = "CET-1CEST,M3.5.0,M10.5.0/3";
    /// The hour that the clocks of Central Europe leave out, and the one that they repeat, lie around these.
    static constexpr Engine::Clock::Date Spring =
        std::chrono::sys_days(std::chrono::year(2026) / 3 / 29) + std::chrono::hours(1);
    static constexpr Engine::Clock::Date Autumn =
        std::chrono::sys_days(std::chrono::year(2026) / 10 / 25) + std::chrono::hours(1);
    /// Days and minutes ahead of each change, and within the second pass of the repeated hour.
    static constexpr std::array MomentsAroundChanges{Spring - std::chrono::days(3), Spring - std::chrono::minutes(10),
                                                     Autumn - std::chrono::days(3), Autumn - std::chrono::minutes(10),
                                                     Autumn + std::chrono::minutes(10)};

    explicit TimeZone(const char* zone) { Set(zone); }
    TimeZone(const TimeZone&) = delete;
    TimeZone& operator=(const TimeZone&) = delete;
    ~TimeZone() { Set(_before ? _before->c_str() : nullptr); }

private:
    static void Set(const char* zone) {
        zone ? ::setenv("TZ", zone, 1) : ::unsetenv("TZ");
        ::tzset();
    }

    const std::optional<std::string> _before =
        std::getenv("TZ") ? std::optional<std::string>(std::getenv("TZ")) : std::nullopt;
};

#pragma once

#include <array>
#include <ctime>

#include "engine/EnvironmentVariable.h"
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

    explicit TimeZone(const char* zone) : _variable("TZ", zone) { ::tzset(); }

private:
    /// Ends after the variable, whose old value then counts again.
    const struct Update {
        ~Update() { ::tzset(); }
    } _update;
    const Engine::EnvironmentVariable _variable;
};

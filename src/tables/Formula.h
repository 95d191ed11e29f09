#pragma once

#include <cstdint>

/// Prices and durations.
class Formula {
public:
    /// What it costs in gold to finish this much work at once; the time is in seconds.
    static int WorkTimeToGold(std::int64_t time);
};

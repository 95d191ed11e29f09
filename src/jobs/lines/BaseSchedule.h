#pragma once

#include <cstdint>

/// A countdown in whole seconds on the server's clock. Nothing is limited: after its end the remaining time is negative
/// and the share that has passed is above 1.
class BaseSchedule {
public:
    BaseSchedule() = default;
    BaseSchedule(std::int64_t startDate, std::int64_t duration, std::int64_t truncation = 0, std::int64_t cutting = 0,
                 std::int64_t workCutting = 0)
        : StartDate(startDate),
          Duration(duration),
          Truncation(truncation),
          Cutting(cutting),
          WorkCutting(workCutting) {}

    std::int64_t StartDate = 0;    ///< in Unix seconds
    std::int64_t Duration = 0;     ///< as the server set it
    std::int64_t Truncation = 0;   ///< counts as passed already
    std::int64_t Cutting = 0;      ///< by how much the job was shortened in all
    std::int64_t WorkCutting = 0;  ///< the part of it that counts as passed time and does not shorten the whole

    std::int64_t AbilityCutting() const { return Cutting - WorkCutting; }
    std::int64_t DurationFinal() const { return Duration - Cutting + WorkCutting; }
    /// Since the start; 0 before it. Worked out once a frame.
    std::int64_t PassedTime() const;
    std::int64_t PassedTimeFinal() const { return PassedTime() + Truncation + WorkCutting; }
    std::int64_t RemainingTime() const { return DurationFinal() - PassedTimeFinal(); }
    /// The share that has passed; 1 for a job without length.
    float PassedTimeFinalPercantage() const;

private:
    mutable std::int64_t _cachedPassedTime = 0;
    mutable std::uint64_t _updatedFrame = ~std::uint64_t(0);  ///< none yet
};

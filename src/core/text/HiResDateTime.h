#pragma once

#include <mutex>

#include "core/types/DateTime.h"
#include "core/types/Stopwatch.h"

namespace ORVUtility {

/// The device's date in UTC, moved on by a stopwatch, so that moments close to each other keep their distance even when
/// the device's clock is set. Any thread may read it.
class HiResDateTime {
public:
    static Core::DateTime UtcNow();

private:
    static constexpr Core::TimeSpan _maxIdle = std::chrono::seconds(10);

    void Reset(Core::DateTime systemNow);

    std::mutex _lock;  ///< anchor and stopwatch belong together
    Core::DateTime _startTime = Core::DateTime::UtcNow();
    Core::Stopwatch _stopWatch;
};

}  // namespace ORVUtility

#pragma once

#include <cstdint>
#include <mutex>

#include "core/types/DateTime.h"

namespace ORVUtility {

/// The device's date in UTC, moved on by a stopwatch, so that moments close to each other keep their distance even when
/// the device's clock is set. Any thread may read it.
class HiResDateTime {
public:
    static Core::DateTime UtcNow();

    HiResDateTime() = default;

private:
    static constexpr Core::TimeSpan _maxIdle = std::chrono::seconds(10);

    void Reset(Core::DateTime systemNow, Core::TimeSpan stopWatch);

    std::mutex _lock;  ///< anchor and stopwatch belong together
    bool _started = false;
    Core::DateTime _startTime;  ///< the anchor
    Core::TimeSpan _stopWatch;  ///< the clock's reading at the anchor
};

}  // namespace ORVUtility

#pragma once

// Between the times of messages (WireTime.h) and the game's clocks. The server's time must be known.

#include <cstdint>

#include "core/types/DateTime.h"

namespace Utility::Time {

/// The server's present, in whole seconds.
std::int64_t WireTimeNow();
/// On the device's clock.
Core::DateTime LocalTimeOf(std::int64_t wireTime);
/// Of a moment on the device's clock.
std::int64_t WireTimeOf(Core::DateTime localTime);

}  // namespace Utility::Time

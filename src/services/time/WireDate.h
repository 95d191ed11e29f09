#pragma once

// The server's present, and the way between the times of messages (WireTime.h) and the game's clocks.

#include <cstdint>
#include <optional>

#include "core/types/DateTime.h"

namespace Utility::Time {

/// In whole Unix seconds; nothing while it is not known.
std::optional<std::int64_t> ServerNow();
/// The same as messages count it.
std::int64_t WireTimeNow();

// The server's time must be known.
/// On the server's clock, like TimeManager::ServerDateTime. It never jumps, so all that is kept, counted or compared
/// goes by it.
Core::DateTime ServerTimeOf(std::int64_t wireTime);
/// On the device's clock, which jumps: only to be shown.
Core::DateTime LocalTimeOf(std::int64_t wireTime);
/// Of a moment on the device's clock.
std::int64_t WireTimeOf(Core::DateTime localTime);

}  // namespace Utility::Time

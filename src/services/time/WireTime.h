#pragma once

#include <cstdint>

namespace Utility::Time {

/// Times in messages count whole seconds from 2017-01-01 00:00 UTC, which is this many seconds after 1970.
constexpr std::int64_t WireTimeStart = 1483228800;

}  // namespace Utility::Time

#pragma once

#include <string_view>

#include "core/types/DateTime.h"

/// All times in the SDK's remote configuration are so far behind UTC.
constexpr double ServiceHoursBehindUtc = 5;
/// A date and time of that configuration. Throws std::invalid_argument when the text is none.
Core::DateTime ServiceTimeToUtc(std::string_view text);

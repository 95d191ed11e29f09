#pragma once

#include <string_view>

#include "core/types/DateTime.h"

/// A date and time of the SDK's remote configuration. Throws std::invalid_argument when the text is none.
Core::DateTime ServiceTimeToUtc(std::string_view text);

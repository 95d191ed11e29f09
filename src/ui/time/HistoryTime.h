#pragma once

#include <string>

#include "core/types/DateTime.h"

/// How long ago it was on the server's clock: "5 min ago", "3 h ago", and from one day on the local date and time.
std::string HistoryTimeText(const Core::DateTime& serverTime);

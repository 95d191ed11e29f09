#pragma once

#include <string>
#include <string_view>

#include "core/types/DateTime.h"

namespace OrvSdk {
struct CustomConfig;
}

// How the values of the SDK's remote configuration are to be read.

/// A date and time of the configuration on the device's clock. Throws std::invalid_argument when the text is none.
Core::DateTime ServiceTimeToLocal(std::string_view text);

/// Where the newer application for this device is to be had.
std::string DownloadPage(const OrvSdk::CustomConfig& config);

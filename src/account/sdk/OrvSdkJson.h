#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "account/sdk/EventParameters.h"
#include "account/sdk/OrvSdkRecords.h"

// The texts that the game and the device's SDK exchange.
namespace OrvSdk {

/// Reads any record of OrvSdkRecords.h. Keys are compared without regard to case, unknown ones are passed over, and
/// what is missing stays empty. Throws std::runtime_error for a broken text; the message repeats nothing of it, since
/// sessions hold keys.
template <class Record>
Record FromJson(std::string_view json);

/// Texts that are not there are written as null.
template <class Record>
std::string ToJson(const Record& record);
std::string ToJson(const EventParameters& parameters);
/// "[1,2]"
std::string ToJson(const std::vector<int>& numbers);

/// "True" or "false" and the like; throws std::runtime_error for anything else.
bool ParseBoolean(std::string_view text);

}  // namespace OrvSdk

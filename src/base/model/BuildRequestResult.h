#pragma once

#include "core/types/EnumNames.h"

/// Why a request of the builders was not sent.
NAMED_ENUM(BuildRequestResult, Success = 0, TableSettingError = 1, QueueNotEmpty = 2, ConditionCheckFailed = 3,
           MaterialNotEnough = 4, GoldNotEnough = 5, DataError = 6, ItemNotEnough = 7);

struct HandleBuildRequestResult {
    /// Tells the player. Throws std::out_of_range for a DataError, which is the caller's own mistake.
    static void HandleResult(BuildRequestResult result);
};

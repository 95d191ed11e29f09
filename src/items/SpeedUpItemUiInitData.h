#pragma once

#include <cstdint>

#include "engine/object/Data.h"

enum class EScheduleType : std::int32_t;

/// Opens the speed-up window for a timed job of the player.
struct SpeedUpItemUiInitData : Engine::Data {
    SpeedUpItemUiInitData(int scheduleId, EScheduleType type) : scheduleID(scheduleId), scheduleType(type) {}

    int scheduleID;
    EScheduleType scheduleType;
    int storeNumber = 1;  ///< the store whose items are on offer
};

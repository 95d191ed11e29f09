#pragma once

#include "core/types/EnumNames.h"
#include "events/bus/DeclareEvent.h"

/// The categories of the schedule bar.
NAMED_ENUM(ShowScheduleType, Hide = -1, Growing = 0, Military = 1, Special = 2, Troop = 3);

/// Asks the main HUD to open a category of its schedule bar.
EVENT(MainScheduleUIToggleEvent, (ShowScheduleType)ScheduleType);

#pragma once

#include "core/types/EnumNames.h"

/// What the button beside a timed job does.
NAMED_ENUM(ScheduleButtonType, None = 0, Goto = 1, SpeedUp = 2, Help = 3, Free = 4, Return = 5);

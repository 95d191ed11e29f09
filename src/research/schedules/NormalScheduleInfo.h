#pragma once

#include "core/types/EnumNames.h"

/// What the button beside a timed job does.
NAMED_ENUM(ScheduleButtonType, None = 0, Goto = 1, SpeedUp = 2, Help = 3, Free = 4, Return = 5);

struct NormalScheduleInfo {
    /// SpeedUp for a troop in an attack of a rally that the player leads. There are no rallies yet.
    static ScheduleButtonType GetRallyButtonType([[maybe_unused]] int troopId) { return ScheduleButtonType::None; }
};

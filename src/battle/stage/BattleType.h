#pragma once

#include "core/types/EnumNames.h"

/// What the battle scene shows: a replay, a stage that is played, or a scripted fight.
NAMED_ENUM(BattleType, Default = 0, Stage = 1, Perform = 2);

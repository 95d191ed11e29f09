#pragma once

#include "core/types/EnumNames.h"

/// The Type of a power tower's row.
NAMED_ENUM(PowerTowerType, Fight = 1, Defence = 2, Economic = 3, Other = 4, Max = 5);

/// What is done with power stones: several make one of the next level, or one falls into several of the level below.
NAMED_ENUM(EPowerStoneTransType, eCOMPOSE = 0, eDECOMPOSE = 1);

#pragma once

#include "core/types/EnumNames.h"

/// What a defence tower fights with, and which ships that suits. 0 is an empty slot.
NAMED_ENUM(ETowerType, CannonToDS = 1, LaserToBT = 2, RocketToSub = 3, MissileToAR = 4);

#pragma once

#include "core/types/EnumNames.h"

/// How the model of a building is shown.
NAMED_ENUM(BuildingState, Building = 0, LevelUp = 1, Idle = 2, Preview = 3, Destroy = 4, Upgrading = 5);

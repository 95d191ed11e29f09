#pragma once

#include "core/types/EnumNames.h"

/// The kind of place that an environment is made for.
NAMED_ENUM(EnvionmentSceneType, PVE = 0, PVP = 1, Shipyard = 2, MainScene = 3, BigMap = 4, BigMapUI = 5, PVPNebwie = 6,
           None = 7);

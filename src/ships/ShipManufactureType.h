/*
 * Distinguishes the two kinds of shipyard work, building and upgrading.
 */
#pragma once

#include "core/types/EnumNames.h"

NAMED_ENUM(ShipManufactureType, Produce = 0, Upgrade = 1);

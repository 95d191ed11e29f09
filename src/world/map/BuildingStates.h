#pragma once

// What the map's record of an alliance building and the alliance's own one work out alike. The row may be null.

#include <cstdint>

#include "world/map/GuildBuildingTileInfo.h"

/// By an EWorldBuildingState, of which eNONE gives Idle. Throws std::out_of_range for any other number.
GuildBuildingState BuildingStateOf(int serverState, const TableManager::WorldBuildingSetting* row);
/// Worked out in single precision and cut; from 0 to the row's.
int HitPointsAfter(std::int64_t seconds, int hp, float speed, const TableManager::WorldBuildingSetting* row);

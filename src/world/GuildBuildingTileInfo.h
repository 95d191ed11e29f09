#pragma once

namespace TableManager {
class WorldBuildingSetting;
}

/// A building of an alliance on the world map.
struct GuildBuildingTileInfo {
    const TableManager::WorldBuildingSetting* BuildingSetting = nullptr;
};

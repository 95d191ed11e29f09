/*
 * Empties the player's map and replaces its terrain with open water and a single island, then lets
 * a test put buildings and ports on it directly, without the server. It should be made after the
 * map is entered, because it clears whatever was known before.
 */
#pragma once

#include <memory>

#include "render/grid/MapData.h"
#include "world/map/MapNotices.h"
#include "world/sync/WorldMapSystem.h"

/// A sea with nothing on it but what a test puts there, until the server tells of something.
struct MadeUpSea {
    static constexpr WorldMapPosition Island{620, 620};  ///< of one tile

    explicit MadeUpSea(WorldMapSystem& world) : map(world.WorldMapInfo()) {
        map.Clear();
        const auto sea = std::make_shared<GridMap::MapData>();
        // The new entries are all 0; the island is the one tile set to 1, at x + y *
        // KingdomLength.
        sea->grid.resize(std::size_t(KingdomLength) * KingdomLength);
        sea->grid[std::size_t(Island.x + Island.y * KingdomLength)] = 1;
        world.ReadMapData(sea);
    }
    void Put(int buildingId, int x, int y, int guildId, bool isActive = true) const {
        // The id is derived from the tile, so buildings on different tiles never share one, while
        // putting another on the same tile reuses it.
        auto building = MapNotices::Building(std::uint64_t(x + y * KingdomLength), x, y, buildingId, guildId);
        building.isActive = isActive;
        map.SetGuildBuildingInfoToMap(building, false, 1);
    }
    void PutPort(std::uint64_t id, int x, int y, const std::string& player) const {
        auto port = MapNotices::Capital(id, x, y);
        port.playerName = player;
        map.SetCapitalInfoToMapData(port, false, 1);
    }

    // A reference into the world system, which must outlive this object; it also lets the const
    // methods change the map.
    MapInfo& map;
};

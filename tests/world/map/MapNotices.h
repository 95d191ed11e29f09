/*
 * Builds the notices a server would send about map objects from a few arguments, and checks the
 * map they lead to. Most makers start from one template that fills in id and position, then add
 * the fields their kind needs. Times are absolute and counted from the present server time, so the
 * clock must be set before a notice is made. IsSound then walks a square from the origin and
 * compares the records in it with their anchors and with the number of free records.
 */
#pragma once

#include <gtest/gtest.h>

#include <set>

#include "protocol/messages/WorldMap.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "services/time/WireTime.h"
#include "world/map/MapInfo.h"

/// What a server would say of things on the map, with the rows of the game's own tables.
namespace MapNotices {

constexpr int Fort = 100001;   ///< 3 × 3 tiles in a territory of 11 × 11
constexpr int Tower = 100005;  ///< 2 × 2 in 7 × 7
constexpr int Wonder = 300001, FoodField = 2101, Raider = 101;

/// The server's time in messages.
inline int Now() {
    return int(Utility::Time::WireTimeNow());
}

// Fits a notice that has these three fields; whatever else it holds stays unset, which an update
// takes as left out.
template <class Notice>
Notice At(std::uint64_t id, int x, int y) {
    Notice notice;
    notice.areaObjId = id;
    notice.positionX = x;
    notice.positionY = y;
    return notice;
}
/// 2 × 2 tiles.
inline auto Capital(std::uint64_t id, int x, int y) {
    return At<CapitalTileInfo::Notice>(id, x, y);
}
/// One tile, or a rich one of 3 × 3.
inline auto Field(std::uint64_t id, int x, int y, bool isRich = false) {
    auto field = At<ResourceTileInfo::Notice>(id, x, y);
    field.tileId = FoodField;
    field.isSuper = int(isRich);
    return field;
}
// The end is a moment and not a span: with 20 seconds left it is stored as Now() + 20, and
// stepping the clock shortens it.
inline auto Alien(std::uint64_t id, int x, int y, int secondsLeft = 3600) {
    auto alien = At<AlienTileInfo::Notice>(id, x, y);
    alien.alienId = Raider;
    alien.finishTimeOffset = Now() + secondsLeft;
    return alien;
}
inline auto Building(std::uint64_t id, int x, int y, int buildingId = Fort, int guildId = 7) {
    auto building = At<GuildBuildingTileInfo::Notice>(id, x, y);
    building.buildingId = buildingId;
    building.packGuildId = guildId;
    return building;
}
inline auto Battle(int x, int y) {
    auto battle = At<Wire::MSG_GS2CL_AREA_OBJECT_SYNC_BATTLE_NOTIFY>(0, x, y);
    battle.combatUnit.push_back(std::make_shared<Wire::CombatUnit>());
    return battle;
}

inline std::shared_ptr<Wire::AreaObjectInfo> Point(int x, int y, std::uint64_t id = 0) {
    auto point = std::make_shared<Wire::AreaObjectInfo>();
    point->id = id;
    point->x = x;
    point->y = y;
    return point;
}
/// It starts now.
inline auto Troop(std::uint64_t id, WorldMapPosition from, WorldMapPosition to, int seconds = 100) {
    Wire::MSG_GS2CL_AREA_OBJECT_SYNC_TROOP_NOTIFY troop;
    troop.areaObjId = id;
    troop.startPoint = Point(from.x, from.y);
    troop.destination = Point(to.x, to.y);
    troop.startTimeOffset = Now();
    troop.duration = seconds;
    return troop;
}

// Stores a copy, so one notice can be changed and added again without touching the entries before.
template <class Notice>
void AddTo(std::vector<std::shared_ptr<Notice>>& list, const Notice& notice) {
    list.push_back(std::make_shared<Notice>(notice));
}

/// Each record in this corner of the map is where it says, and each object is whole. Nothing may lie beyond it.
inline testing::AssertionResult IsSound(const MapInfo& map, int side) {
    int held = 0;
    for (const auto& [x, y, tile] : map.GetRangeAccessor(0, 0, side, side)) {
        if (!tile) continue;
        ++held;
        const auto failure = [x = x, y = y] { return testing::AssertionFailure() << "at " << x << ", " << y << ": "; };
        if (tile->X() != x || tile->Y() != y) return failure() << "a record of another position";
        // Territory refers to its buildings by id only, so each id must still lead to a record
        // with a building on it.
        if (tile->HasGuildTerritoryInfo())
            for (const std::uint64_t id : tile->GuildTerritoryInfo->CoverBuildingAreaObjIds)
                if (const TileInfo* const anchor = map.GetTileInfoByAreaObjId(id);
                    !anchor || !anchor->HasGuildBuilding())
                    return failure() << "territory without a building";
        // A record kept only for its territory has no object and therefore no anchor to check.
        if (tile->IsEmpty() && tile->AreaObjId == 0 && !tile->RelativeTileInfo) continue;
        // Pointers are compared, so a copy or an older record with the same id does not pass as
        // the anchor.
        const TileInfo* const anchor = tile->IsOccupiedByOtherTile() ? tile->RelativeTileInfo : tile;
        if (!anchor || anchor != map.GetTileInfoByAreaObjId(tile->AreaObjId)) return failure() << "no anchor";
        const int size = anchor->AreaSize();
        // The anchor is the corner with the lowest x and y: a Fort at 10, 10 covers 10 to 12 each
        // way, and 13 is outside.
        if (x < anchor->X() || x >= anchor->X() + size || y < anchor->Y() || y >= anchor->Y() + size)
            return failure() << "outside its object";
    }
    // A record that was lost, or that is held beyond the corner, makes this sum fall short.
    if (held + map.FreeTileCount() == MapInfo::ReservedTileCount) return testing::AssertionSuccess();
    return testing::AssertionFailure() << held << " records are held and " << map.FreeTileCount() << " free";
}

}  // namespace MapNotices

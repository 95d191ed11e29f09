/*
 * Tells the shared placing and clearing code, at compile time, how the four kinds of objects
 * differ. Templates such as MapInfo::Place pick the specialization by the record's class and read
 * type, word and size from it. Size uses the table row the record leads to; without one it logs
 * the object and gives an empty optional, on which Place refuses the object and TileInfo::AreaSize
 * falls back to a default.
 */
#pragma once

#include <optional>

#include "core/log/Debug.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/TileInfo.h"

/// How the kinds of objects differ for the store: their tiles' type, their word in the log, and the side of their
/// square, which is logged as missing when the tables lack their row.
template <class Record>
struct ObjectKind;

template <>
struct ObjectKind<CapitalTileInfo> {
    static constexpr auto Type = TileInfo::TileType::Capital;
    static constexpr const char* Word = "capital";

    static std::optional<int> Size(const CapitalTileInfo& capital, int, int) {
        if (capital.BuildingSetting) return capital.BuildingSetting->Size;
        CommonUtility::Debug::LogErrorFormat(
            "capital no building setting !!!, playerId :{0} playername: {1}, level: {2}", capital.PlayerId,
            capital.Name, capital.Level);
        return {};
    }
};

// Returning std::nullopt_t lets a Size function log and leave in one statement.
inline std::nullopt_t LogMissingObjectRow(const char* word, int id, int x, int y) {
    CommonUtility::Debug::LogErrorFormat("{0} no setting !!!, id :{1} x: {2}, y: {3}", word, id, x, y);
    return std::nullopt;
}

template <>
struct ObjectKind<ResourceTileInfo> {
    static constexpr auto Type = TileInfo::TileType::ResourceTile;
    static constexpr const char* Word = "rss";

    static std::optional<int> Size(const ResourceTileInfo& field, int x, int y) {
        // Setting() serves both sorts of field; IsSupper only chooses the word for the log.
        if (const auto* const row = field.Setting()) return row->Area;
        return LogMissingObjectRow(field.IsSupper ? "supperRss" : "rssTile", field.ResourceTileId, x, y);
    }
};

template <>
struct ObjectKind<AlienTileInfo> {
    static constexpr auto Type = TileInfo::TileType::Alien;
    static constexpr const char* Word = "alien";

    static std::optional<int> Size(const AlienTileInfo& alien, int x, int y) {
        if (alien.Setting) return alien.Setting->Area;
        return LogMissingObjectRow(Word, alien.AlienId, x, y);
    }
};

template <>
struct ObjectKind<GuildBuildingTileInfo> {
    static constexpr auto Type = TileInfo::TileType::GuildBuilding;
    static constexpr const char* Word = "building";

    static std::optional<int> Size(const GuildBuildingTileInfo& building, int x, int y) {
        // Size is the side of the building itself, and Area in the same row is its wider ground.
        // For fields and aliens, Area is the side.
        if (building.BuildingSetting) return building.BuildingSetting->Size;
        return LogMissingObjectRow(Word, building.BuildingId, x, y);
    }
};

#pragma once

#include <cstdint>
#include <set>

/// The alliance in whose territory a tile lies.
struct GuildTerritoryInfo {
    std::int32_t GuildId = 0;
    bool IsActive = false;
    std::set<std::uint64_t> CoverBuildingAreaObjIds;  ///< without any the tile is nobody's

    GuildTerritoryInfo(std::int32_t guildId, std::uint64_t areaObjId, bool isActive) {
        Reset(guildId, areaObjId, isActive);
    }

    void Reset(std::int32_t guildId, std::uint64_t areaObjId, bool isActive) {
        GuildId = guildId;
        IsActive = isActive;
        CoverBuildingAreaObjIds = {areaObjId};
    }
    void Clear() {
        GuildId = 0;
        IsActive = false;
        CoverBuildingAreaObjIds.clear();
    }
};

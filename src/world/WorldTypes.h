#pragma once

#include <cmath>
#include <cstdint>
#include <span>
#include <string>

#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"

namespace ProtocolDefine {
struct AreaObjectInfo;
}

/// The side of a kingdom's square map, in tiles.
constexpr int KingdomLength = ConstantDefine::MapLength;

/// A tile of one kingdom's map. The kingdom is -1 when none is given, and 0 for a player without a place on any map.
struct WorldMapPosition {
    std::int32_t k = 0;  ///< kingdom
    std::int32_t x = 0;
    std::int32_t y = 0;

    constexpr WorldMapPosition() = default;
    constexpr WorldMapPosition(std::int32_t kingdom, std::int32_t column, std::int32_t row)
        : k(kingdom), x(column), y(row) {}
    constexpr WorldMapPosition(std::int32_t column, std::int32_t row) : k(-1), x(column), y(row) {}
    /// Kingdom, column and row; or only the last two.
    constexpr explicit WorldMapPosition(std::span<const std::int32_t> xyz)
        : WorldMapPosition(xyz.size() == 3 ? WorldMapPosition(xyz[0], xyz[1], xyz[2])
                                           : WorldMapPosition(xyz[0], xyz[1])) {}

    /// In tiles; -1 between two kingdoms.
    float Distance(const WorldMapPosition& other) const {
        if (k != other.k) return -1;
        const auto dx = std::uint32_t(x) - std::uint32_t(other.x), dy = std::uint32_t(y) - std::uint32_t(other.y);
        return std::sqrt(float(std::int32_t(dx * dx + dy * dy)));
    }
    /// As the player reads it; the kingdom only from 1 up.
    std::string ToString() const { return ORVUtility::CoordinateString(k, x, y); }
    friend constexpr bool operator==(const WorldMapPosition&, const WorldMapPosition&) = default;
};

/// Where a troop starts or ends: an object of the map and a point on it.
struct AreaObjInfo {
    std::uint64_t AreaObjID = 0;
    std::int32_t PosX = 0, PosY = 0;
    float OffsetX = 0, OffsetY = 0;  ///< in tiles

    AreaObjInfo() = default;
    explicit AreaObjInfo(const ProtocolDefine::AreaObjectInfo& info);

    /// Takes the coordinates that are present, never the id.
    void Update(const ProtocolDefine::AreaObjectInfo& info);
    float X() const { return float(PosX) + OffsetX; }
    float Y() const { return float(PosY) + OffsetY; }
};

#pragma once

#include <cmath>
#include <cstdint>
#include <memory>

#include "core/types/EnumNames.h"

namespace ProtocolDefine {
struct CombatUnit;
}
namespace TableManager {
class AliensSetting;
}

/// A tile of one kingdom's map. The kingdom is -1 when none is given, and 0 for a player without a place on any map.
struct WorldMapPosition {
    std::int32_t k = 0;  ///< kingdom
    std::int32_t x = 0;
    std::int32_t y = 0;

    constexpr WorldMapPosition() = default;
    constexpr WorldMapPosition(std::int32_t kingdom, std::int32_t column, std::int32_t row)
        : k(kingdom), x(column), y(row) {}
    constexpr WorldMapPosition(std::int32_t column, std::int32_t row) : k(-1), x(column), y(row) {}

    /// In tiles; -1 between two kingdoms.
    float Distance(const WorldMapPosition& other) const {
        if (k != other.k) return -1;
        const std::int32_t dx = x - other.x, dy = y - other.y;
        return std::sqrt(float(dx * dx + dy * dy));
    }
    friend constexpr bool operator==(const WorldMapPosition&, const WorldMapPosition&) = default;
};

enum class EAlienState : int;

/// An alien that stands on the world map until its time is up. Times are server times in Unix seconds.
struct AlienTileInfo {
    std::uint64_t AreaObjId = 0;
    std::int32_t AlienId = 0;
    std::int32_t RestHp = 0;
    std::int64_t FinishTime = 0;
    EAlienState State{};
    std::int64_t StateAnimTime = 0;  ///< until when the state's animation runs
    std::shared_ptr<const ProtocolDefine::CombatUnit> Units;
    const TableManager::AliensSetting* Setting = nullptr;  ///< table rows last as long as the process
};

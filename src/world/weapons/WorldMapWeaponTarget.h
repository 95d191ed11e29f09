#pragma once

#include <cstdint>

#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"

namespace ProtocolDefine {
struct MSG_GS2CL_AREA_OBJECT_SYNC_WEAPON_NOTIFY;
}
namespace TableManager {
class WarWeaponSetting;
}
class TileInfo;

/// A war weapon's strike at a tile.
struct WorldMapWeaponTarget {
    using Notice = ProtocolDefine::MSG_GS2CL_AREA_OBJECT_SYNC_WEAPON_NOTIFY;

    std::uint64_t AreaObjectId = 0;
    std::int32_t X = 0, Y = 0;
    std::int64_t StartTime = 0;  ///< in Unix seconds
    std::int32_t Type = 0;       ///< an EWeaponCategory
    std::int32_t WeaponId = 0;
    std::uint64_t Caster = 0;  ///< a player's id
    const TableManager::WarWeaponSetting* WarWeaponSetting = nullptr;
    Engine::Ref<TileInfo> Tile;  ///< empty where the store has no record

    WorldMapWeaponTarget() = default;
    explicit WorldMapWeaponTarget(const Notice& info);

    /// Takes the fields that are present.
    void Update(const Notice& info);
};

/// A weapon strikes in the area that the player watches.
EVENT(WorldMapWeaponUseOnMapEvent, (WorldMapWeaponTarget)Info);

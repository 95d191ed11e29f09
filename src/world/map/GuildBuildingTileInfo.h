#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/types/DateTime.h"
#include "core/types/EnumNames.h"
#include "world/weapons/WeaponEffectClientInfo.h"

namespace ProtocolDefine {
struct MSG_GS2CL_AREA_OBJECT_SYNC_GUILD_BUILDING_NOTIFY;
}
namespace TableManager {
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager

NAMED_ENUM(GuildBuildingState, Building = 0, Idle, Fixing, Burning, Broken, Protected, Breaking);

/// A building of an alliance on the world map, or a strategic base that waits for one. Hit points and times follow the
/// clock.
struct GuildBuildingTileInfo {
    using Notice = ProtocolDefine::MSG_GS2CL_AREA_OBJECT_SYNC_GUILD_BUILDING_NOTIFY;

    std::uint64_t AreaObjId = 0;
    std::int32_t BuildingId = 0;
    std::int32_t GuildId = 0;  ///< 0 for none
    std::string GuildName;
    std::int32_t Hp = 0;  ///< at the start of the state
    std::int32_t Level = 0;
    bool IsActive = false;
    GuildBuildingState State{};
    std::int64_t StateStartTime = 0;  ///< in Unix seconds
    std::int32_t StateDuration = 0;
    std::int32_t ReinforcingAmount = 0;
    float Speed = 0;  ///< hit points a second; below 0 while it burns
    const TableManager::WorldBuildingSetting* BuildingSetting = nullptr;
    const TableManager::WorldBuildingLevelSetting* BuildingLevelSetting = nullptr;
    // Of the base for which its place is reserved.
    const TableManager::WorldBuildingSetting* SpaceSetting = nullptr;
    const TableManager::WorldBuildingLevelSetting* SpaceLevelSetting = nullptr;
    std::vector<WeaponEffectClientInfo> WeaponEffects;

    GuildBuildingTileInfo() = default;
    /// Throws std::out_of_range for a state that it does not know.
    explicit GuildBuildingTileInfo(const Notice& info);
    /// For a designer's map.
    GuildBuildingTileInfo(std::uint64_t areaObjId, int buildingId, int level, std::string guildName, int hp);

    /// Takes the fields that are present. Throws like the constructor, after it has taken all the others.
    void Update(const Notice& info);
    /// The base for which an EAreaSpaceType is reserved.
    static int GetBuildingIdBySpaceType(int spaceType);

    // Seconds of the state; -1 while it is idle.
    std::int64_t PassedTime() const;
    int RestTime() const;
    int RestHp() const;
    /// From 0 to 1; 0 without a row.
    float RestHpPercentage() const;
    /// On the device's clock; the smallest date unless it is idle or protected.
    Core::DateTime CompleteTime() const;
    bool IsStrategicBase() const;
    bool WillBurnToBreak() const;

private:
    void TakePlainFields(const Notice& info);
    void LookUpSpaceRows();
    void SetBuildingId(int buildingId);

    std::int32_t _spaceType = 0;
    std::int64_t _completeTime = 0;
    mutable std::optional<std::uint64_t> _caculateFrameCount;
    mutable std::int64_t _cachedPassedTime = 0;
};

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "world/weapons/WeaponEffectClientInfo.h"

namespace ProtocolDefine {
struct MSG_GS2CL_AREA_OBJECT_SYNC_CAPITAL_NOTIFY;
}
namespace TableManager {
class PowerTowerSetting;
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager
enum class EGateState : std::int32_t;
enum class EPlayerCapitalState : std::int32_t;

/// A player's home port on the world map.
struct CapitalTileInfo {
    using Notice = ProtocolDefine::MSG_GS2CL_AREA_OBJECT_SYNC_CAPITAL_NOTIFY;

    std::uint64_t AreaObjId = 0;
    std::int32_t Level = 0;
    std::string Name;          ///< of the player
    std::int32_t GuildId = 0;  ///< 0 for none
    std::string GuildName;
    EPlayerCapitalState State{};
    std::int64_t DueTime = 0;          ///< when the state ends, in Unix seconds
    std::int64_t PowerTowerState = 0;  ///< four ids of three digits, the first tower's lowest
    EGateState GateState{};
    std::uint64_t PlayerId = 0;
    std::int32_t PlayerLevel = 0;                                     ///< as it was when the record was made
    std::vector<const TableManager::PowerTowerSetting*> PowerTowers;  ///< null where none stands
    std::vector<WeaponEffectClientInfo> WeaponEffects;
    const TableManager::WorldBuildingSetting* BuildingSetting = nullptr;
    const TableManager::WorldBuildingLevelSetting* BuildingLevelSetting = nullptr;

    CapitalTileInfo() = default;
    explicit CapitalTileInfo(const Notice& info);
    /// For a designer's map.
    CapitalTileInfo(std::uint64_t areaObjId, int level, std::string name, std::string guildName, int state);

    /// Takes the fields that are present.
    void Update(const Notice& info);
    /// In seconds. A shield or a block of scouts works only while this is above 0.
    std::int64_t StateRestTime() const;

private:
    void DecodePowerTowers();
    void LookUpRows();
};

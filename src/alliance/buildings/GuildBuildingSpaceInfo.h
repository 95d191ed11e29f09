#pragma once

#include <cstdint>
#include <string>

#include "protocol/messages/Forward.h"
#include "world/WorldTypes.h"

namespace TableManager {
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager

/// A strategic base: a place of the map that an alliance may hold and build on. Its position identifies it.
class GuildBuildingSpaceInfo {
public:
    /// Whether an EAreaSpaceType is that of a base.
    static bool IsBaseType(int spaceType);

    /// With any other type it has no rows of its own.
    explicit GuildBuildingSpaceInfo(const Wire::StrategicBasePacket& info);

    /// Takes the fields that are present, but never the position. A type that is no base's leaves its rows.
    void Update(const Wire::StrategicBasePacket& info);

    std::uint64_t AreaObjectId() const { return _areaObjectId; }
    int SpaceType() const { return _spaceType; }
    int GuildId() const { return _guildId; }
    /// The short one.
    const std::string& GuildName() const { return _guildName; }
    /// Below 1 when nothing stands on it.
    int BuildingId() const { return _buildingId; }
    const WorldMapPosition& Position() const { return _position; }
    const TableManager::WorldBuildingSetting* SpaceSetting() const { return _spaceSetting; }
    const TableManager::WorldBuildingLevelSetting* SpaceLevelSetting() const { return _spaceLevelSetting; }
    // Null without a building.
    const TableManager::WorldBuildingSetting* BuildingSetting() const { return _buildingSetting; }
    const TableManager::WorldBuildingLevelSetting* BuildingLevelSetting() const { return _buildingLevelSetting; }

private:
    std::uint64_t _areaObjectId = 0;
    int _spaceType = 0;
    int _guildId = 0;
    std::string _guildName;
    int _buildingId = 0;
    WorldMapPosition _position;
    const TableManager::WorldBuildingSetting* _spaceSetting = nullptr;
    const TableManager::WorldBuildingLevelSetting* _spaceLevelSetting = nullptr;
    const TableManager::WorldBuildingSetting* _buildingSetting = nullptr;
    const TableManager::WorldBuildingLevelSetting* _buildingLevelSetting = nullptr;
};

#pragma once

#include <cstdint>
#include <optional>

#include "protocol/messages/Forward.h"
#include "world/WorldTypes.h"
#include "world/map/GuildBuildingTileInfo.h"

/// A building of the player's alliance as the server last reported it. Hit points and times follow the clock.
class GuildBuildingInfo {
public:
    int Id = 0;  ///< among the alliance's buildings
    std::uint64_t AreaObjectId = 0;
    int BuildingId = 0;
    int Level = 0;
    int Hp = 0;  ///< at the start of the state
    WorldMapPosition Position;
    GuildBuildingState State = GuildBuildingState::Building;  ///< never Breaking, which only windows show
    int StateDuration = 0;
    std::int64_t StateStartTime = 0;  ///< in Unix seconds
    bool IsActive = false;            ///< else its abilities count half, and a tower's not at all
    // Null when the tables lack them; a record made from a packet always has the first.
    const TableManager::WorldBuildingSetting* Setting = nullptr;
    const TableManager::WorldBuildingLevelSetting* LevelSetting = nullptr;
    float Speed = 0;  ///< hit points a second; below 0 while it burns

    /// One that does not stand anywhere.
    explicit GuildBuildingInfo(int buildingId);
    /// Throws std::out_of_range for a building or a state that it does not know.
    explicit GuildBuildingInfo(const Wire::GuildBuildingPacket& info);

    /// Takes the fields that are present. Throws like the constructor, and has changed nothing then.
    void Update(const Wire::GuildBuildingPacket& info);
    /// Becomes an idle building of this kind in the same place, without hit points.
    void UpdateToSpace(int buldingId);

    // Seconds of the state; -1 while it is idle. The clock is read once a frame, whatever changes meanwhile.
    std::int64_t PassedTime() const;
    int RestTime() const;
    int RestHp() const;
    /// From 0 to 1.
    float RestHpPercentage() const;
    /// The fire takes all hit points before it ends.
    bool WillBurnToBreak() const;
    bool IsFacility() const;
    bool IsTower() const;

private:
    void LookUpRows();

    mutable std::optional<std::uint64_t> _caculateFrameCount;
    mutable std::int64_t _cachedPassedTime = 0;
};

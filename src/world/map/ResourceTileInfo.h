#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "world/weapons/WeaponEffectClientInfo.h"

namespace ProtocolDefine {
struct BaseGuildData;
struct MinerInfo;
struct MSG_GS2CL_AREA_OBJECT_SYNC_RESOURCE_TILE_NOTIFY;
}  // namespace ProtocolDefine
namespace TableManager {
class ResourceFieldSetting;
class ResourceTileSetting;
class SuperResourceTileSetting;
}  // namespace TableManager

/// A mine on the world map, with the troops that gather there. Amounts and times follow the clock; all copies of a
/// record share its miners.
struct ResourceTileInfo {
    using Notice = ProtocolDefine::MSG_GS2CL_AREA_OBJECT_SYNC_RESOURCE_TILE_NOTIFY;

    std::uint64_t AreaObjId = 0;
    std::int32_t ResourceTileId = 0;
    std::int32_t StartRestAmount = 0;  ///< as the server sent it
    std::string GuildName;
    std::int32_t GuildId = 0;  ///< 0 for none
    bool IsSupper = false;     ///< a large one that an alliance holds
    std::vector<std::shared_ptr<ProtocolDefine::MinerInfo>> Miners;
    float TaxRate = 0;
    std::vector<std::shared_ptr<ProtocolDefine::BaseGuildData>> GuildInfos;
    std::vector<WeaponEffectClientInfo> WeaponEffects;
    // At most one of the two.
    const TableManager::ResourceTileSetting* RssTileSetting = nullptr;
    const TableManager::SuperResourceTileSetting* SupperRssTileSetting = nullptr;

    ResourceTileInfo() = default;
    explicit ResourceTileInfo(const Notice& info);
    /// For a designer's map.
    ResourceTileInfo(std::uint64_t areaObjId, int resourceTileId, int startRestAmount, bool isSupper,
                     const std::string& playerName, std::string guildName);

    /// Takes the fields that are present, and the lists whose counts are.
    void Update(const Notice& info);
    /// Brings the miners' own figures up to the present: once a frame, unless it is forced.
    void UpdatePerFrameData(bool force) const;

    /// The row for its kind, or null.
    const TableManager::ResourceFieldSetting* Setting() const;
    /// The first, or null.
    const ProtocolDefine::MinerInfo* Miner() const;
    int TotalSpeed() const;
    int CurrentRestAmount() const;
    int CurrentGatherAmount() const;
    int MaxGatherAmount() const;
    /// From 0 to 1.
    float CurrentGatherPercentage() const;
    /// Seconds until the last miner is done, as of the last UpdatePerFrameData. The largest int without miners.
    int RestTime() const;
    bool IsRestoring() const;
    /// In seconds.
    int RestRestoringTime() const;

private:
    void LookUpRows();

    std::int64_t _restoreTimeStartTime = 0;  ///< in Unix seconds
    std::int32_t _resorteTimeDuration = 0;
    mutable std::optional<std::uint64_t> _cachedFrameCount;
};

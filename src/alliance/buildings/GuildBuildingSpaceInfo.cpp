/*
 * Merges packets about a strategic base and keeps two pairs of table rows in step: one for the
 * base's own kind, one for the building on it. Both level rows are those of level 1.
 */
#include "alliance/buildings/GuildBuildingSpaceInfo.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/GuildBuildingTileInfo.h"
#include "world/map/SyncFields.h"

using TableManager::WorldBuildingSettings;

namespace {

// A null row gives a null level row, which is how a base without a building loses both.
const TableManager::WorldBuildingLevelSetting* FirstLevelOf(const TableManager::WorldBuildingSetting* row) {
    return row ? TableManager::WorldBuildingLevelSettings::GetByIdAndLevel(row->WorldBuildingID, 1) : nullptr;
}

}  // namespace

bool GuildBuildingSpaceInfo::IsBaseType(int spaceType) {
    HOTFIX_STATIC(GuildBuildingSpaceInfo, IsBaseType, spaceType);
    // Both ends belong to the range, so the enumerators between them must stay base types.
    return spaceType >= int(EAreaSpaceType::eSTRATEGIC_BASE_MEDIUM_GRASS_RESERVED) &&
           spaceType <= int(EAreaSpaceType::eSTRATEGIC_BASE_LARGE_METAL_RESERVED);
}

GuildBuildingSpaceInfo::GuildBuildingSpaceInfo(const Wire::StrategicBasePacket& info)
    : _position(info.kingdomId, info.posiyionX, info.posiyionY) {
    Update(info);
}

void GuildBuildingSpaceInfo::Update(const Wire::StrategicBasePacket& info) {
    HOTFIX(Update, info);
    Sync::Take(info.areaObjectId, _areaObjectId);
    // Another type is still stored; only the row lookup is passed over.
    if (Sync::Take(info.type, _spaceType) && IsBaseType(_spaceType))
        _spaceSetting = WorldBuildingSettings::Get(GuildBuildingTileInfo::GetBuildingIdBySpaceType(_spaceType));
    _spaceLevelSetting = FirstLevelOf(_spaceSetting);
    if (Sync::Take(info.buildingId, _buildingId)) {
        _buildingSetting = _buildingId < 1 ? nullptr : WorldBuildingSettings::Get(_buildingId);
        _buildingLevelSetting = FirstLevelOf(_buildingSetting);
    }
    Sync::Take(info.guildId, _guildId);
    Sync::Take(info.guildshortName, _guildName);
}

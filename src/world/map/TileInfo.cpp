/*
 * Keeps what one position of the map shows: the type of object on it, the object's id and the
 * guild ground there. The objects' records stay in the map's stores and are looked up by AreaObjId
 * on each call. Occupy, Clear and the territory methods change the tile and mark it dirty;
 * NotifyUpdate raises OnInfoUpdated only for a marked tile and takes the mark off. The previous
 * type is kept beside the current one, so that watchers can tell what changed.
 */
#include "world/map/TileInfo.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "world/map/MapInfo.h"
#include "world/map/ObjectKind.h"

int TileInfo::K() const {
    return _mapInfo.CurrentKindomId;
}

// The index counts row by row: on a map of length 100, index 307 is x 7, y 3. A recycled record
// has -1 and no valid position.
int TileInfo::X() const {
    return _indexInTotalSizeArray % _mapInfo.MapLength();
}

int TileInfo::Y() const {
    return _indexInTotalSizeArray / _mapInfo.MapLength();
}

bool TileInfo::CanUse() const {
    HOTFIX(CanUse);
    return _mapInfo.CanUseAt(X(), Y());
}

CapitalTileInfo TileInfo::CapitalTileInfo() const {
    return _mapInfo.GetCapitalInfoByAreaObjId(AreaObjId);
}

ResourceTileInfo TileInfo::ResourceTileInfo() const {
    return _mapInfo.GetResourceTileInfoByAreaObjId(AreaObjId);
}

AlienTileInfo TileInfo::AlienTileInfo() const {
    return _mapInfo.GetAlienInfoByAreaObjId(AreaObjId);
}

GuildBuildingTileInfo TileInfo::GuildBuildingTileInfo() const {
    return _mapInfo.GetGuildBuildingInfoByAreaObjId(AreaObjId);
}

WorldMapBattleInfo TileInfo::BattleInfo() const {
    return _mapInfo.GetBattleInfoByAreaObjId(AreaObjId);
}

bool TileInfo::IsBattling() const {
    HOTFIX(IsBattling);
    const auto battle = _mapInfo.GetAllBattleInfo().find(AreaObjId);
    return battle != _mapInfo.GetAllBattleInfo().end() && !battle->second.CombatUnit.empty();
}

int TileInfo::AreaSize() const {
    HOTFIX(AreaSize);
    // The second argument is the side to assume when the tables lack the object's row.
    const auto sizeOf = [this]<class Record>(const Record& record, int otherwise) {
        return ObjectKind<Record>::Size(record, X(), Y()).value_or(otherwise);
    };
    if (HasCapital()) return sizeOf(CapitalTileInfo(), 2);
    if (HasAlien()) return sizeOf(AlienTileInfo(), 2);
    if (HasGuildBuilding()) return sizeOf(GuildBuildingTileInfo(), 2);
    if (HasResourceTile()) {
        const auto field = ResourceTileInfo();
        return sizeOf(field, field.IsSupper ? 3 : 1);
    }
    if (IsEmpty())
        Debug::LogErrorFormat("empty ,should not happend here !!! x: {0}, y: {1}", X(), Y());
    else
        Debug::LogErrorFormat("occupiedbyOther, should not happend here !!! x: {0}, y: {1}", X(), Y());
    Debug::LogErrorFormat("should not happend here !!! x: {0}, y: {1}", X(), Y());
    return 1;
}

// One tile of the object's square on the guild's ground is enough.
bool TileInfo::IsBelongTo(int guildId) const {
    HOTFIX(IsBelongTo, guildId);
    const int size = AreaSize();
    for (const auto& [x, y, tile] : _mapInfo.GetRangeAccessor(X(), Y(), size, size))
        if (tile && tile->HasGuildTerritoryInfo() && tile->GuildTerritoryInfo->GuildId == guildId) return true;
    return false;
}

void TileInfo::SetInfo(TileType type, std::uint64_t areaObjId, bool updateFromNotify, std::int64_t updateTime) {
    HOTFIX(SetInfo, type, areaObjId, updateFromNotify, updateTime);
    Occupy(type, areaObjId, nullptr, updateFromNotify, updateTime);
}

void TileInfo::SetRelativeTileInfo(TileInfo& anchor, bool updateFromNotify, std::int64_t updateTime) {
    HOTFIX(SetRelativeTileInfo, anchor, updateFromNotify, updateTime);
    Occupy(TileType::OccupiedByOtherTile, anchor.AreaObjId, &anchor, updateFromNotify, updateTime);
}

void TileInfo::Occupy(TileType type, std::uint64_t areaObjId, TileInfo* anchor, bool updateFromNotify,
                      std::int64_t updateTime) {
    // After a quiet clearing the old type is still here, so an alien replaced by a capital shows
    // Alien as the last type and not None.
    _lastTileType = std::exchange(_tileType, type);
    AreaObjId = areaObjId;
    RelativeTileInfo = anchor;
    UpdateFromNotify = updateFromNotify;
    UpdateTime = updateTime;
    _isDirty = true;
    NotifyUpdate();
}

void TileInfo::SetBattleInfo() {
    HOTFIX(SetBattleInfo);
    BattleUpdate = true;
    NotifyBesideType();
}

void TileInfo::SetGuildTerritoryInfo(int guildId, std::uint64_t buildingAreaObjId, bool isActive) {
    HOTFIX(SetGuildTerritoryInfo, guildId, buildingAreaObjId, isActive);
    // Ground set for the first time or changing hands is marked dirty. A further building of the
    // same guild only adds its id and sets the flag, without a mark of its own.
    if (!GuildTerritoryInfo) {
        GuildTerritoryInfo = std::make_unique<::GuildTerritoryInfo>(guildId, buildingAreaObjId, isActive);
        _isDirty = true;
    } else if (GuildTerritoryInfo->GuildId == guildId) {
        GuildTerritoryInfo->IsActive = isActive;
        GuildTerritoryInfo->CoverBuildingAreaObjIds.insert(buildingAreaObjId);
    } else {
        GuildTerritoryInfo->Reset(guildId, buildingAreaObjId, isActive);
        _isDirty = true;
    }
    NotifyUpdate();
}

void TileInfo::ClearGuildTerritoryInfo(std::uint64_t buildingAreaObjId) {
    HOTFIX(ClearGuildTerritoryInfo, buildingAreaObjId);
    if (!HasGuildTerritoryInfo()) return;
    GuildTerritoryInfo->CoverBuildingAreaObjIds.erase(buildingAreaObjId);
    // Another building still covers the tile, so the ground stays with the guild.
    if (HasGuildTerritoryInfo()) return;
    GuildTerritoryInfo->Clear();
    NotifyBesideType();
}

void TileInfo::ForceClearGuildTerritoryInfo() {
    HOTFIX(ForceClearGuildTerritoryInfo);
    if (!HasGuildTerritoryInfo()) return;
    GuildTerritoryInfo->Clear();
    GuildTerritoryInfo->IsActive = true;
    NotifyBesideType();
}

// Normal moves the type to the last type, All wipes both, and NotUpdateTileType leaves both, so
// that the tile keeps its old type until it is filled or cleared again. Without notifyUpdate the
// dirty mark stays, and the next NotifyUpdate tells of the change.
void TileInfo::Clear(bool notifyUpdate, bool updateFromNotify, ClearType clearType) {
    HOTFIX(Clear, notifyUpdate, updateFromNotify, clearType);
    RelativeTileInfo = nullptr;
    if (clearType == ClearType::Normal) _lastTileType = std::exchange(_tileType, TileType::None);
    if (clearType == ClearType::All) _lastTileType = _tileType = TileType::None;
    UpdateFromNotify = updateFromNotify;
    UpdateTime = 0;
    AreaObjId = 0;
    _isDirty = true;
    if (notifyUpdate) NotifyUpdate();
}

void TileInfo::NotifyBesideType() {
    // With both types equal, watchers see that the object's type has not changed, only something
    // beside it.
    _lastTileType = _tileType;
    _isDirty = true;
    NotifyUpdate();
}

void TileInfo::NotifyUpdate() {
    HOTFIX(NotifyUpdate);
    // The mark is taken off before the watchers run, so one that calls back without a new change
    // does not raise the event again.
    if (std::exchange(_isDirty, false)) OnInfoUpdated.Raise(*this);
}

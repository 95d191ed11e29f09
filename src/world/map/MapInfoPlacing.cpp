// How objects come onto their tiles and leave them.

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "world/map/MapInfo.h"
#include "world/map/ObjectKind.h"

namespace {

// A field the notice leaves out becomes an empty optional, so a missing id or coordinate is not
// taken for a sent 0.
template <class T>
std::optional<T> IfPresent(const Protocol::Field<T>& field) {
    return field.Specified() ? std::optional(field.Value()) : std::nullopt;
}

/// The square around a building whose lowest corner lies there.
MapInfo::RangeAccessor TerritoryOf(const MapInfo& map, int x, int y,
                                   const TableManager::WorldBuildingSetting& building) {
    // Half of the extra width lies on each side. With Area 7 and Size 3 the offset is 2, so a
    // building at (10, 10), which covers 10 to 12, gets the ground from 8 to 14.
    const int offset = (building.Area - building.Size) / 2;
    return map.GetRangeAccessor(x - offset, y - offset, building.Area, building.Area);
}

}  // namespace

// Turns a notice, which may carry only some fields, into a full record and hands it to Place; what
// is left out comes from the stored record of the same object. Gives null when the notice leads to
// no position, when an alien has run out, or when Place refuses.
template <class Record>
TileInfo* MapInfo::PlaceByNotice(ById<Record>& records, const typename Record::Notice& notice, bool updateFromNotify,
                                 std::int64_t updateTime) {
    using Kind = ObjectKind<Record>;
    std::optional<int> x = IfPresent(notice.positionX), y = IfPresent(notice.positionY);
    TileInfo* found = nullptr;
    if (!GetTileInfoByAreaObjectIdOrPosition(IfPresent(notice.areaObjId), x, y, found)) {
        Debug::LogWarningFormat("error {0} notify", Kind::Word);
        return nullptr;
    }
    if (!x || !y) {  // so it was found by its id
        x = found->X();
        y = found->Y();
    }
    // Another object may have stood there, of which nothing is taken over.
    const bool isNews = found && found->CurrentTileType() == Kind::Type &&
                        found->AreaObjId == IfPresent(notice.areaObjId).value_or(found->AreaObjId);
    // If the notice has no id, an object of the same kind at that position counts as the same one.
    const auto known = isNews ? records.find(found->AreaObjId) : records.end();
    // A copy, so the stored record stays as it was if the alien turns out to have expired. The
    // merged record must also outlive the stored one, which Place may erase while clearing.
    Record record = known == records.end() ? Record(notice) : known->second;
    if (known != records.end()) record.Update(notice);
    if constexpr (Kind::Type == TileInfo::TileType::Alien) {
        if (record.RestTime() <= 0) {
            Debug::LogWarning("this alien has expired !");
            return nullptr;
        }
    }
    return Place(records, *x, *y, std::move(record), updateFromNotify, updateTime) ? RecordAt(*x, *y) : nullptr;
}

// Puts a complete record on the square whose lowest corner is (x, y): it checks, clears quietly,
// stores, and only then tells the tiles. The record comes by value, because the clearing may erase
// the stored one. True means that the anchor got its tile; a watcher may have cleared the object
// again by then.
template <class Record>
bool MapInfo::Place(ById<Record>& records, int x, int y, Record record, bool updateFromNotify,
                    std::int64_t updateTime) {
    using Kind = ObjectKind<Record>;
    if (!IsInViewPort(x, y)) {
        Debug::LogWarningFormat("{0} position is out of view port, x: {1}, y: {2}", Kind::Word, x, y);
        // The object has moved out of sight, so its former place is cleared. If it is known at
        // this very position, it stays.
        const auto former = _areaIdToTileInfoDic.find(record.AreaObjId);
        if (former != _areaIdToTileInfoDic.end() && (former->second->X() != x || former->second->Y() != y))
            ClearAreaObjId(record.AreaObjId, updateFromNotify, ClearType::Normal);
        return false;
    }
    const std::optional<int> size = Kind::Size(record, x, y);
    if (!size) return false;
    if (*size < 1 || !IsAllPositionLegal(x, y, *size, *size)) {
        Debug::LogWarningFormat("{0} area is not all legal, x: {1}, y: {2}, size: {3}", Kind::Word, x, y, *size);
        return false;
    }

    const auto battle = _areaIdToWorldMapBattleInfoDic.find(record.AreaObjId);
    // Copied before the clearing, because ClearObject erases the battle along with the record. It
    // is put back once the object has its new anchor.
    const auto goingOn = battle == _areaIdToWorldMapBattleInfoDic.end() ? std::nullopt : std::optional(battle->second);
    // What stood here goes without a word at first, so that a tile which is filled again never looks empty.
    const TraceUsingCountSet::Using leftOver(_setTileInfoListCache);
    // NotUpdateTileType keeps the old type on the tiles, so that Occupy can hand it on as the last
    // type. Emptied tiles gather in leftOver; those filled again are taken out below, and the rest
    // are told at the end.
    ClearInfoRange(x, y, *size, {updateFromNotify, false, ClearType::NotUpdateTileType, *leftOver});
    // Null when no record can be had. Nothing is stored then, but the tiles in leftOver must still
    // be told.
    TileInfo* const anchor = GetOrQuerryTileInfo(x, y, true);
    if (anchor) {
        const std::uint64_t id = record.AreaObjId;
        // The object may still stand elsewhere. This must come before the stores are written:
        // ClearObject erases by id and would take the new entries with it.
        ClearByAreaObjIdIfPositionNotMatch(id, x, y, {false, false, ClearType::NotUpdateTileType, *leftOver});
        _areaIdToTileInfoDic[id] = anchor;
        records.insert_or_assign(id, std::move(record));
        if (goingOn) _areaIdToWorldMapBattleInfoDic[id] = *goingOn;
        leftOver->erase(anchor);
        anchor->SetInfo(Kind::Type, id, updateFromNotify, updateTime);
        // Any watcher may clear the object again.
        for (int place = 1; place < *size * *size && !anchor->IsEmpty(); ++place) {
            // Place 0 is the anchor and the others follow row by row: with size 3, place 5 lies at
            // x + 2, y + 1.
            const int column = x + place % *size, row = y + place / *size;
            TileInfo* const covered = IsInViewPort(column, row) ? GetOrQuerryTileInfo(column, row, true) : nullptr;
            // The anchor is asked again because getting a record can set off recycling, which
            // tells watchers, and one of them may clear this object.
            if (!covered || anchor->IsEmpty()) continue;
            leftOver->erase(covered);
            covered->SetRelativeTileInfo(*anchor, updateFromNotify, updateTime);
        }
        if constexpr (Kind::Type == TileInfo::TileType::GuildBuilding) MarkTerritory(*anchor);
    }
    // These were emptied and not filled again. Clearing with Normal now makes the old type the
    // last type and tells the watchers.
    for (TileInfo* const tile : *leftOver)
        if (!tile->IsEmpty()) tile->Clear(true, updateFromNotify, ClearType::Normal);
    return anchor != nullptr;
}

// Marks the ground around a building as its guild's, asking for records where there are none yet.
// Place has already read the building's size, so its setting is present.
void MapInfo::MarkTerritory(const TileInfo& anchor) {
    if (anchor.IsEmpty()) return;
    const GuildBuildingTileInfo building = anchor.GuildBuildingTileInfo();
    if (building.GuildId == 0) return;  // a free base, which may lie on somebody's ground
    const auto isActive = [this](std::uint64_t id) {
        const auto other = _areaIdToGuildBuildingInfoDic.find(id);
        return other != _areaIdToGuildBuildingInfoDic.end() && other->second.IsActive;
    };
    for (const auto& [x, y, known] : TerritoryOf(*this, anchor.X(), anchor.Y(), *building.BuildingSetting)) {
        TileInfo* const tile = IsInViewPort(x, y) ? GetOrQuerryTileInfo(x, y, true) : nullptr;
        if (!tile || anchor.IsEmpty()) continue;
        // On ground the guild already holds, SetGuildTerritoryInfo overwrites the flag, so an
        // inactive building must not switch off what an active one covers too.
        const bool otherActive = tile->GuildTerritoryInfo &&
                                 std::ranges::any_of(tile->GuildTerritoryInfo->CoverBuildingAreaObjIds, isActive);
        tile->SetGuildTerritoryInfo(building.GuildId, building.AreaObjId, otherActive || building.IsActive);
    }
}

// Merges the notice with what is known of the object, whereas the overload with x and y takes a
// whole record and replaces the stored one.
TileInfo* MapInfo::SetCapitalInfoToMapData(const CapitalTileInfo::Notice& notice, bool updateFromNotify,
                                           std::int64_t updateTime) {
    HOTFIX(SetCapitalInfoToMapData, notice, updateFromNotify, updateTime);
    return PlaceByNotice(_areaIdToCapitalInfoDic, notice, updateFromNotify, updateTime);
}

TileInfo* MapInfo::SetResourceTileInfoToMapData(const ResourceTileInfo::Notice& notice, bool updateFromNotify,
                                                std::int64_t updateTime) {
    HOTFIX(SetResourceTileInfoToMapData, notice, updateFromNotify, updateTime);
    return PlaceByNotice(_areaIdToResourceTileInfoDic, notice, updateFromNotify, updateTime);
}

TileInfo* MapInfo::SetAlienInfoToMap(const AlienTileInfo::Notice& notice, bool updateFromNotify,
                                     std::int64_t updateTime) {
    HOTFIX(SetAlienInfoToMap, notice, updateFromNotify, updateTime);
    return PlaceByNotice(_areaIdToAlienInfoDic, notice, updateFromNotify, updateTime);
}

TileInfo* MapInfo::SetGuildBuildingInfoToMap(const GuildBuildingTileInfo::Notice& notice, bool updateFromNotify,
                                             std::int64_t updateTime) {
    HOTFIX(SetGuildBuildingInfoToMap, notice, updateFromNotify, updateTime);
    return PlaceByNotice(_areaIdToGuildBuildingInfoDic, notice, updateFromNotify, updateTime);
}

bool MapInfo::SetCapitalInfoToMapData(int x, int y, const CapitalTileInfo& info, bool updateFromNotify,
                                      std::int64_t updateTime) {
    HOTFIX(SetCapitalInfoToMapData, x, y, info, updateFromNotify, updateTime);
    return Place(_areaIdToCapitalInfoDic, x, y, info, updateFromNotify, updateTime);
}

bool MapInfo::SetResourceTileInfoToMapData(int x, int y, const ResourceTileInfo& info, bool updateFromNotify,
                                           std::int64_t updateTime) {
    HOTFIX(SetResourceTileInfoToMapData, x, y, info, updateFromNotify, updateTime);
    return Place(_areaIdToResourceTileInfoDic, x, y, info, updateFromNotify, updateTime);
}

bool MapInfo::SetAlienInfoToMap(int x, int y, const AlienTileInfo& info, bool updateFromNotify,
                                std::int64_t updateTime) {
    HOTFIX(SetAlienInfoToMap, x, y, info, updateFromNotify, updateTime);
    return Place(_areaIdToAlienInfoDic, x, y, info, updateFromNotify, updateTime);
}

bool MapInfo::SetGuildBuildingInfoToMap(int x, int y, const GuildBuildingTileInfo& info, bool updateFromNotify,
                                        std::int64_t updateTime) {
    HOTFIX(SetGuildBuildingInfoToMap, x, y, info, updateFromNotify, updateTime);
    return Place(_areaIdToGuildBuildingInfoDic, x, y, info, updateFromNotify, updateTime);
}

void MapInfo::SetBattleInfoToMap(int x, int y, const WorldMapBattleInfo& info) {
    HOTFIX(SetBattleInfoToMap, x, y, info);
    if (!IsInViewPort(x, y)) return Debug::LogFormat("if(!IsInViewPort(x, y)) x : {0} y : {1}", x, y);
    TileInfo* tile = RecordAt(x, y);
    if (!tile || tile->IsEmpty()) return Debug::LogFormat("if(tileInfo == null) x : {0} y : {1}", x, y);
    // The battle belongs to the whole object, so the anchor is the tile that gets told, even when
    // (x, y) is a covered one.
    if (tile->RelativeTileInfo) tile = tile->RelativeTileInfo;
    _areaIdToWorldMapBattleInfoDic[tile->AreaObjId] = info;
    tile->SetBattleInfo();
}

// Tells the tile only if there was a battle to remove, so a second call changes nothing.
void MapInfo::EndBattle(TileInfo& tile) {
    HOTFIX(EndBattle, tile);
    if (_areaIdToWorldMapBattleInfoDic.erase(tile.AreaObjId) > 0) tile.SetBattleInfo();
}

// Clearing.

TileInfo* MapInfo::ClearAreaObjId(std::uint64_t areaObjId, bool updateFromNotify, ClearType clearType) {
    HOTFIX(ClearAreaObjId, areaObjId, updateFromNotify, clearType);
    TileInfo* const anchor = GetTileInfoByAreaObjId(areaObjId);
    if (!anchor) {
        Debug::LogFormat("ClearAreaObjId, can't find areaObjId: {0}", areaObjId);
        return nullptr;
    }
    const TraceUsingCountSet::Using touched(_clearTileInfoListCache);
    ClearAreaObjId(areaObjId, {updateFromNotify, true, clearType, *touched}, false);
    return anchor;
}

void MapInfo::ClearAreaObjId(std::uint64_t areaObjId, const Clearing& clearing, bool includeTerritoryTile) {
    const TileInfo* const anchor = GetTileInfoByAreaObjId(areaObjId);
    if (!anchor) return Debug::LogWarningFormat("ClearAreaObjId, can't find areaObjId: {0}", areaObjId);
    ClearInfoRecursively(anchor->X(), anchor->Y(), clearing, includeTerritoryTile);
    Debug::LogFormat("ClearAreaObjId, areaObjId: {0}", areaObjId);
}

// Clears the whole object a position belongs to, whichever of its tiles is asked. A covered tile
// leads to its anchor, which has an object's own type, so the recursion goes one step deep.
void MapInfo::ClearInfoRecursively(int x, int y, const Clearing& clearing, bool includeTerritoryTile) {
    const TileInfo* const tile = GetTileInfoAt(x, y, false);
    if (!tile) return;
    switch (tile->CurrentTileType()) {
        using enum TileInfo::TileType;
        case None:
            return;
        case OccupiedByOtherTile:
            // Null after a quiet clearing, which keeps the type but drops the anchor.
            if (const TileInfo* const anchor = tile->RelativeTileInfo)
                ClearInfoRecursively(anchor->X(), anchor->Y(), clearing, false);
            return;
        case Capital:
            return ClearObject(_areaIdToCapitalInfoDic, *tile, clearing, includeTerritoryTile);
        case ResourceTile:
            return ClearObject(_areaIdToResourceTileInfoDic, *tile, clearing, includeTerritoryTile);
        case Alien:
            return ClearObject(_areaIdToAlienInfoDic, *tile, clearing, includeTerritoryTile);
        case GuildBuilding:
            return ClearObject(_areaIdToGuildBuildingInfoDic, *tile, clearing, includeTerritoryTile);
    }
}

// Removes an object everywhere: its ground, its tiles, and then its record, its battle and its
// anchor entry, which share the id as their key and have to go together.
template <class Record>
void MapInfo::ClearObject(ById<Record>& records, const TileInfo& anchor, const Clearing& clearing,
                          [[maybe_unused]] bool includeTerritoryTile) {
    // Copied, because Clear sets the anchor's AreaObjId to 0 before the stores are emptied by it.
    const std::uint64_t id = anchor.AreaObjId;
    const int left = anchor.X(), bottom = anchor.Y();
    const auto record = records.find(id);
    if (record == records.end()) return;  // a placement has cleared it and not yet told its tiles
    const std::optional<int> size = ObjectKind<Record>::Size(record->second, left, bottom);
    if (!size) return;
    if constexpr (ObjectKind<Record>::Type == TileInfo::TileType::GuildBuilding) {
        for (const auto& [x, y, tile] : TerritoryOf(*this, left, bottom, *record->second.BuildingSetting)) {
            if (!tile) continue;
            tile->ClearGuildTerritoryInfo(id);
            // Recycling asks for these tiles too, since ground that has just become free may give
            // back its records.
            if (includeTerritoryTile) clearing.touched.insert(tile);
        }
    }
    DoClearRange(left, bottom, *size, clearing);
    // Erased by id and not through the iterator, as a watcher told by DoClearRange may have
    // changed the store meanwhile.
    records.erase(id);
    _areaIdToWorldMapBattleInfoDic.erase(id);
    _areaIdToTileInfoDic.erase(id);
}

void MapInfo::DoClearRange(int x, int y, int size, const Clearing& clearing) {
    for (const AccessPosition& position : GetRangeAccessor(x, y, size, size)) {
        TileInfo* const tile = position.tileInfo;
        if (!tile || tile->IsEmpty()) continue;
        tile->Clear(clearing.notifyUpdate, clearing.updateFromNotify, clearing.clearType);
        clearing.touched.insert(tile);
    }
}

// An object that reaches into the square goes whole, including its tiles outside. If a 2 by 2
// object comes to (5, 5) while a 3 by 3 one stands at (3, 4), nine tiles are emptied; (5, 5) and
// (5, 6) are filled again, and seven remain for Place to tell.
void MapInfo::ClearInfoRange(int x, int y, int size, const Clearing& clearing) {
    for (const AccessPosition& position : GetRangeAccessor(x, y, size, size))
        if (position.tileInfo) ClearInfoRecursively(position.x, position.y, clearing, false);
}

void MapInfo::ClearByAreaObjIdIfPositionNotMatch(std::uint64_t areaObjId, int x, int y, const Clearing& clearing) {
    const TileInfo* const anchor = GetTileInfoByAreaObjId(areaObjId);
    if (anchor && (anchor->X() != x || anchor->Y() != y))
        ClearInfoRecursively(anchor->X(), anchor->Y(), clearing, false);
}

/*
 * Answers what the client knows about its part of the map. A position leads through _tileIndexes
 * to a pooled record in _tileInfos; an object's id leads through one dictionary to its anchor
 * record and through another to its data. SetViewPort must come before any check against the view
 * port can succeed, and ReadMapData before CanUseAt can.
 */
#include "world/map/MapInfo.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "render/grid/MapData.h"

namespace {

// Returns a copy, so later updates do not reach the caller. The word only names the kind of object
// in the log.
template <class Record>
Record CopyOfObject(const MapInfo::ById<Record>& records, std::uint64_t areaObjId, const char* word) {
    if (const auto found = records.find(areaObjId); found != records.end()) return found->second;
    Debug::LogErrorFormat("can't find {0}, areaObjectId: {1}", word, areaObjId);
    return {};
}

/// The start and the length of one side of a range.
std::pair<int, int> CutToMap(int start, int length, int mapLength) {
    // On a map of 100, a start of 150 gives the last tile, {99, 1}.
    if (start >= mapLength) return {mapLength - 1, 1};
    const int first = std::max(start, 0);
    // The part below 0 is cut from the length too: on a map of 100, start -3 with length 10 gives
    // {0, 7}, and start 95 gives {95, 5}. The end is never clamped below first, so a range wholly
    // below 0 gets length 0, which RangeAccessor treats as empty.
    return {first, int(std::clamp<std::int64_t>(std::int64_t(start) + length, first, mapLength)) - first};
}

}  // namespace

MapInfo::MapInfo(int mapLength, int viewPortSize)
    : _mapLength(mapLength), _viewPortSize(viewPortSize), _tileIndexes(mapLength) {}

void MapInfo::SetViewPort(int x, int y) {
    HOTFIX(SetViewPort, x, y);
    // The edges are worked out in 64 bits and may equal _mapLength, because right and top are
    // exclusive. With a map of 100 and a reach of 20, a centre of 95 gives 75 to 100.
    const auto onMap = [this](std::int64_t edge) { return int(std::clamp<std::int64_t>(edge, 0, _mapLength)); };
    const std::int64_t reach = _viewPortSize;
    _viewPortX = x;
    _viewPortY = y;
    _vpXLeft = onMap(x - reach);
    _vpXRight = onMap(x + reach);
    _vpYLeft = onMap(y - reach);
    _vpYRight = onMap(y + reach);
}

bool MapInfo::IsInViewPort(int x, int y) const {
    HOTFIX(IsInViewPort, x, y);
    return x >= _vpXLeft && x < _vpXRight && y >= _vpYLeft && y < _vpYRight;
}

bool MapInfo::IsAllPositionLegal(int x, int y, int width, int height) const {
    HOTFIX(IsAllPositionLegal, x, y, width, height);
    // Compares with the room that is left instead of adding, so a huge width cannot overflow; x
    // and y are known to be at least 0 by then. On a map of 100, x = 98 leaves room for a width of
    // 2 but not 3.
    return x >= 0 && y >= 0 && width <= _mapLength - x && height <= _mapLength - y;
}

void MapInfo::ReadMapData(std::shared_ptr<const GridMap::MapData> mapData) {
    HOTFIX(ReadMapData, mapData);
    _mapData = std::move(mapData);
}

bool MapInfo::CanUseAt(int x, int y) const {
    HOTFIX(CanUseAt, x, y);
    if (!IsAllPositionLegal(x, y, 1, 1)) {
        Debug::LogErrorFormat("illegal pos: x: {0}, y: {1}", x, y);
        return false;
    }
    if (!_mapData) {
        Debug::LogError("map data is null !!!!!");
        return false;
    }
    // Cells lie row by row: on a map of 100, position (3, 2) is cell 203. Only a value of 0 is
    // usable, and a cell beyond the end of the grid is not.
    const auto cell = std::size_t(x + y * _mapLength);
    return cell < _mapData->grid.size() && _mapData->grid[cell] == 0;
}

TileInfo* MapInfo::GetTileInfoAt(int x, int y, bool checkViewPort) const {
    HOTFIX(GetTileInfoAt, x, y, checkViewPort);
    // A permitted position without a record also gives null, but without a log entry.
    if (checkViewPort ? IsInViewPort(x, y) : IsAllPositionLegal(x, y, 1, 1)) return RecordAt(x, y);
    if (checkViewPort)
        Debug::LogErrorFormat("not in view port x: {0} y:{1}", x, y);
    else
        Debug::LogErrorFormat("illegal pos: x: {0}, y: {1}", x, y);
    return nullptr;
}

TileInfo* MapInfo::GetOrQuerryTileInfo(int x, int y, bool checkViewPort) {
    HOTFIX(GetOrQuerryTileInfo, x, y, checkViewPort);
    // Null can mean an empty position or a refused one, so QuerryTileInfo is called for both and
    // gets the flag as well.
    TileInfo* const tile = GetTileInfoAt(x, y, checkViewPort);
    return tile ? tile : QuerryTileInfo(x, y, checkViewPort);
}

MapInfo::RangeAccessor MapInfo::GetRangeAccessor(int x, int y, int width, int height) const {
    HOTFIX(GetRangeAccessor, x, y, width, height);
    const auto [left, columns] = CutToMap(x, width, _mapLength);
    const auto [bottom, rows] = CutToMap(y, height, _mapLength);
    return {*this, left, bottom, columns, rows};
}

TileInfo* MapInfo::GetTileInfoByAreaObjId(std::uint64_t areaObjId) const {
    HOTFIX(GetTileInfoByAreaObjId, areaObjId);
    const auto found = _areaIdToTileInfoDic.find(areaObjId);
    return found == _areaIdToTileInfoDic.end() ? nullptr : found->second;
}

CapitalTileInfo MapInfo::GetCapitalInfoByAreaObjId(std::uint64_t areaObjId) const {
    HOTFIX(GetCapitalInfoByAreaObjId, areaObjId);
    return CopyOfObject(_areaIdToCapitalInfoDic, areaObjId, "capital");
}

ResourceTileInfo MapInfo::GetResourceTileInfoByAreaObjId(std::uint64_t areaObjId) const {
    HOTFIX(GetResourceTileInfoByAreaObjId, areaObjId);
    return CopyOfObject(_areaIdToResourceTileInfoDic, areaObjId, "rss");
}

AlienTileInfo MapInfo::GetAlienInfoByAreaObjId(std::uint64_t areaObjId) const {
    HOTFIX(GetAlienInfoByAreaObjId, areaObjId);
    return CopyOfObject(_areaIdToAlienInfoDic, areaObjId, "alien");
}

GuildBuildingTileInfo MapInfo::GetGuildBuildingInfoByAreaObjId(std::uint64_t areaObjId) const {
    HOTFIX(GetGuildBuildingInfoByAreaObjId, areaObjId);
    return CopyOfObject(_areaIdToGuildBuildingInfoDic, areaObjId, "guild building");
}

WorldMapBattleInfo MapInfo::GetBattleInfoByAreaObjId(std::uint64_t areaObjId) const {
    HOTFIX(GetBattleInfoByAreaObjId, areaObjId);
    const auto found = _areaIdToWorldMapBattleInfoDic.find(areaObjId);
    return found == _areaIdToWorldMapBattleInfoDic.end() ? WorldMapBattleInfo() : found->second;
}

bool MapInfo::GetTileInfoByAreaObjectIdOrPosition(std::optional<std::uint64_t> id, std::optional<int> x,
                                                  std::optional<int> y, TileInfo*& tileInfo) const {
    HOTFIX(GetTileInfoByAreaObjectIdOrPosition, id, x, y, tileInfo);
    // The id takes precedence: an anchor found by it is returned without a look at the view port.
    // The position counts only when the id is absent or unknown.
    tileInfo = id ? GetTileInfoByAreaObjId(*id) : nullptr;
    if (tileInfo) return true;
    if (!x || !y) {
        Debug::LogError("error notify");
        return false;
    }
    if (!IsInViewPort(*x, *y)) {
        Debug::LogWarningFormat("position is out of view port, x: {0}, y: {1}", *x, *y);
        return false;
    }
    tileInfo = RecordAt(*x, *y);
    return true;
}

void MapInfo::Clear() {
    HOTFIX(Clear);
    _mapData.reset();
    // Positions are forgotten first, so during the loop below a watcher no longer finds records by
    // position. With the queue emptied and _firstUntouched at 0, the whole pool counts as free
    // again.
    _tileIndexes.Clear();
    _unusedTileInfos.clear();
    _firstUntouched = 0;
    // Goes by index and reads the size each time, because tile.Clear can call watchers; the loop
    // stays valid even if the vector grows meanwhile. The records are reset, not destroyed, so
    // pointers to them stay good.
    for (std::size_t i = 0; i < _tileInfos.size(); ++i) {
        TileInfo& tile = *_tileInfos[i];
        tile.Clear(true, false, ClearType::All);
        tile.SetIndexInTotalSizeArray(-1);
        tile.ForceClearGuildTerritoryInfo();
    }
    // Emptied after the loop, so a watcher told of a cleared record can still look up objects by
    // id.
    _areaIdToTileInfoDic.clear();
    _areaIdToCapitalInfoDic.clear();
    _areaIdToResourceTileInfoDic.clear();
    _areaIdToAlienInfoDic.clear();
    _areaIdToGuildBuildingInfoDic.clear();
    _areaIdToWorldMapBattleInfoDic.clear();
}

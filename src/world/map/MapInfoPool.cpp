// How positions get their records, and how records come back when the pool is used up.

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "world/map/MapInfo.h"

namespace {

// Limits the rounds of each way of recycling, so that a pool whose tiles are all in use ends in an
// error and not in an endless loop.
constexpr int RecycleTries = 5;

/// A record that somebody watches stays: an open menu would speak of another tile.
bool IsSpare(const TileInfo& tile) {
    // All three must hold, because DoRecycleTileInfo does not clean the record: whatever it still
    // carried would turn up at its next position.
    return tile.IsEmpty() && !tile.HasGuildTerritoryInfo() && tile.OnInfoUpdated.Empty();
}

}  // namespace

// Gives a record to a position that has none. If the pool is used up, objects out of view are
// given up first, and the worst way follows only if that frees nothing. Null means that both
// failed or that the position is not allowed.
TileInfo* MapInfo::QuerryTileInfo(int x, int y, bool checkViewPort) {
    HOTFIX(QuerryTileInfo, x, y, checkViewPort);
    if (checkViewPort && !IsInViewPort(x, y)) {
        Debug::LogErrorFormat("not in view port x: {0} y: {1}", x, y);
        return nullptr;
    }
    if (!IsAllPositionLegal(x, y, 1, 1)) return nullptr;
    for (int tryCount = 0; tryCount < RecycleTries && FreeTileCount() == 0; ++tryCount) RecycleTileInfo(tryCount);
    for (int tryCount = 0; tryCount < RecycleTries && FreeTileCount() == 0; ++tryCount)
        RecycleTileInfoWorstWay(tryCount);
    if (FreeTileCount() == 0) {
        Debug::LogError("there is no tile can be used !!!");
        return nullptr;
    }

    TileInfo* tile = nullptr;
    if (_firstUntouched < ReservedTileCount) {
        // Records are made one by one when first needed, up to ReservedTileCount. After that only
        // returned ones are handed out, the longest returned first.
        if (_firstUntouched == std::ssize(_tileInfos))
            _tileInfos.push_back(std::make_unique<TileInfo>(_firstUntouched, *this));
        tile = _tileInfos[std::size_t(_firstUntouched++)].get();
    } else {
        tile = _unusedTileInfos.front();
        _unusedTileInfos.pop_front();
    }
    tile->SetIndexInTotalSizeArray(x + y * _mapLength);
    // The tile and the index table must agree, and DoRecycleTileInfo undoes both. The table keeps
    // 16 bits, so an index in the pool may not pass 32767.
    _tileIndexes.Put(x, y, tile->IndexInList());
    return tile;
}

template <class Record>
std::size_t MapInfo::ClearSome(const ById<Record>& records, std::size_t most,
                               const std::function<bool(const TileInfo& anchor)>& isDue,
                               std::vector<TileInfo*>& touched) {
    // The ids are gathered first, because clearing erases from the very store that is being
    // walked.
    std::vector<std::uint64_t> due;
    for (const auto& [id, record] : records) {
        if (due.size() >= most) break;
        if (const TileInfo* const anchor = GetTileInfoByAreaObjId(id); anchor && isDue(*anchor)) due.push_back(id);
    }
    const std::size_t before = touched.size();
    for (const std::uint64_t id : due) {
        const TraceUsingCountSet::Using tiles(_clearTileInfoListCache);
        // ClearType::All wipes the last type too, so nothing of it reaches the record's next
        // position. Territory tiles are included, as they may now be spare.
        ClearAreaObjId(id, {false, true, ClearType::All, *tiles}, true);
        touched.insert(touched.end(), tiles->begin(), tiles->end());
    }
    return touched.size() - before;
}

void MapInfo::RecycleTileInfo(int tryCount) {
    HOTFIX(RecycleTileInfo, tryCount);
    Debug::LogFormat("start RecycleTileInfo !!!! tryCount: {0}", tryCount);
    std::vector<TileInfo*> touched;
    const auto clear = [&](const auto& records, int most, const char* word) {
        // The anchor alone decides, even if other tiles of the object reach into view.
        const auto isOutside = [this](const TileInfo& anchor) { return !IsInViewPort(anchor.X(), anchor.Y()); };
        Debug::LogFormat("{0} clear impacted tile count: {1}", word,
                         ClearSome(records, std::size_t(most), isOutside, touched));
    };
    clear(_areaIdToGuildBuildingInfoDic, BuildingRecycleCount, "building");
    clear(_areaIdToAlienInfoDic, AlienRecycleCount, "alien");
    clear(_areaIdToResourceTileInfoDic, ResouceTileRecycleCount, "resource");
    clear(_areaIdToCapitalInfoDic, CapitalRecycleCount, "capital");
    Debug::LogFormat("Total impacted tile count: {0}", touched.size());

    int count = 0;
    for (TileInfo* const tile : touched) {
        // Some touched tiles may still be watched or lie on another building's ground.
        if (!IsSpare(*tile)) continue;
        DoRecycleTileInfo(*tile);
        ++count;
    }
    Debug::LogFormat("end RecycleTileInfo !!!!, RecycleTileInfo count: {0}", count);
}

void MapInfo::RecycleTileInfoWorstWay(int tryCount) {
    HOTFIX(RecycleTileInfoWorstWay, tryCount);
    Debug::LogFormat("start RecycleTileInfoWorstWay !!!! tryCount: {0}", tryCount);
    const auto isInView = [this](const TileInfo& tile) { return IsInViewPort(tile.X(), tile.Y()); };
    int count = 0;
    // Walks the pool itself, so it also finds empty records that no object leads to, those in view
    // included.
    for (std::size_t i = 0; i < _tileInfos.size() && count < WorstRecycleCount; ++i) {
        TileInfo& tile = *_tileInfos[i];
        if (tile.IndexInTotalSizeArray() < 0) continue;
        if (!tile.IsEmpty() && !isInView(tile)) {
            // A covered tile has no anchor while the placement that asked for a record has yet to tell it.
            const TileInfo* const anchor = tile.IsOccupiedByOtherTile() ? tile.RelativeTileInfo : &tile;
            if (anchor && !isInView(*anchor)) ClearAreaObjId(tile.AreaObjId, false, ClearType::All);
        }
        if (!IsSpare(tile)) continue;
        DoRecycleTileInfo(tile);
        ++count;
    }
    Debug::LogFormat("end RecycleTileInfoWorstWay !!!!, RecycleTileInfo count: {0}", count);
}

void MapInfo::DoRecycleTileInfo(TileInfo& tile) {
    HOTFIX(DoRecycleTileInfo, tile);
    // Two cleared buildings may have shared a tile, which is then listed twice, but it must not
    // enter the queue twice.
    if (tile.IndexInTotalSizeArray() < 0) return;
    _unusedTileInfos.push_back(&tile);
    // X and Y are worked out from the index, so this has to come before the index is set to -1.
    _tileIndexes.Remove(tile.X(), tile.Y());
    tile.SetIndexInTotalSizeArray(-1);
}

void MapInfo::ScanAndRecycleTimoutAliansInView() {
    HOTFIX(ScanAndRecycleTimoutAliansInView);
    const auto hasRunOut = [this](const TileInfo& anchor) {
        return anchor.HasAlien() && anchor.AlienTileInfo().TimeToEnd() < 0 && IsInViewPort(anchor.X(), anchor.Y());
    };
    // Serves only the count in the log; the records stay with their positions until a recycling
    // takes them.
    std::vector<TileInfo*> touched;
    Debug::LogFormat("alien time-out clear impacted tile count: {0}",
                     ClearSome(_areaIdToAlienInfoDic, SIZE_MAX, hasRunOut, touched));
}

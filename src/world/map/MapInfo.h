#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <iterator>
#include <memory>
#include <optional>
#include <vector>

#include "core/types/OrderedMap.h"
#include "world/map/TileIndexes.h"
#include "world/map/TileInfo.h"

namespace GridMap {
class MapData;
}

/// The part of one kingdom's map that the client knows: the objects around its view port, and a record for each tile
/// that they touch.
///
/// Records come from a pool that grows up to ReservedTileCount and stay at their addresses. Once it is used up, objects
/// that have left the view port make room. The records tell their watchers inside each change, and a watcher may clear
/// objects from there.
///
/// What is asked for and not there is logged and answered with null or an empty record.
class MapInfo {
public:
    static constexpr int ReservedTileCount = 10000;
    // How many objects one pass of recycling clears, and how many records the last resort frees.
    static constexpr int BuildingRecycleCount = 30, CapitalRecycleCount = 100, AlienRecycleCount = 100;
    static constexpr int ResouceTileRecycleCount = 100, WorstRecycleCount = 500;

    using ClearType = TileInfo::ClearType;
    /// The records that an operation has touched.
    using TileSet = Core::OrderedSet<TileInfo*>;
    template <class Record>
    using ById = Core::OrderedMap<std::uint64_t, Record>;

    struct AccessPosition {
        int x = 0, y = 0;
        TileInfo* tileInfo = nullptr;  ///< null where no record holds the position
    };

    /// Walks a rectangle row by row, inside the view port or not: `for (const auto& [x, y, tile] : range)`.
    class RangeAccessor {
    public:
        AccessPosition operator*() const { return {_curX, _curY, _mapInfo->RecordAt(_curX, _curY)}; }
        RangeAccessor& operator++() {
            if (++_curX == _startX + _width) _curX = _startX, ++_curY;
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return _width == 0 || _curY == _startY + _height; }

        RangeAccessor begin() const { return *this; }
        std::default_sentinel_t end() const { return {}; }

    private:
        friend class MapInfo;
        RangeAccessor(const MapInfo& mapInfo, int x, int y, int width, int height)
            : _mapInfo(&mapInfo), _startX(x), _startY(y), _width(width), _height(height), _curX(x), _curY(y) {}

        const MapInfo* _mapInfo;
        int _startX, _startY, _width, _height, _curX, _curY;
    };

    /// The view port reaches viewPortSize tiles to each side of its centre.
    MapInfo(int mapLength, int viewPortSize);
    MapInfo(const MapInfo&) = delete;

    /// -1 once the player has left its map.
    int CurrentKindomId = 0;
    int MapLength() const { return _mapLength; }

    // The view port, in which objects may be placed. It is empty at first; right and top lie just outside.
    void SetViewPort(int x, int y);
    int ViewPortSize() const { return _viewPortSize; }
    int ViewPortX() const { return _viewPortX; }
    int ViewPortY() const { return _viewPortY; }
    int ViewPortLeft() const { return _vpXLeft; }
    int ViewPortRight() const { return _vpXRight; }
    int ViewPortBottom() const { return _vpYLeft; }
    int ViewPortTop() const { return _vpYRight; }
    bool IsInViewPort(int x, int y) const;
    bool IsAllPositionLegal(int x, int y, int width, int height) const;

    // The static map.
    void ReadMapData(std::shared_ptr<const GridMap::MapData> mapData);
    bool HasMapData() const { return _mapData != nullptr; }
    bool CanUseAt(int x, int y) const;

    // Records by position.
    TileInfo* GetTileInfoAt(int x, int y, bool checkViewPort = true) const;
    /// Takes one from the pool if the position has none.
    TileInfo* GetOrQuerryTileInfo(int x, int y, bool checkViewPort);
    /// Cut to the map. One that starts beyond the far edge gives the last column or row.
    RangeAccessor GetRangeAccessor(int x, int y, int width, int height) const;

    // Objects by id.
    /// The anchor; null without a word when there is none.
    TileInfo* GetTileInfoByAreaObjId(std::uint64_t areaObjId) const;
    CapitalTileInfo GetCapitalInfoByAreaObjId(std::uint64_t areaObjId) const;
    ResourceTileInfo GetResourceTileInfoByAreaObjId(std::uint64_t areaObjId) const;
    AlienTileInfo GetAlienInfoByAreaObjId(std::uint64_t areaObjId) const;
    GuildBuildingTileInfo GetGuildBuildingInfoByAreaObjId(std::uint64_t areaObjId) const;
    /// By the object that is fought at; empty without a word when there is none.
    WorldMapBattleInfo GetBattleInfoByAreaObjId(std::uint64_t areaObjId) const;
    const ById<WorldMapBattleInfo>& GetAllBattleInfo() const { return _areaIdToWorldMapBattleInfoDic; }
    /// The anchor of the id, or else whatever holds the position, which may be null. False when neither leads anywhere.
    bool GetTileInfoByAreaObjectIdOrPosition(std::optional<std::uint64_t> id, std::optional<int> x,
                                             std::optional<int> y, TileInfo*& tileInfo) const;

    // Placing. An object removes whatever it overlaps, and leaves its former place. Its lowest corner must lie in the
    // view port. By a notice: the anchor, or null when it is refused.
    TileInfo* SetCapitalInfoToMapData(const CapitalTileInfo::Notice& notice, bool updateFromNotify,
                                      std::int64_t updateTime);
    TileInfo* SetResourceTileInfoToMapData(const ResourceTileInfo::Notice& notice, bool updateFromNotify,
                                           std::int64_t updateTime);
    TileInfo* SetAlienInfoToMap(const AlienTileInfo::Notice& notice, bool updateFromNotify, std::int64_t updateTime);
    /// Throws std::out_of_range for an unknown state, before anything has changed.
    TileInfo* SetGuildBuildingInfoToMap(const GuildBuildingTileInfo::Notice& notice, bool updateFromNotify,
                                        std::int64_t updateTime);
    bool SetCapitalInfoToMapData(int x, int y, const CapitalTileInfo& info, bool updateFromNotify,
                                 std::int64_t updateTime);
    bool SetResourceTileInfoToMapData(int x, int y, const ResourceTileInfo& info, bool updateFromNotify,
                                      std::int64_t updateTime);
    bool SetAlienInfoToMap(int x, int y, const AlienTileInfo& info, bool updateFromNotify, std::int64_t updateTime);
    bool SetGuildBuildingInfoToMap(int x, int y, const GuildBuildingTileInfo& info, bool updateFromNotify,
                                   std::int64_t updateTime);
    /// Marks the anchor of the object there, until that is cleared or placed again.
    void SetBattleInfoToMap(int x, int y, const WorldMapBattleInfo& info);
    void EndBattle(TileInfo& tile);

    // Clearing. The records keep their positions.
    /// Answers the former anchor, or null.
    TileInfo* ClearAreaObjId(std::uint64_t areaObjId, bool updateFromNotify, ClearType clearType);
    void ScanAndRecycleTimoutAliansInView();
    /// Everything, with the static map; the view port stays.
    void Clear();

    // Recycling, which happens by itself when the pool is used up. The count is for the log.
    /// Objects outside the view port.
    void RecycleTileInfo(int tryCount);
    /// Whatever can be spared, also empty records inside the view port.
    void RecycleTileInfoWorstWay(int tryCount);
    int FreeTileCount() const { return ReservedTileCount - _firstUntouched + int(_unusedTileInfos.size()); }

private:
    /// A working set that is used again and again. Whoever finds it taken, by the operation whose watcher he is, gets
    /// one of his own.
    class TraceUsingCountSet {
    public:
        /// Lends an empty set for as long as it lives.
        class Using {
        public:
            explicit Using(TraceUsingCountSet& shared)
                : _shared(shared), _tiles(shared._listUsingCount++ == 0 ? shared._tiles : _own) {
                _tiles.clear();
            }
            Using(const Using&) = delete;
            ~Using() { --_shared._listUsingCount; }

            TileSet& operator*() const { return _tiles; }
            TileSet* operator->() const { return &_tiles; }

        private:
            TraceUsingCountSet& _shared;
            TileSet _own;
            TileSet& _tiles;
        };

    private:
        TileSet _tiles;
        int _listUsingCount = 0;
    };
    /// How the records of an object are cleared, and where they are noted.
    struct Clearing {
        bool updateFromNotify, notifyUpdate;
        ClearType clearType;
        TileSet& touched;
    };

    TileInfo* RecordAt(int x, int y) const {
        const int index = _tileIndexes.At(x, y);
        return index == TileIndexes::None ? nullptr : _tileInfos[std::size_t(index)].get();
    }

    // In MapInfoPlacing.cpp.
    template <class Record>
    TileInfo* PlaceByNotice(ById<Record>& records, const typename Record::Notice& notice, bool updateFromNotify,
                            std::int64_t updateTime);
    template <class Record>
    bool Place(ById<Record>& records, int x, int y, Record record, bool updateFromNotify, std::int64_t updateTime);
    void MarkTerritory(const TileInfo& anchor);
    void ClearAreaObjId(std::uint64_t areaObjId, const Clearing& clearing, bool includeTerritoryTile);
    /// The whole object that holds the position.
    void ClearInfoRecursively(int x, int y, const Clearing& clearing, bool includeTerritoryTile);
    template <class Record>
    void ClearObject(ById<Record>& records, const TileInfo& anchor, const Clearing& clearing,
                     bool includeTerritoryTile);
    void ClearInfoRange(int x, int y, int size, const Clearing& clearing);
    void DoClearRange(int x, int y, int size, const Clearing& clearing);
    void ClearByAreaObjIdIfPositionNotMatch(std::uint64_t areaObjId, int x, int y, const Clearing& clearing);

    // In MapInfoPool.cpp.
    TileInfo* QuerryTileInfo(int x, int y, bool checkViewPort);
    /// Adds the records that this touches to the list, and answers how many.
    template <class Record>
    std::size_t ClearSome(const ById<Record>& records, std::size_t most,
                          const std::function<bool(const TileInfo& anchor)>& isDue, std::vector<TileInfo*>& touched);
    void DoRecycleTileInfo(TileInfo& tile);

    const int _mapLength, _viewPortSize;
    int _viewPortX = 0, _viewPortY = 0;
    int _vpXLeft = 0, _vpXRight = 0, _vpYLeft = 0, _vpYRight = 0;
    std::shared_ptr<const GridMap::MapData> _mapData;

    TileIndexes _tileIndexes;
    std::vector<std::unique_ptr<TileInfo>> _tileInfos;  ///< as far as any was ever needed
    // The free records in the order of their use: the pool from this index on, then those that came back.
    int _firstUntouched = 0;
    std::deque<TileInfo*> _unusedTileInfos;
    TraceUsingCountSet _setTileInfoListCache, _clearTileInfoListCache;

    ById<TileInfo*> _areaIdToTileInfoDic;
    ById<CapitalTileInfo> _areaIdToCapitalInfoDic;
    ById<ResourceTileInfo> _areaIdToResourceTileInfoDic;
    ById<AlienTileInfo> _areaIdToAlienInfoDic;
    ById<GuildBuildingTileInfo> _areaIdToGuildBuildingInfoDic;
    ById<WorldMapBattleInfo> _areaIdToWorldMapBattleInfoDic;
};

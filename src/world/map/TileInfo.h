#pragma once

#include <cstdint>
#include <memory>

#include "engine/object/Callback.h"
#include "world/WorldTypes.h"
#include "world/map/AlienTileInfo.h"
#include "world/map/CapitalTileInfo.h"
#include "world/map/GuildBuildingTileInfo.h"
#include "world/map/GuildTerritoryInfo.h"
#include "world/map/ResourceTileInfo.h"
#include "world/map/WorldMapBattleInfo.h"

class MapInfo;

/// What occupies one position of the map. The record belongs to its store, which lends it to one position after the
/// other and alone changes it; the object's own data lies there too. An object of several tiles has its anchor at its
/// lowest corner, and the other tiles point to that.
class TileInfo : public Engine::Tracked {
public:
    NESTED_NAMED_ENUM(TileType, None = 0, Capital, ResourceTile, Alien, GuildBuilding, OccupiedByOtherTile);
    enum class ClearType {
        Normal,             ///< the type becomes the last type
        NotUpdateTileType,  ///< both stay
        All,                ///< both are forgotten
    };
    using OnDataUpdate = Engine::Callback<void(TileInfo&)>;

    TileInfo(int indexInList, const MapInfo& mapInfo) : _mapInfo(mapInfo), _indexInList(indexInList) {}

    std::uint64_t AreaObjId = 0;           ///< of the object on it; 0 without one
    TileInfo* RelativeTileInfo = nullptr;  ///< the anchor of the object that covers it
    std::unique_ptr<::GuildTerritoryInfo> GuildTerritoryInfo;
    std::int64_t UpdateTime = 0;    ///< the stamp of the message that set it
    bool UpdateFromNotify = false;  ///< which was a single notice
    bool BattleUpdate = false;      ///< a battle has news; whoever shows it resets this
    /// Once for each change, inside it. A record that somebody watches is not taken away.
    Engine::CallbackList<TileInfo&> OnInfoUpdated;

    int K() const;
    int X() const;
    int Y() const;
    WorldMapPosition Position() const { return {K(), X(), Y()}; }
    int IndexInList() const { return _indexInList; }
    /// x + y × the map's length; -1 while it holds no position.
    int IndexInTotalSizeArray() const { return _indexInTotalSizeArray; }
    /// The static map has nothing there.
    bool CanUse() const;

    TileType CurrentTileType() const { return _tileType; }
    /// Before the last change.
    TileType LastTileType() const { return _lastTileType; }
    bool IsEmpty() const { return _tileType == TileType::None; }
    bool IsOccupiedByOtherTile() const { return _tileType == TileType::OccupiedByOtherTile; }
    bool HasCapital() const { return _tileType == TileType::Capital; }
    bool HasResourceTile() const { return _tileType == TileType::ResourceTile; }
    bool HasAlien() const { return _tileType == TileType::Alien; }
    bool HasGuildBuilding() const { return _tileType == TileType::GuildBuilding; }

    // Copies of what the store has for the id. Ask for the type first: another kind is logged and comes empty.
    ::CapitalTileInfo CapitalTileInfo() const;
    ::ResourceTileInfo ResourceTileInfo() const;
    ::AlienTileInfo AlienTileInfo() const;
    ::GuildBuildingTileInfo GuildBuildingTileInfo() const;
    WorldMapBattleInfo BattleInfo() const;
    bool IsBattling() const;
    /// The side of the object's square, asked of its anchor.
    int AreaSize() const;

    bool HasGuildTerritoryInfo() const {
        return GuildTerritoryInfo && !GuildTerritoryInfo->CoverBuildingAreaObjIds.empty();
    }
    /// Any tile of the object lies in this alliance's territory.
    bool IsBelongTo(int guildId) const;

    // For the store.
    void SetIndexInTotalSizeArray(int index) { _indexInTotalSizeArray = index; }
    /// Makes it the anchor of an object.
    void SetInfo(TileType type, std::uint64_t areaObjId, bool updateFromNotify, std::int64_t updateTime);
    void SetRelativeTileInfo(TileInfo& anchor, bool updateFromNotify, std::int64_t updateTime);
    void SetBattleInfo();
    // Of territory only a change of the owner is announced.
    void SetGuildTerritoryInfo(int guildId, std::uint64_t buildingAreaObjId, bool isActive);
    void ClearGuildTerritoryInfo(std::uint64_t buildingAreaObjId);
    void ForceClearGuildTerritoryInfo();
    /// Without notifyUpdate the change waits for the next announcement.
    void Clear(bool notifyUpdate, bool updateFromNotify, ClearType clearType);
    void NotifyUpdate();

private:
    void Occupy(TileType type, std::uint64_t areaObjId, TileInfo* anchor, bool updateFromNotify,
                std::int64_t updateTime);
    /// Announces a change that leaves the type as it is.
    void NotifyBesideType();

    const MapInfo& _mapInfo;
    const int _indexInList;
    int _indexInTotalSizeArray = -1;
    TileType _tileType = TileType::None, _lastTileType = TileType::None;
    bool _isDirty = false;
};

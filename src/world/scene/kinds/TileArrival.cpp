/*
 * Compares a tile's object id and update time with those of the last arrival it accepted, so that
 * a repeat is not reported.
 */
#include "world/scene/kinds/TileArrival.h"

#include "world/map/TileInfo.h"

bool TileArrival::IsNews(const TileInfo& tile) {
    const bool isKnown = tile.AreaObjId == _areaObjId && tile.UpdateTime == _updateTime;
    if (isKnown || !tile.UpdateFromNotify || tile.LastTileType() != TileInfo::TileType::None) return false;
    // Only an accepted arrival is remembered; other updates leave the stored pair alone.
    _areaObjId = tile.AreaObjId;
    _updateTime = tile.UpdateTime;
    return true;
}

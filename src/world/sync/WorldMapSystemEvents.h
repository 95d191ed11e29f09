#pragma once

#include <optional>
#include <vector>

#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"
#include "world/WorldTypes.h"

namespace TableManager {
class ItemSetting;
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager
class TileInfo;

/// The tiles that one message of the server has changed, in its order; one may stand there twice, and may be empty or
/// hold another position by now.
class KindomMapTileInfoUpdateEvent : public CommonUtility::EventSystem::EventBase<KindomMapTileInfoUpdateEvent> {
public:
    bool FromPack = false;  ///< the message was a batch

    static CommonUtility::EventSystem::Counted<KindomMapTileInfoUpdateEvent> Allocate(bool fromPack) {
        auto event = EventBase::Allocate();
        event->_updateData.clear();
        event->FromPack = fromPack;
        return event;
    }

    /// Null adds nothing.
    void AddUpdatTile(Engine::Ref<TileInfo> tile) {
        if (tile.WasSet()) _updateData.push_back(std::move(tile));
    }
    int TileCount() const { return int(_updateData.size()); }
    auto begin() const { return _updateData.begin(); }
    auto end() const { return _updateData.end(); }

private:
    std::vector<Engine::Ref<TileInfo>> _updateData;
};

/// The server took too long to open or move the view.
EVENT(WorldMapTimeOutEvent);

// What the world scene is asked for.
/// To let the player move his capital, for this item or else for gold.
EVENT(TeleportCapitalEvent, (int)TargetX, (int)TargetY, (const TableManager::ItemSetting*)ItemSetting, (bool)UseGold);
/// To let him place a building; without a tile he chooses one.
EVENT(BuildWorldBuildingEvent, (std::optional<int>)IndexX, (std::optional<int>)IndexY,
      (const TableManager::WorldBuildingSetting*)BuildingSetting,
      (const TableManager::WorldBuildingLevelSetting*)BuildingLevelSetting, (bool)UseGold, (int)GoldCost);
/// To centre the camera on an object with so many tiles on each side.
EVENT(MoveWorldCameraToEvent, (WorldMapPosition)TargetPos, (int)AreaSize, (bool)Smoothly);
/// To bring it into the left part of the screen.
EVENT(MoveWorldCameraToPositionLeft, (WorldMapPosition)TargetPos, (int)AreaSize);

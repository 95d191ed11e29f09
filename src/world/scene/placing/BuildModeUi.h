#pragma once

#include <cstdint>

#include "core/types/OrderedMap.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace TableManager {
class ItemSetting;
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager
class WorldSceneEntry;

/// Lets the player choose where a building of his alliance is to stand, or where his port goes. The map is in build
/// mode while it is active. It is not built yet: it knows what is being placed where, and confirms nothing.
class BuildModeUi : public BaseComponent {
public:
    using Building = TableManager::WorldBuildingSetting;
    using BuildingLevel = TableManager::WorldBuildingLevelSetting;

    Engine::Field<WorldSceneEntry> worldSceneEntry{this, "worldSceneEntry", Engine::Unset::StaysEmpty};

    void SetBuildingSetting(int indexX, int indexY, const Building* building, const BuildingLevel*, bool, int) {
        _buildingSetting = building;
        OnMove(indexX, indexY);
    }
    void SetTeleportItemSeting(int, int, const TableManager::ItemSetting*, bool) {}
    void OnMove(int indexX, int indexY) {
        _curIndexX = indexX;
        _curIndexY = indexY;
    }

    /// What is being placed; null before the first time. It is the row of the port when that moves.
    const Building* BuildingSetting() const { return _buildingSetting; }
    // Its lowest corner.
    int IndexX() const { return _curIndexX; }
    int IndexY() const { return _curIndexY; }
    /// The ids of the alliance's buildings that would be joined to its fort.
    const Core::OrderedSet<std::uint64_t>& TempActiveSet() const { return _tempActiveBuilding; }
    /// The player drags the mark on the sea.
    bool isFingerOnRangeImage() const { return false; }

private:
    const Building* _buildingSetting = nullptr;
    int _curIndexX = 0, _curIndexY = 0;
    Core::OrderedSet<std::uint64_t> _tempActiveBuilding;
};

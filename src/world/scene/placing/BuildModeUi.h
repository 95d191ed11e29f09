#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/types/OrderedMap.h"
#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Image;
}
namespace TableManager {
class ItemSetting;
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class GuildBuildingInfo;
class GuildSystem;
class MapInfo;
class PlayerSystem;
class WorldPositionText;
class WorldSceneEntry;

/// Lets the player choose where a building of his alliance is to stand, or where his port goes. The map is in build
/// mode while it is active.
///
/// A square on the sea shows the place, green where he may confirm it, with a model of what is placed. Both follow
/// OnMove. The place is judged again from time to time, since the map goes on changing.
class BuildModeUi : public BaseComponent {
public:
    using Building = TableManager::WorldBuildingSetting;
    using BuildingLevel = TableManager::WorldBuildingLevelSetting;

    Engine::Field<WorldSceneEntry> worldSceneEntry{this, "worldSceneEntry", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Image> rangeImage{this, "rangeImage"};  ///< the square, a tile wide
    Engine::Field<WorldPositionText> positionText{this, "positionText", Engine::Unset::StaysEmpty};
    Engine::Field<float> checkInterval{this, "checkInterval"};  ///< in seconds
    // The ground that a building claims, in tiles; other sizes have no effect.
    Engine::Field<std::shared_ptr<Engine::Template>> effect5X5Template{this, "effect5X5Template"};
    Engine::Field<std::shared_ptr<Engine::Template>> effect11X11Template{this, "effect11X11Template"};
    /// For each tile that the square moves on.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> movingAudioPlayer{this, "movingAudioPlayer",
                                                                            Engine::Unset::StaysEmpty};

    // What is placed, on the active panel. The tile is the lowest corner.
    void SetBuildingSetting(int indexX, int indexY, const Building* building, const BuildingLevel* level, bool useGold,
                            int goldCost);
    /// The player's port, for one of these items that he has or else buys.
    void SetTeleportItemSeting(int indexX, int indexY, const TableManager::ItemSetting* itemSetting, bool useGold);
    void OnMove(int indexX, int indexY);

    // For the controls.
    void OnConfirmClick();
    void OnCancelClick();
    void OnFingerDownOnRangeImage();
    void OnFingerUpOnRangeImage();

    /// What is being placed; null before the first time. It is the row of the port when that moves.
    const Building* BuildingSetting() const { return _buildingSetting; }
    const BuildingLevel* WorldBuildingLevelSetting() const { return _levelSetting; }
    // Its lowest corner.
    int IndexX() const { return _curIndexX; }
    int IndexY() const { return _curIndexY; }
    /// The ids of the alliance's buildings that would be joined to its fort.
    const Core::OrderedSet<std::uint64_t>& TempActiveSet() const { return _tempActiveBuilding; }
    /// The player drags the square.
    bool isFingerOnRangeImage() const { return _isFingerOnRangeImage; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    using Position = std::pair<int, int>;
    static constexpr Position Nowhere{-1, -1};

    void Prepare(const Building* building, const BuildingLevel* level, bool useGold);
    void ShowTerritoryEffect(int area);
    void RefreshMainUi();
    void CloseBuildMode();
    void RequestBuild() const;
    void RequestWonder() const;
    void UseTeleportItem() const;

    // The model.
    void RestartMesh();
    Engine::Routine CreateMesh(std::string path);
    Engine::Routine LoadMesh(std::string path);
    void PlaceMesh();
    /// In the player's colour, with the flag of his alliance. An instance may have been somebody else's before.
    void PaintMesh();
    void ClearCurrentObject();

    // In BuildModeUiChecks.cpp.
    /// Judges the place, and colours the square.
    void DoUpdate();
    bool CanConfirm() const;
    bool CanBuild(const MapInfo& map, const GuildSystem& guilds) const;
    bool CanTeleport(const MapInfo& map, const GuildSystem& guilds, const PlayerSystem& player) const;
    void OnGuildBuildingInfoChanged();
    /// Finds TempActiveSet anew, if the square has moved since or when forced to.
    void RefreshTempMap(bool force);
    void RefreshTempBuildingToMap();

    const Building* _buildingSetting = nullptr;
    const BuildingLevel* _levelSetting = nullptr;
    const TableManager::ItemSetting* _teleportItem = nullptr;
    bool _useGold = false;
    int _predictGoldCost = 0;

    int _curIndexX = 0, _curIndexY = 0;
    bool _pass = false;  ///< the place may be confirmed
    float _checkDuration = 0;
    bool _isFingerOnRangeImage = false;
    Engine::Ref<Engine::SceneObject> _effect5X5, _effect11X11;

    Engine::Ref<Engine::SceneObject> _curObj;  ///< the model
    std::string _lastObjPath;                  ///< of the model; empty without one
    bool _isMeshDirty = false;                 ///< another one is due
    Engine::RoutineHandle _createMeshTask;

    std::vector<std::shared_ptr<GuildBuildingInfo>> _cachedList;  ///< all buildings of the alliance
    Position _cachedTempPosition = Nowhere;                       ///< for which the list and the set were made
    Position _alliaceFortPos = Nowhere;
    Core::OrderedSet<std::uint64_t> _tempActiveBuilding;
};

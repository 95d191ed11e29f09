#pragma once

#include <optional>

#include "world/map/AlienTileInfo.h"
#include "world/scene/tiles/TileLabel.h"
#include "world/scene/tiles/WorldMapTileKind.h"

class MonsterControl;
class WorldMapShipBattleGroup;

/// Shows an alien on the world map, and the ships that fight it. Its health runs down to the new value for as long as
/// the fight is shown. One whose time is up is taken off the map here, without a word from the server.
class WorldMapAlienTileObject : public WorldMapTileKind {
public:
    Engine::Field<Engine::Vector3> shortCutUiOffset{this, "shortCutUiOffset"};  ///< of the label from the alien

    bool IsKindOf(const TileInfo& tile) const override;
    Engine::Routine UpdateInfo(const TileInfo& tile) override;
    void Clear() override;
    void DoBecameVisible() override;
    void DoBecameInvisible() override;
    void OnClick() override;
    void ShowShortCutUi() override;
    void HideShortCutUi() override;

    void OnFrame() override;

protected:
    void OnDestroyFromBase() override;

private:
    bool IsDead() const;
    /// This object may serve another tile after that.
    void RemoveFromMap();

    void ShowMonster();
    void ShowBattle();
    void ReleaseShips();

    void CreateShortCutUi();
    void UpdateShortCutUi();
    void UpdateUiPosition();
    void ClearShortCutUi();
    void ShowHp();
    /// Towards the present value, with the time of the fight.
    void AnimateHp();

    AlienTileInfo _alienInfo;
    TileLabel<AlienInfoUi, &WorldMapUiController::CreateAlienInfoUi, &WorldMapUiController::RecycelGuerrillasInfoUi>
        _alienShorCutUi;
    Engine::Ref<MonsterControl> _monster;
    Engine::Ref<WorldMapShipBattleGroup> _ships;
    std::optional<int> _startHp;  ///< none before the label was first filled
    int _targetHp = 0, _currentHp = 0;
};

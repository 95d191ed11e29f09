#pragma once

#include "world/map/GuildBuildingTileInfo.h"
#include "world/scene/kinds/OwnedTileKind.h"
#include "world/scene/kinds/TileArrival.h"
#include "world/scene/tiles/TileLabel.h"
#include "world/scene/tiles/TileModel.h"
#include "world/scene/tiles/TileShield.h"

/// Shows an alliance's building on the world map, and below a facility the base on which it stands. What happens to it
/// before the player's eyes has effects: its founding, its completion and its end.
class WorldMapBuildingTileObject : public OwnedTileKind {
public:
    Engine::Field<std::string> buildingPositionObjName{this, "buildingPositionObjName"};  ///< the place on a base
    // Effects of the tile object's player, by their ids. These last as long as the state does.
    Engine::Field<std::string> sheildEffectId{this, "sheildEffectId"};
    Engine::Field<std::string> firingEffectId{this, "firingEffectId"};
    Engine::Field<std::string> breakingEffectId{this, "breakingEffectId"};  ///< it will burn down
    // Of its founding, by the ground that it takes. All entries of the id play.
    Engine::Field<std::string> expendEffect5X5{this, "expendEffect5X5"};
    Engine::Field<std::string> expendEffect11X11{this, "expendEffect11X11"};
    Engine::Field<std::string> wonderFinishEffectId{this, "wonderFinishEffectId"};
    Engine::Field<std::string> destroyEffectId{this, "destroyEffectId"};  ///< on its place: the entry names no target
    Engine::Field<std::string> buildingCompleteEffectId{this, "buildingCompleteEffectId"};  ///< all entries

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
    /// Between the record that is shown and the next one.
    void PlayChange(const GuildBuildingTileInfo& next, bool isFromNotify);
    void PlayNewBornEffect();
    void PlayWonderFinishEffect();
    void PlayBuildingCompleteEffect();
    void PlayDestroyEffect();

    void ShowModels(const std::string& path, const std::string& spacePath);
    void CreateSpaceMesh(const std::string& path);
    void ClearCurrentSpaceObject();
    void SetFlag(const Engine::SceneObject* model) const;

    void CreateShortCutUi();
    void UpdateShortCutUi();
    /// A bar, unless there is nothing lost.
    void ShowHp();
    void ClearShortCutUi();

    void ShowFiringEffect();
    void ClearFiringEffect();
    void ShowBreakingEffect();
    void ClearBreakingEffect();
    void ShowShieldEffect();
    void ClearShieldEffect();

    GuildBuildingTileInfo _buildingInfo;
    TileLabel<BuildingInfoInSceneUi, &WorldMapUiController::CreateBuildingInfoUi,
              &WorldMapUiController::RecycleBuildingInfoUi>
        _buildingShortCutUi;
    TileModel _space;  ///< the base
    TileArrival _arrival;
    bool _isFoundingDue = false;
    TileShield _shield;
    HeldEffect _fire, _breaking;
};

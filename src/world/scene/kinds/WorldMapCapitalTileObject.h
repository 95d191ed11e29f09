#pragma once

#include <array>

#include "world/map/CapitalTileInfo.h"
#include "world/scene/kinds/OwnedTileKind.h"
#include "world/scene/kinds/TileArrival.h"
#include "world/scene/tiles/TileLabel.h"
#include "world/scene/tiles/TileModel.h"
#include "world/scene/tiles/TileShield.h"

/// Shows a player's port on the world map, with its power towers, its shield and the fire at its gate. One that comes
/// while the player looks on rises from the sea.
class WorldMapCapitalTileObject : public OwnedTileKind {
public:
    // Effects of the tile object's player, by their ids.
    Engine::Field<std::string> capitalSheildEffectId{this, "capitalSheildEffectId"};
    Engine::Field<std::string> antiScoutEffectId{this, "antiScoutEffectId"};
    Engine::Field<std::string> firingEffectId{this, "firingEffectId"};  ///< while the gate burns
    // These two play on its place, so their entries name no target.
    Engine::Field<std::string> bornEffectId{this, "bornEffectId"};
    Engine::Field<std::string> dispearEffectId{this, "dispearEffectId"};
    // In seconds.
    Engine::Field<float> bornEffectDelay{this, "bornEffectDelay"};
    Engine::Field<float> bornMeshDelay{this, "bornMeshDelay"};  ///< of the model, from the start of the effect

    bool IsKindOf(const TileInfo& tile) const override;
    Engine::Routine UpdateInfo(const TileInfo& tile) override;
    void Clear() override;
    void DoBecameVisible() override;
    void DoBecameInvisible() override;
    void OnClick() override;
    void ShowShortCutUi() override;
    void HideShortCutUi() override;

protected:
    void OnDestroyFromBase() override;

private:
    void CreateShortCutUi();
    void UpdateShortCutUi();
    void ClearShortCutUi();

    void ShowShieldEffect();
    void OnShieldOver();
    void ClearCapitalShieldEffect();
    void ShowGateStateEffect();
    void ClearGateStateEffect();

    Engine::Routine PreloadPowerTowerMesh(const CapitalTileInfo& info);
    void LoadPowerTowerMesh(const CapitalTileInfo& info);
    void ClearFundationMesh();

    /// Notes whether the player sees the port come, also when this update is cut short.
    void NoteBirth(const TileInfo& tile);
    Owner GetOwner() const;

    CapitalTileInfo _capitalInfo;
    TileLabel<CapitalInfoUi, &WorldMapUiController::CreateCapitalInfoUi, &WorldMapUiController::RecycleCapitalInfoUi>
        _capitalShortCutUi;
    TileArrival _arrival;
    bool _isBirthDue = false;
    TileShield _shield;
    int _shieldScheduleKey = -1;  ///< until the shield of the port's state is over
    HeldEffect _gateFire;
    std::array<TileModel, 4> _powerTowers;  ///< north, west, east, south
};

#pragma once

#include "battle/units/stage/BuildingTarget.h"

namespace GameLogic {

/// A target that is an obstacle on the mesh only while a ship is near, and whose fall may give points or cast a skill.
///
/// The module asks it about every ship; it acts in its late update, where one request to add outweighs all others.
class ObstacleBuilding : public BuildingTarget, public ObstacleChecker {
public:
    void OnLateUpdate(float deltaTime) override;

    bool DistanceCheck(const BaseShip& unit) const final;
    void AddCylinderObstacle() final { _request = ObstacleRequest::Add; }
    void RemoveObstacle() final;

protected:
    /// Looks the row up and, if the building has a size, lets the module ask it. False without a row.
    bool WatchForShips();
    /// Whether an effect that is on it now puts it into this state.
    bool IsInState(BattleEffectStateType state) const;
    void OnUnitDestroy() override;
    void OnDestroy() override;

    const TableManager::TowerSetting* _usedSetting = nullptr;

private:
    enum class ObstacleRequest { None, Add, Remove };

    ObstacleRequest _request = ObstacleRequest::None;
};

}  // namespace GameLogic

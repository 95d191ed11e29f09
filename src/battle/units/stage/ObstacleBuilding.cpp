/*
 * Gathers what the module asks for during a frame into one request and carries it out in
 * OnLateUpdate, so the mesh changes at most once per frame. When the building falls, OnUnitDestroy
 * turns its table row into a skill or points and logs it.
 */
#include "battle/units/stage/ObstacleBuilding.h"

#include <algorithm>
#include <utility>

#include "battle/module/IBattleModule.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/ships/BaseShip.h"
#include "core/types/ToInteger.h"
#include "tables/base/TowerSettings.h"

namespace GameLogic {

bool ObstacleBuilding::WatchForShips() {
    _usedSetting = FindTowerRow();
    if (_usedSetting && _usedSetting->TowerSize > 0) BattleModule()->AddObstacle(*this);
    return _usedSetting != nullptr;
}

bool ObstacleBuilding::IsInState(BattleEffectStateType state) const {
    return std::ranges::any_of(effects,
                               [state](const auto& effect) { return effect->Is(BattleEffectType::Attatch, state); });
}

// Once an add is waiting, further ships cannot change the outcome, so their distance is not
// measured.
bool ObstacleBuilding::DistanceCheck(const BaseShip& unit) const {
    return _request == ObstacleRequest::Add ||
           Vector3::HorizontalDistanceSqr(unit.unitPosition(), unitPosition()) < NEED_ADD_OBSTACLE_DISTANCE_SQR;
}

// If one ship is near and the next is far, the add must survive the second answer. The reverse
// order works too, as AddCylinderObstacle overwrites a waiting removal.
void ObstacleBuilding::RemoveObstacle() {
    if (_request != ObstacleRequest::Add) _request = ObstacleRequest::Remove;
}

void ObstacleBuilding::OnLateUpdate(float deltaTime) {
    BuildingTarget::OnLateUpdate(deltaTime);
    if (IsDead()) return;
    // The request is cleared as it is read; an add left standing would block every later removal.
    const ObstacleRequest request = std::exchange(_request, ObstacleRequest::None);
    if (request == ObstacleRequest::Add) AddMeshObstacle(_usedSetting->TowerSize);
    if (request == ObstacleRequest::Remove) RemoveMeshObstacle();
}

void ObstacleBuilding::OnUnitDestroy() {
    // The row is looked up afresh, since _usedSetting is null unless WatchForShips has run.
    const TableManager::TowerSetting* const row = FindTowerRow();
    if (!row || row->DeadEvent == 0) return;

    IBattleModule& module = *BattleModule();
    const auto deadEvent = TowerDeadEventType(row->DeadEvent);
    const int value = Core::Truncate(row->EventValue);
    // The main target takes a shield back by itself.
    if (deadEvent == TowerDeadEventType::UseSkill)
        module.EventSystem().SendEvent(IssueUseSkill::Allocate(Context(), unitPosition(), value));
    if (deadEvent == TowerDeadEventType::AddTacticsPoint) module.AddTacticsPoint(value);

    const BaseBuildingInfo& info = *UnitInfo();
    // Every nonzero event type is logged, with the value as the row holds it, not the integer used
    // above.
    module.WriteLog(Simulator::EventType::DeadEvent, {{"UnitID", info.Id},
                                                      {"CampType", info.CampType},
                                                      {"UnitType", info.UnitType},
                                                      {"DeadEventType", deadEvent},
                                                      {"DeadEventValue", row->EventValue}});
}

void ObstacleBuilding::OnDestroy() {
    // Also called for a building that WatchForShips never added.
    BattleModule()->RemoveObstacle(*this);
    BuildingTarget::OnDestroy();
}

}  // namespace GameLogic

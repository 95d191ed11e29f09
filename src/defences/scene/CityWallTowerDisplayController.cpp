/*
 * Puts a tower model at each of the wall's places and swaps it when its resource id changes.
 * Refresh hands each slot its id, RefreshSpecifyIndex chooses between leaving, clearing and
 * loading, and the LoadBuilding routine finishes a swap later. A slot's id changes only together
 * with its model, so it tells what stands there and not what was last asked for. A separate event
 * moves the main camera to a tower.
 */
#include "defences/scene/CityWallTowerDisplayController.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/CameraMoveEvents.h"
#include "base/scene/buildings/BuildingStateController.h"
#include "core/log/Debug.h"
#include "defences/wall/CityWallSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "resources/loading/LoadManager.h"
#include "tables/base/ResourcePathSettings.h"

ENGINE_COMPONENT(CityWallTowerDisplayController);

void CityWallTowerDisplayController::Slot::Replace(int newId, Engine::SceneObject* newModel) {
    if (model) model->Destroy();
    resourceId = newId;
    model = newModel;
}

void CityWallTowerDisplayController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener(&CityWallTowerDisplayController::OnTowerRefresh);
    RegisterListener(&CityWallTowerDisplayController::OnMoveToCitiWallTower);
    // Catches up with changes missed while disabled; with no dissolving index, newly loaded towers
    // come up idle.
    if (auto* const wall = GetSubsystem<CityWallSystem>()) Refresh(wall->GetTowerInCityResourceID());
}

void CityWallTowerDisplayController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void CityWallTowerDisplayController::Refresh(const ResourceIds& resourceIds, std::optional<int> dissolving) {
    HOTFIX(Refresh, resourceIds, dissolving);
    // An empty dissolving equals no index; with 2, only the third slot dissolves.
    for (std::size_t index = 0; index < SlotCount; ++index)
        RefreshSpecifyIndex(index, resourceIds[index], dissolving == int(index));
}

void CityWallTowerDisplayController::RefreshSpecifyIndex(std::size_t index, int resourceId, bool showDissolve) {
    HOTFIX(RefreshSpecifyIndex, index, resourceId, showDissolve);
    Slot& slot = _currentTowerObj.at(index);
    // Comes before the comparison: with tower 5 standing and 7 still loading, a new request for 5
    // must call off 7, though nothing else changes.
    slot.loading.Stop();
    if (resourceId == slot.resourceId) return;
    // 0 and negative ids are all kept as Nothing.
    if (resourceId < 1) return slot.Replace(Slot::Nothing, nullptr);
    const auto* const row = TableManager::BuildingResourcesSettings::Get(resourceId);
    // An unknown id leaves the old tower standing.
    if (!row) return Debug::LogErrorFormat("not city wall tower setting, id: {0}", resourceId);
    slot.loading = StartRoutine(LoadBuilding(index, row, showDissolve));
}

Engine::Routine CityWallTowerDisplayController::LoadBuilding(std::size_t index,
                                                             const TableManager::BuildingResourcesSetting* row,
                                                             bool showDissolve) {
    HOTFIX_ROUTINE(LoadBuilding, index, row, showDissolve);
    const auto request = LoadManager::Instance()->LoadResource<Engine::Template>(row->Path);
    co_await request;
    const std::shared_ptr<Engine::Template> loaded = request->LoadedAsset();
    // After a failed load the slot keeps its old id, so a later refresh with the same new id loads
    // again.
    if (!loaded) co_return;
    Engine::SceneObject& model = loaded->Instantiate(&towerPostions[index]->GetObject());
    model.GetTransform().SetLocalPosition({});
    model.GetTransform().SetLocalScale(Engine::Vector3::One());
    model.GetTransform().SetLocalRotation({});
    // The old model goes only now, so the place is not bare during the load.
    _currentTowerObj[index].Replace(row->ID, &model);
    if (auto* const states = model.Get<BuildingStateController>())
        states->SetState(showDissolve ? BuildingState::LevelUp : BuildingState::Idle);
}

void CityWallTowerDisplayController::OnTowerRefresh(const NotifyTowerRefresh& event) {
    HOTFIX(OnTowerRefresh, event);
    Refresh({event.Tower1, event.Tower2, event.Tower3, event.Tower4}, event.Index);
}

void CityWallTowerDisplayController::OnMoveToCitiWallTower(const MoveToCityWallTowerEvent& event) {
    HOTFIX(OnMoveToCitiWallTower, event);
    // Index counts from 1 here: 3 reads towerPostions[2].
    const Engine::Vector3 place = towerPostions[std::size_t(event.Index - 1)]->Position();
    SendEvent(MoveMainSceneCameraToEvent::Allocate(place, event.Smoothly, event.Focus));
}

/*
 * Keeps a dictionary of shown marches in step with the march events, and gives each a controller
 * object and, if its template is loaded, a line. OnFixedFrame moves them to where they must be now
 * and ends those that destroy themselves once their time is over. Entries leave the dictionary
 * before Release runs, because the end of a march may call back into this class. A request to
 * follow a troop goes to a shown march at once; otherwise _waitTroopID may remember the troop
 * until AddMarch meets it.
 */
#include "world/scene/marches/MarchManager.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/ToInteger.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/SyncFields.h"
#include "world/marches/MarchEvents.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldMapPreloadData.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/sync/WorldMapSystem.h"

ENGINE_COMPONENT(MarchManager);

namespace {

/// Null when nothing was loaded for the map.
WorldMapPreloadData* MarchTemplates() {
    const auto* const shared = WorldSceneSharedResourceManager::Instance();
    return shared ? shared->worldMapPreloadData.get() : nullptr;
}

}  // namespace

void MarchManager::OnStart() {
    HOTFIX(OnStart);
    // Marches that the map already knows are taken in first, since the listeners below hear just
    // of later changes. AddMarch ignores one that is announced again.
    ShowMarchList();
    RegisterListener<MarchAddEvent>([this](const MarchAddEvent& event) { AddMarch(event.MarchInst); });
    RegisterListener<MarchUpdateEvent>([this](const MarchUpdateEvent& event) { UpdateMarch(event.MarchInst); });
    RegisterListener<MarchDeleteEvent>([this](const MarchDeleteEvent& event) { DeleteMarch(event.MarchID); });
    RegisterListener<MarchDeleteAllEvent>(&MarchManager::DeleteAllMarch);
    RegisterListener(&MarchManager::OnFollow);
    RegisterListener<CloseTroopFocusUIEvent>(&MarchManager::OnCloseTroopUI);
}

void MarchManager::ShowMarchList() {
    HOTFIX(ShowMarchList);
    if (const auto* const map = GetSubsystem<WorldMapSystem>())
        for (const auto& [id, march] : map->MarchModelInst().MarchDict()) AddMarch(march);
}

std::shared_ptr<Engine::Template> MarchManager::GetShipController(int kind) const {
    HOTFIX(GetShipController, kind);
    const WorldMapPreloadData* const templates = MarchTemplates();
    if (!templates) return nullptr;
    switch (kind) {
        case 0:
            return templates->Submarine->GetData();
        case 1:
            return templates->Destroyer->GetData();
        case 2:
            return templates->AircraftCarrier->GetData();
        case 3:
            return templates->BattleShip->GetData();
        case 4:
            return templates->Scout->GetData();
        // A kind outside 0 to 4 gets the cargo ship instead of null.
        default:
            return templates->Cargo->GetData();
    }
}

// What is shown.

void MarchManager::AddMarch(const std::shared_ptr<March>& march) {
    HOTFIX(AddMarch, march);
    const WorldMapPreloadData* const templates = MarchTemplates();
    const auto column = templates ? templates->MarchCtrlTemplate->GetData() : nullptr;
    if (!column || _marchInfoDict.contains(march->ID)) return;
    // A march that is already over has its end told without being shown; OnFixedFrame would delete
    // it at once anyway.
    if (march->SelfDestroy && march->EndTime() < Sync::Now()) return march->OnMarchEnd();
    Engine::SceneObject& object = column->GetObject().Clone(&MarchParent->GetObject());
    MeshRenderAnimatedArrow* arrow = nullptr;
    if (const auto line = templates->MeshRenderTemplate->GetData()) {
        arrow = line->GetObject().Clone(&object).Get<MeshRenderAnimatedArrow>();
        arrow->GetTransform().SetLocalPosition({});
    }
    object.SetActive(true);
    // The place must be set before Init, which turns the object towards the march's end from where
    // it stands.
    object.GetTransform().SetPosition(march->NowPosition(March::s_zOffset));
    auto& controller = *object.Get<MarchController>();
    controller.Init(*this, march, arrow);

    const auto* const player = GetSubsystem<PlayerSystem>();
    // A request that OnFollow could not meet is met here. Follow resets _waitTroopID, so one march
    // answers it.
    if (_waitTroopID != 0 && player && march->ContainsTroopID(player->PlayerName().Value(), _waitTroopID))
        Follow(controller);
    _marchInfoDict[march->ID] = {march, controller};
}

void MarchManager::UpdateMarch(const std::shared_ptr<March>& march) {
    HOTFIX(UpdateMarch, march);
    const auto found = _marchInfoDict.find(march->ID);
    if (found == _marchInfoDict.end()) return AddMarch(march);
    found->second.March = march;
    if (const auto& controller = found->second.MarchController) controller->UpdateMarch(march);
}

void MarchManager::DeleteMarch(std::uint64_t id) {
    HOTFIX(DeleteMarch, id);
    const auto found = _marchInfoDict.find(id);
    if (found == _marchInfoDict.end()) return;
    // The copy keeps the march and its controller at hand after the erase. The entry goes first,
    // so that code run by OnMarchEnd can add the same id again. The id is taken by value because
    // OnFixedFrame passes a key that lies in the erased entry.
    const MarchInfo shown = found->second;
    _marchInfoDict.erase(id);
    Release(shown);
}

void MarchManager::DeleteAllMarch() {
    HOTFIX(DeleteAllMarch);
    // Whoever hears of an end may add marches.
    const auto all = std::exchange(_marchInfoDict, {});
    for (const auto& [id, shown] : all) Release(shown);
}

void MarchManager::Release(const MarchInfo& shown) {
    if (shown.MarchController) {
        // The camera's target is compared while the transform still exists, as DoRelase destroys
        // its object. The panel closes just for the followed march. OnMarchEnd comes last and runs
        // even without a controller.
        if (CameraController && CameraController->FollowingTarget() == &shown.MarchController->GetTransform())
            OnCloseTroopUI();
        shown.MarchController->DoRelase();
    }
    shown.March->OnMarchEnd();
}

void MarchManager::OnFixedFrame() {
    HOTFIX(OnFixedFrame);
    if (_marchInfoDict.empty()) return;
    // Read once, so that the whole walk judges the marches by the same moment.
    const Core::DateTime now = Sync::Now();
    for (const auto& [id, shown] : _marchInfoDict) {  // which may lose entries during a walk
        if (shown.March->SelfDestroy && shown.March->EndTime() < now)
            DeleteMarch(id);
        else if (shown.MarchController)
            shown.MarchController->SetPosition(shown.March->NowPosition(March::s_zOffset));
    }
}

// The one that the camera follows.

void MarchManager::OnClickController(MarchController& controller) {
    HOTFIX(OnClickController, controller);
    // Without a UI controller there is no mode that the tap could disturb, so it counts.
    const bool isTapMeant = !UIController || !(UIController->IsBuildMode() || UIController->IsWeaponTargetSelectMode());
    if (isTapMeant) Follow(controller);
}

void MarchManager::Follow(MarchController& controller) {
    HOTFIX(Follow, controller);
    _waitTroopID = 0;
    if (CameraController) CameraController->SetFollowTarget(&controller.GetTransform());
    if (UIController) UIController->ShowTroopUI(controller.March());
}

void MarchManager::OnCloseTroopUI() {
    HOTFIX(OnCloseTroopUI);
    if (UIController) UIController->HideTroopUI();
}

void MarchManager::OnFollow(const MarchFollowEvent& event) {
    HOTFIX(OnFollow, event);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    for (const auto& [id, shown] : _marchInfoDict)
        if (shown.MarchController && shown.March->IsInMarch(player->PlayerName().Value(), event.TroopID))
            return Follow(*shown.MarchController);
    // Meanwhile the camera goes to where the troop must be.
    const auto* const fleets = GetSubsystem<FleetSystem>();
    const auto troop = fleets ? fleets->TroopGroupInst().GetTroop(event.TroopID) : nullptr;
    // A troop that is walking, or not known yet, may still get its march shown, so it is waited
    // for. One that stands somewhere drops an earlier wait as well.
    _waitTroopID = !troop || troop->IsWalking() ? event.TroopID : 0;
    if (!troop || !CameraController) return;
    const WorldMapPosition home = player->PlayerPosition().Value();
    // Without a start position the troop counts as being at the player's home; with a start but no
    // end, both points are the start.
    Engine::Vector2 start{float(home.x), float(home.y)}, end = start;
    if (troop->StartPos) {
        start = end = {troop->StartPos->X(), troop->StartPos->Y()};
        if (troop->EndPos) end = {troop->EndPos->X(), troop->EndPos->Y()};
    }
    if (troop->IsWalking()) {
        // A walking troop is sought on the straight line: from (10, 20) to (30, 60), a
        // TroopPercent of 0.25 gives (15, 30). It is thus used as a fraction, not as a number up
        // to 100.
        end = start + (end - start) * event.TroopPercent;
    } else {
        // A standing troop has no march to follow, so the camera lets go of its target before it
        // moves to the end point.
        CameraController->CancelFollowTarget();
        OnCloseTroopUI();
    }
    CameraController->MoveWorldPositionToCenter({Core::Truncate(end.x), Core::Truncate(end.y)}, 1);
}

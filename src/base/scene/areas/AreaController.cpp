/*
 * Keeps the scenery, markers, ships and trees of the port's areas in step with the building data.
 * Initialize loads the templates, and from then on events lead to RefreshArea, which sorts each
 * area into unlockable, unlocked or locked. An unlocked area gets its scenery either at once or
 * through the instantiate queue, and both ways end in TakeBase. A cutscene holds back the markers
 * until it is over, when a refresh brings them back.
 */
#include "base/scene/areas/AreaController.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/CameraMoveEvents.h"
#include "base/model/AreaEvents.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/ambience/WindingShipController.h"
#include "base/scene/areas/UnlockAreaAnimObj.h"
#include "base/scene/buildings/BuildingStateController.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/CutsceneEvents.h"
#include "render/environment/QualityInForce.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "world/scene/entry/StaticObjectRecorder.h"

ENGINE_COMPONENT(AreaController);

void AreaController::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<UnlockableAreaChangedEvent>(&AreaController::OnUnlockableAreaChanged);
    RegisterListener<UnlockAreaEvent>(&AreaController::OnUnlockArea);
    RegisterListener(&AreaController::OnMoveCameraToArea);
    RegisterListener(&AreaController::OnSpaceInfoChanged);
    RegisterListener(&AreaController::OnCutscene);
    RegisterListener(&AreaController::OnConnectionStateChanged);
    // SendShips puts the lead slot back to the recorded place, so the record has to be taken
    // before a scene can move it.
    RecordShipPosition();
}

// Counterpart to the loads in WaitRefreshArea. The templates stay loaded until here because
// markers, scenery and ships are made from them whenever an area needs them.
void AreaController::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    unlockAnimTemplate->Unload();
    for (auto& area : areaSettings) {
        area->areaBaseWrap->Unload();
        area->shipTemplate->Unload();
    }
}

Engine::Routine AreaController::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    RecordShipPosition();
    co_await WaitRefreshArea();
}

Engine::Routine AreaController::WaitRefreshArea() {
    HOTFIX_ROUTINE(WaitRefreshArea);
    multipleWaitingQueue.BundleTag = "AreaController.WaitRefreshArea";
    const auto load = [this](Utility::TemplateObjectField& reference) {
        // An empty path means that the area has no such template, so there is nothing to load or
        // wait for.
        if (reference.Path().empty()) return;
        reference.Load();
        multipleWaitingQueue.AddLoadingAction(reference.UntilLoaded());
    };
    load(unlockAnimTemplate.Get());
    for (auto& area : areaSettings) {
        load(area->areaBaseWrap.Get());
        load(area->shipTemplate.Get());
    }
    co_await multipleWaitingQueue.UntilLoaded();
    multipleWaitingQueue.Clear();
    // Must be set before the refresh below, since RefreshArea returns early without it.
    _isLoaded = true;

    const auto* const buildings = GetSubsystem<BuildingSystem>();
    // With no building data and no unlockable ids, every area falls through to the locked state.
    if (!buildings) co_return RefreshArea({}, false);
    // A null result is ignored by OnReceiveSpaceInfo, which leaves the trees of that section as
    // they are.
    for (const auto& section : sections) OnReceiveSpaceInfo(buildings->GetSpaceInfo(section->spaceID).get());
    Refresh(false);
}

// With duplicate ids the first setting wins. The pointer leads into areaSettings, so it holds only
// as long as that list is left unchanged.
AreaController::AreaSetting* AreaController::FindArea(int areaId) {
    HOTFIX(FindArea, areaId);
    for (auto& area : areaSettings)
        if (area->areaId == areaId) return &*area;
    return nullptr;
}

// The three states.

void AreaController::Refresh(bool playAreaEffect) {
    HOTFIX(Refresh, playAreaEffect);
    if (const auto* const buildings = GetSubsystem<BuildingSystem>())
        RefreshArea(buildings->UnlockableAreaIds(), playAreaEffect);
}

void AreaController::RefreshArea(const std::vector<int>& unlockableAreaIds, bool playAreaEffect) {
    HOTFIX(RefreshArea, unlockableAreaIds, playAreaEffect);
    RecordShipPosition();
    if (!_isLoaded) return;  // the end of the load refreshes
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    for (auto& setting : areaSettings) {
        AreaSetting& area = *setting;
        // Being unlockable is tested first and so takes precedence over being unlocked.
        if (std::ranges::count(unlockableAreaIds, area.areaId.Get()) > 0) {
            // During a cutscene the area is left untouched; OnCutscene refreshes again when it
            // ends.
            if (_hideUnlockEffect) continue;
            ShowMarker(area);
            StopShips(area);
            continue;
        }
        if (area.unlockAnim) area.unlockAnim->SetActive(false);
        if (buildings && buildings->IsAreaUnlocked(area.areaId)) {
            ShowBase(area, playAreaEffect);
            continue;
        }
        StopShips(area);
        if (area.areaBase) area.areaBase->SetActive(false);
        // The manager was given this same record, so its parent is cleared as well as the pointer
        // here. With the pointer gone, a later ShowBase can queue the scenery anew.
        if (area.queuedBase) std::exchange(area.queuedBase, nullptr)->parent = nullptr;
    }
}

void AreaController::ShowMarker(AreaSetting& area) {
    HOTFIX(ShowMarker, area);
    if (!area.unlockAnim) {
        // The marker is made once per area and then reused; if the template has no data, none is
        // shown until a later refresh tries again.
        const auto marker = unlockAnimTemplate->GetData();
        if (!marker) return;
        area.unlockAnim = marker->Instantiate(area.unlockAnimPos);
        if (auto* const link = area.unlockAnim->Get<UnlockAreaAnimObj>()) {
            // The controller is set along with the id, because taps and the end of the animation
            // are passed on only when the marker knows it.
            link->controller = this;
            link->SetAreaId(area.areaId);
        }
    }
    area.unlockAnim->SetActive(false);  // so that its animation begins anew
    area.unlockAnim->SetActive(true);
}

void AreaController::ShowBase(AreaSetting& area, bool playAreaEffect) {
    HOTFIX(ShowBase, area, playAreaEffect);
    constexpr int BaseQueuePriority = 99;
    if (area.areaBaseWrap->Path().empty()) return;
    // Existing scenery is only switched on again, so the effect is seen just when it is first
    // made.
    if (area.areaBase) return area.areaBase->SetActive(true);
    if (area.Trees) area.Trees->SetActive(false);
    const auto base = area.areaBaseWrap->GetData();
    // Scenery that is already queued is waited for, even if the effect is now asked for; it then
    // arrives in the Idle state.
    if (!base || area.queuedBase) return;
    Engine::SceneObject& parent = area.basePos ? *area.basePos : GetObject();
    if (playAreaEffect) return TakeBase(area, base->Instantiate(&parent), true);

    area.queuedBase = std::make_shared<InstantiateSetting>();
    area.queuedBase->priority = BaseQueuePriority;
    area.queuedBase->parent = parent.GetTransform();
    InstantiateRecordInfo& record = area.queuedBase->infos.emplace_back();
    record.template_ = base;
    // The callback keeps a reference to the setting, so areaSettings must not be rebuilt while the
    // record is queued.
    record.OnInstantiateFinished = {this, [&area](Engine::SceneObject* made) { TakeBase(area, *made, false); }};
    InstantiateManager::Instance()->AddInstantiateRecorder(area.queuedBase);
}

// Common end of both ways to make scenery. Clearing the queued record and setting areaBase
// together makes the next ShowBase take the short way of switching it on.
void AreaController::TakeBase(AreaSetting& area, Engine::SceneObject& base, bool playAreaEffect) {
    HOTFIX_STATIC(AreaController, TakeBase, area, base, playAreaEffect);
    area.queuedBase.reset();
    area.areaBase = base;
    base.GetTransform().SetLocalPosition({});
    // Inactive children are included so that boats hidden at this moment are also reached by
    // OnSpaceInfoChanged later.
    const auto boats = base.GetAllInChildren<WindingShipController>(Engine::Inactive::Include);
    area.windingControllers.assign(boats.begin(), boats.end());
    if (auto* const states = base.GetInChildren<BuildingStateController>(Engine::Inactive::Include))
        states->SetState(playAreaEffect ? BuildingState::LevelUp : BuildingState::Idle);
}

void AreaController::StopShips(AreaSetting& area) {
    HOTFIX_STATIC(AreaController, StopShips, area);
    // The list is filled by SendShips, so before the first unlocking scene there is nothing to
    // stop. Its entries can be null where no ship could be made.
    if (area.ships.empty()) return;
    for (const auto& ship : area.ships)
        if (ship) ship->SetActive(false);
    for (const auto& animator : area.shipAnims)
        if (animator) animator->Play("Stop");
}

// On the simple quality level any space info hides the trees of all sections. Above it, only the
// sections of that space change.
void AreaController::OnReceiveSpaceInfo(const BuildingSpaceInfo* spaceInfo) {
    HOTFIX(OnReceiveSpaceInfo, spaceInfo);
    if (!spaceInfo) return;
    const bool showsTrees = QualityInForce() > GameConfig::QuilityLevel::Simple;
    for (const auto& section : sections) {
        const bool isOwn = section->spaceID == spaceInfo->SpaceId;
        if (!isOwn && showsTrees) continue;
        for (const auto& trees : section->sectionTrees) {
            if (!trees->treeObject) continue;
            // Trees stay while the building is below their level: with level 3 they are shown at 2
            // and hidden from 3 on.
            const bool isShown = showsTrees && spaceInfo->BuildingInfo->AdditionalInfo < trees->level;
            trees->treeObject->SetActive(isShown);
            auto* const recorder = trees->treeObject->Get<StaticObjectRecorder>();
            // Hidden trees need no further instantiation, so their recorder is stopped, but only
            // in the section the info belongs to.
            if (recorder && isOwn && !isShown) recorder->StopInstantiate();
        }
    }
}

// Events.

void AreaController::OnUnlockableAreaChanged() {
    HOTFIX(OnUnlockableAreaChanged);
    Refresh(true);
}

void AreaController::OnUnlockArea() {
    HOTFIX(OnUnlockArea);
    Refresh(true);
}

void AreaController::OnMoveCameraToArea(const MoveCameraToAreaEvent& event) {
    HOTFIX(OnMoveCameraToArea, event);
    const AreaSetting* const area = FindArea(event.AreaId);
    // An unknown area, or one without a camera place, leaves the camera where it is.
    if (!area || !area->cameraPos || !cameraController) return;
    const Engine::Vector3 position = area->cameraPos->GetTransform().Position();
    if (event.IsSmoothly)
        cameraController->MoveToTargetPositionSmoothy(position);
    else
        cameraController->MoveToTargetPosition(position);
}

// The event type has the same name as this method, which hides it inside the class, hence the
// leading colons in the parameter.
void AreaController::OnSpaceInfoChanged(const ::OnSpaceInfoChanged& event) {
    HOTFIX(OnSpaceInfoChanged, event);
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    if (!buildings || !event.SpaceInfo) return;
    // The trees are updated before the area is looked up, so they change even if the space belongs
    // to no known area.
    OnReceiveSpaceInfo(event.SpaceInfo.get());
    const auto* const row = event.SpaceInfo->SpaceSetting;
    const AreaSetting* const area = row ? FindArea(row->AreaNumber) : nullptr;
    if (!area) return;
    // Asks about the whole area and not just the changed space: the boats keep sailing while
    // another building remains there.
    const bool isInhabited = buildings->HasAnyBuildingInArea(row->AreaNumber);
    for (const auto& boats : area->windingControllers)
        if (boats) isInhabited ? boats->SendShips() : boats->UnBindAll();
}

void AreaController::OnCutscene(const CutsceneShowEvent& event) {
    HOTFIX(OnCutscene, event);
    // Set before the refresh below, which would otherwise skip the unlockable areas and leave
    // their markers hidden.
    _hideUnlockEffect = event.doClose;
    if (!_hideUnlockEffect) return Refresh(false);
    for (const auto& area : areaSettings)
        if (area->unlockAnim) area->unlockAnim->SetActive(false);
}

/*
 * Lends the nodes of buildings to the walkers while a job runs there. CheckSchedule sends each job
 * by its type to a check that finds the building space, and Register puts that space on
 * _waitingSites. RegisterLoadedSites sends the nodes once route and model are loaded, and notes
 * them in _dicSId2BindInfoList. Unregister works from that note when the job ends.
 */
#include "base/scene/ambience/folk/FolkScheduleController.h"

#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/ambience/folk/BuildingFolkRouteLoader.h"
#include "base/scene/ambience/folk/FolkEvents.h"
#include "base/scene/ambience/folk/FolkRegister.h"
#include "base/scene/buildings/BuildingModelLoader.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/BuildingSpaceController.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/HomeBase.h"
#include "ships/ShipSystem.h"
#include "views/progress/ScheduleLookup.h"

using Utility::Scene::SceneType;

ENGINE_COMPONENT(FolkScheduleController);

void FolkScheduleController::OnCreated() {
    HOTFIX(OnCreated);
    _changeSceneListener.OnFinish = {this, &FolkScheduleController::OnSceneChanged};
    Utility::Scene::SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
}

void FolkScheduleController::OnEnabled() {
    HOTFIX(OnEnabled);
    // Takes in the jobs that already run, since the listener hears only of later changes.
    CheckAllSchedules();
    RegisterListener(&FolkScheduleController::OnScheduleListChanged);
}

void FolkScheduleController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void FolkScheduleController::OnSceneChanged(bool isSuccess, SceneType from, SceneType to,
                                            const Utility::Scene::SceneBundle& bundle) {
    HOTFIX(OnSceneChanged, isSuccess, from, to, bundle);
    if (!isSuccess || to != SceneType::MainScene) return;
    // Jobs may have ended while the port was hidden; only now is the manager sure to listen again.
    for (auto next = _dicSId2BindInfoList.begin(); next != _dicSId2BindInfoList.end();)
        if (const int scheduleId = next++->first; !FindSchedule(scheduleId)) Unregister(scheduleId);
    CheckAllSchedules();
    // Comes last, after ended jobs are withdrawn and running ones taken in, so the walkers choose
    // from the updated groups.
    SendEvent(Folk::FolkRegisterEvent::CollectNodes());
}

void FolkScheduleController::OnScheduleListChanged(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleListChanged, event);
    CheckSchedule(event.Action, event.ScheduleType, event.ScheduleId);
}

void FolkScheduleController::CheckAllSchedules() {
    HOTFIX(CheckAllSchedules);
    // The loop below queues every running job again, so entries left from before would be doubled.
    _waitingSites.clear();
    if (const auto* const schedules = GetSubsystem<ScheduleSystem>())
        for (const auto& job : schedules->GetAllSchedule())
            CheckSchedule(ScheduleListChangeEvent::ActionType::Add, int(job->Type), job->UId);
}

void FolkScheduleController::CheckSchedule(ScheduleListChangeEvent::ActionType action, int scheduleType,
                                           int scheduleId) {
    HOTFIX(CheckSchedule, action, scheduleType, scheduleId);
    // Every action other than DataUpdate and Remove is handled like an added job.
    if (action == ScheduleListChangeEvent::ActionType::DataUpdate) return;
    const bool isRemove = action == ScheduleListChangeEvent::ActionType::Remove;
    // Other types lend no nodes; a research job, for instance, ends in the default.
    switch (EScheduleType(scheduleType)) {
        case EScheduleType::eCity_Building_Work:
            return CheckConstruction(scheduleId, isRemove);
        case EScheduleType::eProduce_Ship:
        case EScheduleType::eUpgrade_Ship:
            return CheckManufactureShip(scheduleId, isRemove);
        case EScheduleType::eFix_Ship:
            return CheckFixShip(scheduleId, isRemove);
        default:
            return;
    }
}

void FolkScheduleController::CheckConstruction(int scheduleId, bool isRemove) {
    HOTFIX(CheckConstruction, scheduleId, isRemove);
    // Withdrawing needs only the id, so it works even when the job can no longer be looked up.
    if (isRemove) return Unregister(scheduleId);
    // The first entry of State serves as the id of the building space; a job without entries is
    // passed over.
    if (const auto job = FindSchedule(scheduleId); job && !job->State.empty())
        Register(scheduleId, job->State.front(), FolkArea::Construction);
}

void FolkScheduleController::CheckManufactureShip(int scheduleId, bool isRemove) {
    HOTFIX(CheckManufactureShip, scheduleId, isRemove);
    if (isRemove) return Unregister(scheduleId);
    const auto* const ships = GetSubsystem<ShipSystem>();
    // Empty when the ship system is missing as well as when it knows no space for the job.
    if (const auto spaceId = ships ? ships->GetSpaceIdFromScheduleId(scheduleId) : std::nullopt)
        Register(scheduleId, *spaceId, FolkArea::Shipyard);
}

void FolkScheduleController::CheckFixShip(int scheduleId, bool isRemove) {
    HOTFIX(CheckFixShip, scheduleId, isRemove);
    if (isRemove) return Unregister(scheduleId);
    std::vector<BuildingSystem::Space> plants;
    if (const auto* const buildings = GetSubsystem<BuildingSystem>())
        buildings->GetSpaceInfoByBuildingId(ConstantDefine::MaintenanceId, plants, true);
    // The job is not tied to one plant, so each one found is lent and a job may have several
    // binds. With two plants loaded, its end sends two Unregister events.
    for (const auto& plant : plants) Register(scheduleId, plant->SpaceId, FolkArea::Repair);
}

void FolkScheduleController::Register(int scheduleId, int spaceId, FolkArea area) {
    HOTFIX(Register, scheduleId, spaceId, area);
    BuildingSpace* const space = _spaceController ? _spaceController->GetBuildingSpace(spaceId) : nullptr;
    // RegisterLoadedSites follows both loaders without checking them again, so a space that lacks
    // one must not be queued.
    if (!space || !space->buildingModelLoader || !space->folkRouteLoader) return;
    _waitingSites.push_back({scheduleId, space, area});
    auto& onloaded = space->buildingModelLoader->onloaded;
    // Removing the earlier handler first keeps several jobs on one space from piling up handlers.
    onloaded.RemoveOwnedBy(this);
    onloaded.Add(this, &FolkScheduleController::RegisterLoadedSites);
    // Also called directly, so a model that is already loaded is served without waiting for
    // onloaded.
    RegisterLoadedSites();
}

void FolkScheduleController::RegisterLoadedSites() {
    HOTFIX(RegisterLoadedSites);
    // The predicate does the work itself. It returns true to drop a site, because its space or job
    // is gone or because its nodes have just been sent, and false to keep it for a later call.
    std::erase_if(_waitingSites, [this](const Site& site) {
        if (!site.space || !FindSchedule(site.scheduleId)) return true;
        const FolkRegister* const route = site.space->folkRouteLoader->Register();
        if (!route || !site.space->buildingModelLoader->LoadedObj()) return false;
        // Unregister needs both the route's id and the area to undo the registration. The
        // comparison avoids a second entry when CheckAllSchedules takes in the same job again.
        auto& binds = _dicSId2BindInfoList[site.scheduleId];
        if (const FolkBindInfo bind{route->GetId(), site.area}; std::ranges::count(binds, bind) == 0)
            binds.push_back(bind);
        SendEvent(Folk::FolkRegisterEvent::Register(int(site.area), route->GetId(), route->Nodes()));
        return true;
    });
}

void FolkScheduleController::Unregister(int scheduleId) {
    HOTFIX(Unregister, scheduleId);
    // The entry leaves the map before any event is sent, and an unknown job gives an empty handle,
    // so a second call sends nothing. Extraction invalidates only iterators to this entry, which
    // is why OnSceneChanged moves its iterator on before it calls this.
    if (const auto binds = _dicSId2BindInfoList.extract(scheduleId))
        for (const FolkBindInfo& bind : binds.mapped())
            SendEvent(Folk::FolkRegisterEvent::Unregister(int(bind.area), bind.instanceId));
}

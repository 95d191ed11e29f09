/*
 * Turns the state of the port into events for the walkers. Policy, jobs and scene changes go
 * through RefreshState or CheckSchedule, which send SwitchFolkArea with the wanted areas, while
 * AllocateFolks asks for one walker per start point. Begin waits for the manager's object before
 * it registers the listeners for policy and jobs; the one for buildings exists only while the
 * DevelopmentCenter is awaited. CheckAttr works beside this and sets the speed-up property from
 * the buffs.
 */
#include "base/scene/ambience/folk/FolkController.h"

#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/ambience/folk/FolkEvents.h"
#include "base/scene/entry/MainSceneEntry.h"
#include "core/config/ConstantDefine.h"
#include "defences/works/WorksBureauEvents.h"
#include "defences/works/WorksBureauSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/HomeBase.h"
#include "world/buffs/CapitalBuffSystem.h"

using Utility::Scene::SceneType;

ENGINE_COMPONENT(FolkController);

namespace {

/// The types of the buffs that speed up work, those of the kingdom last.
constexpr int WorkBuffs[] = {15, 14, 13, 16, 17, 18, 19, 1, 2, 3};

// One job of any listed type is enough; without a schedule system the answer is false.
bool IsAnyJobRunning(std::initializer_list<EScheduleType> types) {
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    return schedules && std::ranges::any_of(types, [schedules](EScheduleType type) {
               return schedules->TryGetScheduleByType(type) != nullptr;
           });
}

}  // namespace

void FolkController::OnCreated() {
    HOTFIX(OnCreated);
    _changeSceneListener.OnFinish = {this, &FolkController::OnSceneChanged};
    Utility::Scene::SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
}

void FolkController::OnStart() {
    HOTFIX(OnStart);
    // Runs on the runtime and not on this component, so OnDestroyFromBase has to stop it through
    // the handle.
    _beginning = GetRuntime().StartRoutine(Begin());
}

Engine::Routine FolkController::Begin() {
    HOTFIX_ROUTINE(Begin);
    while (!MainSceneEntry::folkManagerObject()) co_await Engine::NextFrame();
    AddProperty(PropertyObserve::PropertyKey::WorkerSpeedUp, _isSpeedUp);
    CheckAttr();
    RegisterListener(&FolkController::OnPolicyChanged);
    RegisterListener<ScheduleListInitializeEvent>(&FolkController::OnScheduleListInitialized);
    RegisterListener(&FolkController::OnScheduleListChange);
    const auto* const bureau = GetSubsystem<WorksBureauSystem>();
    // Without the bureau's data the policy keeps its initial value; the listeners are already
    // registered, so a later policy event still gets through.
    if (!bureau || !bureau->CurrentWorksBureauData()) co_return;
    _policy = bureau->CurrentWorksBureauData()->Policy();
    RefreshState();
}

void FolkController::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _beginning.Stop();
    // A count of zero makes the manager dispose of its walkers, hidden ones included.
    if (GetRuntime().IsRunning()) SendEvent(Folk::SetFolkEvent::Allocate(0));
}

// How many.

void FolkController::OnSceneChanged(bool isSuccess, SceneType from, SceneType to,
                                    const Utility::Scene::SceneBundle& bundle) {
    HOTFIX(OnSceneChanged, isSuccess, from, to, bundle);
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    if (!isSuccess || to != SceneType::MainScene || !buildings) return;
    // The manager has heard nothing while the port was hidden.
    RefreshState();
    // Drops a listener left from an earlier visit, since the branch below may register a new one
    // and two would bring two crews.
    StopWaitingForPlant();
    if (buildings->GetMaxBuildingLevel(ConstantDefine::DevelopmentCenter) > 0)
        AllocateFolks();
    else
        _buildingListener = RegisterListener(&FolkController::OnSpaceInfoChanged);
}

void FolkController::OnSpaceInfoChanged(const ::OnSpaceInfoChanged& event) {
    HOTFIX(OnSpaceInfoChanged, event);
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    // The event isn't asked which building it is about; the level of the DevelopmentCenter is
    // looked up instead, and until it is above 0 the listener stays.
    if (event.Action != BuildingAction::Constructed || !buildings ||
        buildings->GetMaxBuildingLevel(ConstantDefine::DevelopmentCenter) <= 0)
        return;
    AllocateFolks();
    StopWaitingForPlant();
}

void FolkController::StopWaitingForPlant() {
    HOTFIX(StopWaitingForPlant);
    // The field is emptied before the listener is unregistered, so a second call does nothing and
    // OnPolicyChanged can read null as "not waiting".
    if (const auto listener = std::exchange(_buildingListener, nullptr)) listener->Unregister();
}

void FolkController::AllocateFolks() {
    HOTFIX(AllocateFolks);
    // Null entries are passed over. The manager answers with a hidden walker if it has one, so a
    // crew hidden with the port is woken rather than doubled.
    for (const Engine::Transform* const point : _startPoints)
        if (point) SendEvent(Folk::SpawnFolkOnPoint::Allocate(point->Position()));
}

// Where.

void FolkController::OnPolicyChanged(const EventWorkingPolicyChange& event) {
    HOTFIX(OnPolicyChanged, event);
    // The exchange stores the new policy and returns the old one, so an event that repeats the
    // current policy ends here and the walkers stay.
    if (std::exchange(_policy, event.policy) == event.policy) return;
    // Areas first, then the count of zero, then the new requests: a zero sent last would remove
    // the new crew as well.
    RefreshState();
    SendEvent(Folk::SetFolkEvent::Allocate(0));
    // The plant would bring a second crew.
    if (!_buildingListener) AllocateFolks();
}

void FolkController::RefreshState() {
    HOTFIX(RefreshState);
    // None and Economy have fixed areas, so they clear _checkSchedule and OnScheduleListChange
    // stops switching; the four policies that depend on jobs set it.
    switch (_policy) {
        case WorkingPolicy::None:
            _checkSchedule = false;
            return SendEvent(Folk::SwitchFolkArea::Get({FolkArea::IdleArea}));
        case WorkingPolicy::Economy:
            _checkSchedule = false;
            return SendEvent(Folk::SwitchFolkArea::Get({FolkArea::Resource}));
        case WorkingPolicy::CityBuilding:
        case WorkingPolicy::Research:
        case WorkingPolicy::Millitary:
        case WorkingPolicy::Repair:
            _checkSchedule = true;
            return CheckSchedule();
        default:
            // Leaves _checkSchedule as it was and ends in the idle area, by the default of
            // CheckSchedule.
            return CheckSchedule();
    }
}

void FolkController::CheckSchedule() {
    HOTFIX(CheckSchedule);
    using enum FolkArea;
    using Job = EScheduleType;
    // The order is the preference: the second area serves while the first holds no nodes. With
    // Construction and IdleArea the walkers idle until a building site has registered, then move
    // over.
    const auto go = [](FolkArea first, FolkArea second) { SendEvent(Folk::SwitchFolkArea::Get({first, second})); };
    if (!GetSubsystem<ScheduleSystem>()) return;
    switch (_policy) {
        case WorkingPolicy::CityBuilding:
            return go(IsAnyJobRunning({Job::eCity_Building_Work, Job::ePowerTower_Building}) ? Construction : IdleArea,
                      IdleArea);
        case WorkingPolicy::Research:
            return go(IsAnyJobRunning({Job::eResearch}) ? Research : IdleArea, IdleArea);
        case WorkingPolicy::Millitary:
            // A ship job puts the Shipyard first and keeps the MilitaryArea as fallback; without
            // one the MilitaryArea itself comes first.
            return IsAnyJobRunning({Job::eProduce_Ship, Job::eUpgrade_Ship}) ? go(Shipyard, MilitaryArea)
                                                                             : go(MilitaryArea, IdleArea);
        case WorkingPolicy::Repair:
            return IsAnyJobRunning({Job::eFix_Ship}) ? go(Repair, MilitaryArea) : go(MilitaryArea, IdleArea);
        default:
            return go(IdleArea, IdleArea);
    }
}

void FolkController::OnScheduleListChange(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleListChange, event);
    CheckAttr();
    // The buffs are checked on every action, the areas only when they depend on jobs and the
    // action is not DataUpdate.
    if (_checkSchedule && event.Action != ScheduleListChangeEvent::ActionType::DataUpdate) CheckSchedule();
}

void FolkController::OnScheduleListInitialized() {
    HOTFIX(OnScheduleListInitialized);
    CheckAttr();
    CheckSchedule();
}

void FolkController::CheckAttr() {
    HOTFIX(CheckAttr);
    // One active buff of the listed types is enough. Without the buff system the property keeps
    // its last value.
    if (const auto* const buffs = GetSubsystem<CapitalBuffSystem>())
        _isSpeedUp.SetValue(
            std::ranges::any_of(WorkBuffs, [buffs](int type) { return buffs->HasCapitalBuffActiveInGroup(type); }));
}

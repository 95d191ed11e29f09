/*
 * Keeps the player's timed jobs by id, in step with the server, and tells the rest of the game
 * about changes. After a connection the full list is requested once; from then on notifications
 * add, update or end single jobs. Each change is made in the map first and announced by event
 * afterwards, so listeners that look into the list see the new state. The other methods are
 * lookups over that map and over a fixed table of job kinds.
 */
#include "jobs/schedules/ScheduleSystem.h"

#include <set>

#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/catalogue/TechEvents.h"
#include "items/UpgradePartNotify.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "net/messages/Message.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "world/fleets/FleetSystem.h"

REGISTER_SUBSYSTEM(ScheduleSystem);

namespace {

using ListAction = ScheduleListChangeEvent::ActionType;

// The defaults are what a kind gets that has no title or no speed-up item of its own.
struct KindOfJob {
    EScheduleType type;
    MainScheduleTitle title = MainScheduleTitle::Max;
    EItemType speedUpItem = EItemType::eUNKNOWN;
};

constexpr KindOfJob KindsOfJobs[] = {
    {EScheduleType::eCity_Building_Work, MainScheduleTitle::Building, EItemType::eSPEED_UP_BUILDING},
    {EScheduleType::eCity_Building_Work_Remove, MainScheduleTitle::Building},
    {EScheduleType::eResearch, MainScheduleTitle::Research, EItemType::eSPEED_UP_RESEARCH},
    {EScheduleType::eProduce_Ship, MainScheduleTitle::Shipyard, EItemType::eSPEED_UP_SHIP_PRODUCTION},
    {EScheduleType::eUpgrade_Ship, MainScheduleTitle::Shipyard},
    {EScheduleType::eHide_Army, MainScheduleTitle::Shelter},
    {EScheduleType::ePowerTower_Building, MainScheduleTitle::PowerTower},
    {EScheduleType::eFix_Ship, MainScheduleTitle::Maintenance, EItemType::eSPEED_UP_FIX_SHIP},
    {EScheduleType::eGateHp, MainScheduleTitle::Gate, EItemType::eSPEED_UP_FIX_GATE},
    {EScheduleType::eGateAmmo, MainScheduleTitle::Gate, EItemType::eSPEED_UP_AMMO_PRODUCTION},
    {EScheduleType::eTroop, MainScheduleTitle::Troop, EItemType::eSPEED_UP_TROOP},
    {EScheduleType::eRally, MainScheduleTitle::Troop},
};

KindOfJob KindOf(EScheduleType type) {
    const auto found = std::ranges::find(KindsOfJobs, type, &KindOfJob::type);
    // A kind missing from the table, such as eUpgrade_Part, gets the defaults: title Max and item
    // eUNKNOWN.
    return found != std::end(KindsOfJobs) ? *found : KindOfJob{type};
}

// Sent in addition to the list change that RemoveSchedule announces. The events for parts and
// research carry no job; the others hand over the finished one.
void AnnounceDue(EventSystem& events, const ScheduleSystem::Schedule& schedule) {
    switch (schedule->Type) {
        case EScheduleType::eUpgrade_Part:
            return events.SendEvent(UpgradePartNotify::Allocate(UpgradePartNotify::PartRefreshType::UpgradeDone));
        case EScheduleType::eResearch:
            return events.SendEvent(NotifyTechRefresh::Allocate());
        case EScheduleType::eProduce_Ship:
        case EScheduleType::eUpgrade_Ship:
        case EScheduleType::eFix_Ship:
        case EScheduleType::eHide_Army:
            return events.SendEvent(NotifyShipDueScheduleEvent::Allocate(schedule));
        default:
            return events.SendEvent(NotifyDueScheduleEvent::Allocate(schedule));
    }
}

}  // namespace

ScheduleSystem::ScheduleSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
}

void ScheduleSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&ScheduleSystem::OnLoadSchedules);
    Handle(&ScheduleSystem::OnDueSchedule);
    Handle(&ScheduleSystem::OnModifySchedule);
}

void ScheduleSystem::OnDetached() {
    HOTFIX(OnDetached);
}

void ScheduleSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Jobs of the previous connection must go, because OnLoadSchedules leaves ids that it already
    // finds untouched and would keep the old data.
    _schedule.clear();
    _initializeDataOnce = false;
}

bool ScheduleSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The flag lets the request go out once per connection, however often this method is called.
    if (!std::exchange(_initializeDataOnce, true)) Load<Wire::MSG_CL2GS_LOAD_SCHEDULES_REQUEST>(false);
    // Sending the request does not finish the start; OnLoadSchedules reports readiness when the
    // answer arrives.
    return false;
}

void ScheduleSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void ScheduleSystem::OnLoadSchedules(const Wire::MSG_GS2CL_LOAD_SCHEDULES_RESPONSE& response) {
    HOTFIX(OnLoadSchedules, response);
    // A failed answer adds no jobs and sends no event. In a good one, a job whose id is already
    // filed, for instance through an earlier notification, keeps its object and its data.
    if (response.nResult == EErrorCode::eEC_Success) {
        for (const auto& info : response.schedules)
            if (!TryGetScheduleByUId(info->uId)) _schedule[info->uId] = std::make_shared<ScheduleInfoBind>(*info);
        usedEventSystem().SendEvent(ScheduleListInitializeEvent::Allocate());
    }
    // Set after a failure as well, so that a refused list does not hold up the start.
    SetReady(true);
}

void ScheduleSystem::OnDueSchedule(const Wire::MSG_GS2CL_DUE_SCHEDULE_NOTIFY& notify) {
    HOTFIX(OnDueSchedule, notify);
    const int uid = notify.ScheduleUid;
    // This copy of the shared pointer keeps the job alive after it leaves the map, since
    // AnnounceDue still needs it.
    const Schedule schedule = TryGetScheduleByUId(uid);
    if (!schedule) return Debug::LogWarningFormat("MSG_GS2CL_DUE_SCHEDULE_NOTIFY not contain ID : {0}", uid);
    // Removal comes first, so whoever reacts to the due event no longer finds the job in the list.
    RemoveSchedule(schedule);
    AnnounceDue(usedEventSystem(), schedule);
}

void ScheduleSystem::OnModifySchedule(const Wire::MSG_GS2CL_MODIFY_SCHEDULE_NOTIFY& notify) {
    HOTFIX(OnModifySchedule, notify);
    AddOrUpdateSchedule(notify.schedule);
}

ScheduleSystem::Schedule ScheduleSystem::AddOrUpdateSchedule(const std::shared_ptr<Wire::ScheduleInfo>& info) {
    HOTFIX(AddOrUpdateSchedule, info);
    if (!info) return nullptr;
    const Schedule known = TryGetScheduleByUId(info->uId);
    // A known job is updated in place and not replaced. Lines of the schedule bar hold the same
    // object and would otherwise go on showing the old data.
    if (known)
        known->UpdateData(*info);
    else
        _schedule[info->uId] = std::make_shared<ScheduleInfoBind>(*info);
    usedEventSystem().SendEvent(
        ScheduleListChangeEvent::Allocate(info->uId, info->type, known ? ListAction::DataUpdate : ListAction::Add));
    return known;
}

void ScheduleSystem::RemoveSchedule(int uid) {
    HOTFIX(RemoveSchedule, uid);
    // An unknown id turns into a null job, which the other overload ignores without sending an
    // event.
    RemoveSchedule(TryGetScheduleByUId(uid));
}

// Taken by value on purpose of lifetime: the map may hold the last other reference, and the id and
// type are still read after the erase.
void ScheduleSystem::RemoveSchedule(Schedule info) {
    HOTFIX(RemoveSchedule, info);
    if (!info) return;
    _schedule.erase(info->UId);
    usedEventSystem().SendEvent(ScheduleListChangeEvent::Allocate(info->UId, int(info->Type), ListAction::Remove));
}

ScheduleSystem::Schedule ScheduleSystem::TryGetScheduleByUId(int uid) const {
    HOTFIX(TryGetScheduleByUId, uid);
    const auto found = _schedule.find(uid);
    return found == _schedule.end() ? nullptr : found->second;
}

ScheduleSystem::Schedule ScheduleSystem::TryGetScheduleByType(EScheduleType type) const {
    HOTFIX(TryGetScheduleByType, type);
    // An empty state is a prefix of every State, so only the type is compared.
    return TryGetScheduleByTypeAndState(type, {});
}

ScheduleSystem::Schedule ScheduleSystem::TryGetScheduleByTypeAndState(EScheduleType type,
                                                                      const std::vector<std::int32_t>& state) const {
    HOTFIX(TryGetScheduleByTypeAndState, type, state);
    // The given values must match the beginning of the job's State. {7} matches a job with {7, 3},
    // but {7, 3} does not match one with only {7}. Of several matches, the first in the map's
    // order is returned.
    for (const auto& [uid, schedule] : _schedule)
        if (schedule->Type == type && std::ranges::mismatch(state, schedule->State).in1 == state.end()) return schedule;
    return nullptr;
}

std::vector<ScheduleSystem::Schedule> ScheduleSystem::GetAllSchedule() const {
    HOTFIX(GetAllSchedule);
    // The list is a copy, so jobs may be removed while a caller walks through it; the jobs
    // themselves are shared.
    std::vector<Schedule> all;
    for (const auto& [uid, schedule] : _schedule) all.push_back(schedule);
    return all;
}

// Fills the list with the running marches, followed by a job made up for each troop that has none.
// With troops 4 and 9 and one job whose State is {4, 2}, the list gets that job and a new one for
// troop 9.
void ScheduleSystem::GetTroopScheduleList(std::vector<Schedule>& list) {
    HOTFIX(GetTroopScheduleList, list);
    list.clear();
    std::set<int> marching;
    for (const auto& [uid, schedule] : _schedule) {
        if (!schedule->IsWorldTroop()) continue;
        // Without a troop id the job cannot be matched to a troop, so it is reported and left out.
        if (schedule->State.empty()) {
            schedule->ReportOnce(Core::Format("Troop or Rally Schedule Not State {0}", uid));
            continue;
        }
        list.push_back(schedule);
        marching.insert(schedule->State.front());
    }

    const auto* const fleets = GetOtherSystem<FleetSystem>();
    // The marches gathered so far remain in the list.
    if (!fleets) return;
    for (const auto& [troopId, troop] : fleets->TroopGroupInst().TroopDict) {
        if (marching.contains(troopId)) continue;
        // Only the type and the troop's id are filled in, which is enough for the line to find the
        // troop. These jobs never enter the map, and each call makes new ones, so they cannot be
        // recognised again by their pointers.
        Wire::ScheduleInfo standing;
        standing.type = int(EScheduleType::eTroop);
        standing.state = {troopId};
        list.push_back(std::make_shared<ScheduleInfoBind>(standing));
    }
}

EItemType ScheduleSystem::GetSpeedUpItemType(EScheduleType type) {
    HOTFIX_STATIC(ScheduleSystem, GetSpeedUpItemType, type);
    return KindOf(type).speedUpItem;
}

bool ScheduleSystem::IsUseGeneralSpeedUp(EScheduleType type) {
    HOTFIX_STATIC(ScheduleSystem, IsUseGeneralSpeedUp, type);
    // Only eTroop is excluded; eRally, although also a march, gives true.
    return type != EScheduleType::eTroop;
}

MainScheduleTitle ScheduleSystem::GetMainScheduleTitle(EScheduleType type) {
    HOTFIX_STATIC(ScheduleSystem, GetMainScheduleTitle, type);
    return KindOf(type).title;
}

// The subsystem's life, the loading of spaces, and the areas.

#include "base/model/BuildingSystem.h"

#include "account/sdk/AppsFlyerEvent.h"
#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "app/subsystems/SubsystemClasses.h"
#include "base/model/AreaEvents.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BuildingEvents.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "services/input/LocalPmCmdEvent.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tutorial/NewbieManager.h"
#include "ui/windows/NewbieChecks.h"

// Keeps the client's picture of the home port in step with the server. Handlers registered on
// attaching take each answer, change the held spaces, the area lists or the job, and then send an
// event. One full load per connection fills everything, and later answers amend a single space or
// area or cause another load. Abilities are computed from a building's current level, so they are
// withdrawn before a held record changes and granted afterwards. Between messages, OnUpdate
// compares each space's lock with the state last seen.
REGISTER_SUBSYSTEM(BuildingSystem);

namespace {

// Spares the pass over every space on most updates, so a changed lock is announced about half a
// second late at worst, plus one update.
constexpr std::chrono::milliseconds LockCheckInterval{501};

// Needs a list that is already ascending: 4 put into {1, 3, 7} gives {1, 3, 4, 7}. It does not
// look for the id first, so one that is present is entered again.
void AddArea(std::vector<int>& areaIds, int areaId) {
    areaIds.insert(std::ranges::upper_bound(areaIds, areaId), areaId);
}

// Takes out the first match and ignores an absent id, so callers need not know which of the two
// lists holds the area.
void RemoveArea(std::vector<int>& areaIds, int areaId) {
    if (const auto found = std::ranges::find(areaIds, areaId); found != areaIds.end()) areaIds.erase(found);
}

/// Those of the building's levels from this one to its own. Power towers have none here.
std::vector<const TableManager::AbilitySetting*> AbilitiesOf(const BuildingSpaceInfo& space, int firstLevel) {
    std::vector<const TableManager::AbilitySetting*> abilities;
    const auto levels = TableManager::BuildingLevelUpSettings::GetByBuildingId(space.BuildingInfo->TableId);
    if (!levels || space.IsPowerTowerSpace()) return abilities;
    // Both ends count. For a building at level 5, a first level of 1 gives the abilities of levels
    // 1 to 5, and a first level of 5 those of level 5 alone. At level 0, under construction,
    // nothing passes.
    for (const auto* const level : *levels)
        if (level->Level >= firstLevel && level->Level <= space.BuildingInfo->AdditionalInfo)
            std::ranges::copy(level->GetAbilitySettingList(), std::back_inserter(abilities));
    return abilities;
}

}  // namespace

BuildingSystem::BuildingSystem() : NetworkSubsystemBase(SystemId) {
    // The handlers reach into these systems: PlayerSystem takes the abilities, and ScheduleSystem
    // keeps the countdown of the job.
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::ScheduleSystem);
    AddDependencySubsystemId(SubsystemType::NewbieSystem);
}

void BuildingSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&BuildingSystem::OnRecvSpaceInfo);
    Handle(&BuildingSystem::OnRecvSpecifySpaceInfo);
    Handle(&BuildingSystem::OnRecvConstructBuilding);
    Handle(&BuildingSystem::OnRecvLevelUpBuilding);
    Handle(&BuildingSystem::OnRecvRemoveBuilding);
    Handle(&BuildingSystem::OnRecvInstantFinishBuilding);
    Handle(&BuildingSystem::OnRecvFreeFinishBuilding);
    Handle(&BuildingSystem::OnRecvCancelBuilding);
    Handle(&BuildingSystem::OnRecvUnlockableArea);
    Handle(&BuildingSystem::OnRecvUnlocked);
    Handle(&BuildingSystem::OnRecvConstructFinishAtOnce);
    Handle(&BuildingSystem::OnRecvLevelUpFinishAtOnce);
    Handle(&BuildingSystem::OnRecvRemoveFinishAtOnce);
    Handle(&BuildingSystem::OnRecvLockArea);

    EventSystem& events = usedEventSystem();
    events.RegisterListenerWithObject(&BuildingSystem::OnScheduleChange, this);
    // This listener hears only the local command with this tag, while the other two hear every
    // event of their type.
    events.RegisterListenerWithTagAndObject(&BuildingSystem::OnSpaceInfoReqPmCmd, this, "queryspace");
    events.RegisterListenerWithObject(&BuildingSystem::ReceievePmCmdEvent, this);
}

void BuildingSystem::OnDetached() {
    HOTFIX(OnDetached);
    // The listeners were registered with this object, so they must go with it, or the event system
    // would keep a pointer to it.
    usedEventSystem().UnregisterAll(this);
}

void BuildingSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Lets DoInitProcess ask once more on the new connection. The lock states go as well, so that
    // the next check notes them afresh instead of reporting differences from the old session.
    _loadSpaceSended = false;
    _spaceIdToLockState.clear();
}

bool BuildingSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The exchange yields the old value, so the load is requested once per connection however
    // often this runs. Readiness does not come from here but from OnRecvSpaceInfo, once the answer
    // has arrived.
    if (!std::exchange(_loadSpaceSended, true)) LoadAllSpaceInfo();
    return false;
}

void BuildingSystem::OnUpdate() {
    HOTFIX(OnUpdate);
    if (_timer.Elapsed() < LockCheckInterval) return;
    CheckAllSpaceLockState(true);
    _timer.Restart();
}

void BuildingSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void BuildingSystem::OnRecvSpaceInfo(const Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE& response) {
    HOTFIX(OnRecvSpaceInfo, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // On a reload, the abilities of the old records must go before the same levels are granted
    // again below. While the system is not ready this does nothing.
    for (const auto& [spaceId, space] : GetAllSpaceInfo()) WithdrawAbilities(*space);
    _spaceIdToSpaceInfo->clear();
    // Has to stand between the withdrawals and the grants. Earlier, spaces left from a previous
    // connection would cost the player abilities not yet granted anew; later, GrantAbilities would
    // skip every space.
    SetReady(true);

    _unlockableAreaIds = response.unreceivedAreas;
    std::ranges::sort(_unlockableAreaIds);
    // Built before the spaces are read, because whether an empty space is held depends on it.
    // Received areas {5, 3} give {1, 3, 5}.
    _unlockedAreaIds = {FirstAreaId};
    for (const int areaId : response.receivedAreas) AddArea(_unlockedAreaIds, areaId);
    usedEventSystem().SendEvent(UnlockableAreaChangedEvent::Allocate());

    _currentWorkingInfo.Reset();
    // The job is recorded ahead of the spaces, so that the loop can give the matching building its
    // state. A job without a schedule is logged and left out.
    if (const auto& job = response.working; job && job->type != WorkingType::NONE && HasSchedule(job->schedule.get()))
        RecordJob(job->spaceId, job->type, *job->schedule);

    for (const auto& record : response.spaces) {
        // Of several records for one space the first counts.
        if (record->spaceId == 0 || GetSpaceInfo(record->spaceId)) continue;
        const auto space = std::make_shared<BuildingSpaceInfo>(*record);
        const bool isOpen = space->SpaceSetting && IsAreaUnlocked(space->SpaceSetting->AreaNumber);
        // An empty space is kept only in an unlocked area, and one without a table entry counts as
        // locked. A space with a building is kept in either case.
        if (space->BuildingInfo->TableId == 0 && !isOpen) continue;
        Hold(space);
        if (space->SpaceId == _currentWorkingInfo.SpaceId) space->BuildingInfo->SetState(_currentWorkingInfo.Type);
        GrantAbilities(*space, 1);
    }
    // Only notes the states, since the event below already tells listeners about all spaces.
    CheckAllSpaceLockState(false);

    _timer.Restart();
    usedEventSystem().SendEvent(OnReceiveSpaceInfo::Allocate(_spaceIdToSpaceInfo));
    OrvSdk::AppsFlyerEvent::CheckBuildingAppsFlyerEvent();
}

void BuildingSystem::OnRecvSpecifySpaceInfo(const Wire::MSG_GS2CL_QUERY_SPACE_RESPONSE& response) {
    HOTFIX(OnRecvSpecifySpaceInfo, response);
    if (!response.space) return Debug::LogError("should not happen");
    Space space = GetSpaceInfo(response.space->spaceId);
    if (space) {
        // Must use the old level. If the record goes from level 4 to 6, levels 1 to 4 are
        // withdrawn here and 1 to 6 granted after the update.
        WithdrawAbilities(*space);
        space->Update(*response.space);
    } else {
        Hold(space = std::make_shared<BuildingSpaceInfo>(*response.space));
    }
    space->BuildingInfo->SetState(response.type);
    GrantAbilities(*space, 1);

    if (response.type != WorkingType::NONE) {
        // If the schedule is missing, the error is logged and the recorded job stays as it was.
        if (HasSchedule(response.schedule.get())) RecordJob(space->SpaceId, response.type, *response.schedule);
    } else if (_currentWorkingInfo.SpaceId == space->SpaceId) {
        // The server knows of no work here, so the job and its countdown go without completing.
        // The id is read before DropJob clears the job that it comes from.
        DropJob(JobScheduleId());
    }
    const auto& building = response.space->building;
    Announce(space, building && building->level != 0 ? BuildingAction::None : BuildingAction::Destroyed);
}

void BuildingSystem::OnRecvUnlockableArea(const Wire::MSG_GS2CL_CITY_UNLOCK_AREA_NOTIFY& notify) {
    HOTFIX(OnRecvUnlockableArea, notify);
    if (!notify.cityAreaId.Specified()) return;
    // The area goes back to waiting for the player to receive it; OnRecvUnlocked moves it the
    // other way.
    RemoveArea(_unlockedAreaIds, notify.cityAreaId);
    AddArea(_unlockableAreaIds, notify.cityAreaId);
    usedEventSystem().SendEvent(UnlockableAreaChangedEvent::Allocate());
}

void BuildingSystem::OnRecvLockArea(const Wire::MSG_GS2CL_CITY_LOCK_AREA_NOTIFY& notify) {
    HOTFIX(OnRecvLockArea, notify);
    if (!notify.cityAreaId.Specified()) return;
    const int areaId = notify.cityAreaId;
    RemoveArea(_unlockableAreaIds, areaId);
    RemoveArea(_unlockedAreaIds, areaId);

    // Collected first, because erasing from the map inside the loop over it would invalidate the
    // iterator. Spaces with a building stay held.
    std::vector<Space> empty;
    for (const auto& [spaceId, space] : GetAllSpaceInfo())
        if (space->SpaceSetting && space->SpaceSetting->AreaNumber == areaId && space->BuildingInfo->TableId == 0)
            empty.push_back(space);
    for (const Space& space : empty) {
        // Erased before the announcement, so that a listener looking up the id finds nothing. The
        // list still owns the space that the event carries.
        _spaceIdToSpaceInfo->erase(space->SpaceId);
        Announce(space, BuildingAction::Clear);
    }
    usedEventSystem().SendEvent(UnlockableAreaChangedEvent::Allocate());
}

void BuildingSystem::OnRecvUnlocked(const Wire::MSG_GS2CL_CITY_RECEIVE_AREA_RESPONSE& response) {
    HOTFIX(OnRecvUnlocked, response);
    // The port has taken the area's marker away, and shows it again after a refusal.
    if (response.nResult != EErrorCode::eEC_Success)
        return usedEventSystem().SendEvent(UnlockableAreaChangedEvent::Allocate());
    const int areaId = response.cityAreaId;
    RemoveArea(_unlockableAreaIds, areaId);
    AddArea(_unlockedAreaIds, areaId);
    usedEventSystem().SendEvent(UnlockAreaEvent::Allocate(areaId));
    usedEventSystem().SendEvent(UnlockableAreaChangedEvent::Allocate());
    // The area's empty spaces were left out while it was locked, so only a fresh load brings them
    // in.
    LoadAllSpaceInfo();
    NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::AreaRelease, areaId);
}

void BuildingSystem::CheckAllSpaceLockState(bool sendEvent) {
    HOTFIX(CheckAllSpaceLockState, sendEvent);
    for (const auto& [spaceId, space] : GetAllSpaceInfo()) {
        const bool isLocked = space->IsLocked();
        // A space seen for the first time is entered with its present state and so never counts as
        // changed.
        bool& seen = _spaceIdToLockState.try_emplace(spaceId, isLocked).first->second;
        // The exchange comes first in the condition, so the new state is stored even when no event
        // is wanted.
        if (std::exchange(seen, isLocked) != isLocked && sendEvent) Announce(space, BuildingAction::None);
    }
}

void BuildingSystem::UpdateBuildingInfo(int spaceId, const Wire::PlayerCityBuilding& building) {
    HOTFIX(UpdateBuildingInfo, spaceId, building);
    const Space space = GetSpaceInfo(spaceId);
    if (!space) return Debug::LogErrorFormat("should not update unlock space !!! spaceId: {0}", spaceId);
    // No abilities are exchanged here, since AbilitiesOf gives none for power towers.
    space->BuildingInfo->Update(building, true);
    Announce(space, BuildingAction::None);
}

void BuildingSystem::ReceievePmCmdEvent(const PmCmdEvent& event) {
    HOTFIX(ReceievePmCmdEvent, event);
    // The line ends with the space and its new level; a player may stand before them.
    const auto& words = event.param;
    if (event.result != int(EErrorCode::eEC_Success) || (words.size() != 3 && words.size() != 4)) return;
    if (words.front() != "setcitybuildinglevel") return;
    // Counting from the end covers both forms: in "setcitybuildinglevel 12 5" and
    // "setcitybuildinglevel 77 12 5" the space is 12. The level is not taken from the command but
    // from the server's answer to the query.
    if (const auto spaceId = Core::ParseInteger<int>(words[words.size() - 2])) SendQuerySpaceInfo(*spaceId);
}

void BuildingSystem::OnSpaceInfoReqPmCmd(const LocalPmCmdEvent& event) {
    HOTFIX(OnSpaceInfoReqPmCmd, event);
    if (event.paramList.empty()) return;
    if (const auto spaceId = Core::ParseInteger<int>(event.paramList.front())) SendQuerySpaceInfo(*spaceId);
}

void BuildingSystem::Hold(const Space& space) {
    space->manager = UsedSystem();
    (*_spaceIdToSpaceInfo)[space->SpaceId] = space;
}

void BuildingSystem::Announce(const Space& space, BuildingAction action) {
    usedEventSystem().SendEvent(OnSpaceInfoChanged::Allocate(space, action));
}

// The caller chooses the range so that nothing is granted twice: a load or query starts at 1 after
// a withdrawal, while ReachLevel passes just the new level.
void BuildingSystem::GrantAbilities(const BuildingSpaceInfo& space, int firstLevel) {
    // With a new connection the player's attributes start anew, and the next load grants them all.
    if (auto* const player = GetOtherSystem<PlayerSystem>(); player && IsReady())
        player->AddAbilitys(AbilitiesOf(space, firstLevel), 0);
}

// Call it before the building's id or level changes, as the list is computed from both.
void BuildingSystem::WithdrawAbilities(const BuildingSpaceInfo& space) {
    if (auto* const player = GetOtherSystem<PlayerSystem>(); player && IsReady())
        player->RemoveAbilitys(AbilitiesOf(space, 1), 0);
}

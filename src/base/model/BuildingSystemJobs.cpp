// The server's answers about the builders' job, and about work that was bought at once.

#include <stdexcept>

#include "account/sdk/AppsFlyerEvent.h"
#include "app/CommonNames.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/audio/SoundIds.h"
#include "store/StoreSystem.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

namespace {

// Carries the builders' job from the server's consent to its end. A start answer sets the
// building's state and hands the countdown to the schedule system. When that schedule is removed
// or an early finish is confirmed, FinishWork completes the job according to the building's state;
// a cancellation drops it uncompleted. Work bought at once bypasses the job and compares the
// building before and after the update. Completed work ends in ReachLevel or Demolish, which
// adjust the abilities, show a hint and announce the space.
void HintAtLevel(const std::string& text, const BuildingInfo& building) {
    const std::string name = building.BuildingSetting ? building.BuildingSetting->Name : "";
    // Level and name are read from the building as it is now, so call this after a level was
    // gained but before a demolished space is reset.
    HintManager::PushHintMessage(text, {building.AdditionalInfo, name});
}

}  // namespace

void BuildingSystem::OnRecvConstructBuilding(const Wire::MSG_GS2CL_CONSTRUCT_BUILDING_RESPONSE& response) {
    HOTFIX(OnRecvConstructBuilding, response);
    // The schedule is looked at only after a success, so a refusal does not log a missing one.
    if (response.nResult != EErrorCode::eEC_Success || !HasSchedule(response.schedule.get())) return;
    // Only a warning: the server's answer prevails, and RecordJob overwrites the older job.
    if (IsWorkingElsewhere(response.spaceId)) Debug::LogWarning("should not happen");
    Space space = GetSpaceInfo(response.spaceId);
    // A held space is changed in place, so that those who share it see the new building. One that
    // is not held yet is created and entered.
    if (space)
        space->ResetTo(response.spaceId, response.buildingId);
    else
        Hold(space = std::make_shared<BuildingSpaceInfo>(response.spaceId, response.buildingId));
    StartWork(space, WorkingType::CONSTRUCT, *response.schedule);
}

void BuildingSystem::OnRecvLevelUpBuilding(const Wire::MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE& response) {
    HOTFIX(OnRecvLevelUpBuilding, response);
    if (response.nResult != EErrorCode::eEC_Success || !HasSchedule(response.schedule.get())) return;
    if (IsWorkingElsewhere(response.spaceId)) Debug::LogWarning("should not happen 不應該有兩個正在工作的SpaceId");
    const Space space = GetSpaceInfo(response.spaceId);
    if (!space) return Debug::LogError("should not happen 都要求升級了 這邊應該會有原本的建物資訊");
    // The level does not change yet. It rises in FinishWork, so until then the building keeps its
    // present abilities.
    StartWork(space, WorkingType::LEVEL_UP, *response.schedule);
}

void BuildingSystem::OnRecvRemoveBuilding(const Wire::MSG_GS2CL_REMOVE_BUILDING_RESPONSE& response) {
    HOTFIX(OnRecvRemoveBuilding, response);
    if (response.nResult != EErrorCode::eEC_Success || !HasSchedule(response.schedule.get())) return;
    if (IsWorkingElsewhere(response.spaceId)) Debug::LogWarning("should not happen");
    const Space space = GetSpaceInfo(response.spaceId);
    if (!space) return Debug::LogError("should not happen");
    // The building stands, with its level and abilities, until Demolish runs at the end of the
    // countdown.
    StartWork(space, WorkingType::REMOVE, *response.schedule);
}

void BuildingSystem::OnScheduleChange(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleChange, event);
    // A countdown that is over shows up as the removal of its schedule. The test for a schedule
    // comes first because JobScheduleId gives 0 without one, which an event with id 0 would match.
    if (_currentWorkingInfo.ScheduleInfo && event.ScheduleId == JobScheduleId() &&
        event.Action == ScheduleListChangeEvent::ActionType::Remove)
        FinishWork(_currentWorkingInfo.SpaceId, event.ScheduleId);
}

void BuildingSystem::OnRecvInstantFinishBuilding(const Wire::MSG_GS2CL_INSTANT_FINISH_BUILDING_RESPONSE& response) {
    HOTFIX(OnRecvInstantFinishBuilding, response);
    if (response.nResult != EErrorCode::eEC_Success) return Debug::LogError("should not happen here");
    FinishEarly(response.scheduleId, "should not happen, scheduleId not match !!");
}

void BuildingSystem::OnRecvFreeFinishBuilding(const Wire::MSG_GS2CL_FREE_FINISH_BUILDING_RESPONSE& response) {
    HOTFIX(OnRecvFreeFinishBuilding, response);
    if (response.nResult != EErrorCode::eEC_Success)
        return Debug::LogError("should not happen here OnRecvFreeFinishBuilding ErrorCode");
    FinishEarly(response.scheduleId, "should not happen");
}

void BuildingSystem::OnRecvCancelBuilding(const Wire::MSG_GS2CL_CANCEL_BUILDING_RESPONSE& response) {
    HOTFIX(OnRecvCancelBuilding, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // A mismatch is only logged, and the cancellation goes on with the recorded job's space.
    if (!IsWorking() || response.scheduleId != JobScheduleId()) Debug::LogWarning("should not happen");
    const Space space = GetSpaceInfo(_currentWorkingInfo.SpaceId);
    if (!space) return Debug::LogError("should not happen");
    // Relies on REMOVE being the highest known type, and throws before anything has been changed.
    if (_currentWorkingInfo.Type > WorkingType::REMOVE) throw std::out_of_range("Type");

    // A cancelled construction leaves an empty space, while a cancelled upgrade or removal leaves
    // the building at its level. This needs the job's type, so it must come before DropJob.
    if (_currentWorkingInfo.Type == WorkingType::CONSTRUCT) space->Reset();
    space->BuildingInfo->SetState(WorkingType::NONE);
    DropJob(response.scheduleId);
    Announce(space, BuildingAction::Cancel);
}

void BuildingSystem::OnRecvConstructFinishAtOnce(
    const Wire::MSG_GS2CL_CONSTRUCT_BUILDING_FINISH_AT_ONCE_RESPONSE& response) {
    HOTFIX(OnRecvConstructFinishAtOnce, response);
    // The record may be null; FinishAtOnce checks that after the result.
    FinishAtOnce(response.nResult, response.space.get(), BuildingAction::Constructed, "should not happen");
}

void BuildingSystem::OnRecvLevelUpFinishAtOnce(
    const Wire::MSG_GS2CL_LEVEL_UP_BUILDING_FINISH_AT_ONCE_RESPONSE& response) {
    HOTFIX(OnRecvLevelUpFinishAtOnce, response);
    FinishAtOnce(response.nResult, response.space.get(), BuildingAction::Upgraded,
                 "should not happen here, spaceInfo not found !!");
}

void BuildingSystem::OnRecvRemoveFinishAtOnce(const Wire::MSG_GS2CL_REMOVE_BUILDING_FINISH_AT_ONCE_RESPONSE& response) {
    HOTFIX(OnRecvRemoveFinishAtOnce, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Only the id is taken from the record. Copying the rest first would lose the level and table
    // id that Demolish needs for its hint and the withdrawal.
    const Space space = response.space ? GetSpaceInfo(response.space->spaceId) : nullptr;
    if (!space) return Debug::LogError("should not happen");
    if (space->BuildingInfo->TableId != 0) Demolish(space);  // else it was told before
}

bool BuildingSystem::HasSchedule(const Wire::PlayerCityWorkingSchedule* schedule) {
    if (!schedule) Debug::LogError("The server names a building job without its schedule");
    return schedule != nullptr;
}

int BuildingSystem::JobScheduleId() const {
    return _currentWorkingInfo.ScheduleInfo ? _currentWorkingInfo.ScheduleInfo->UId : 0;
}

void BuildingSystem::RecordJob(int spaceId, WorkingType type, const Wire::PlayerCityWorkingSchedule& schedule) {
    const auto info = std::make_shared<Wire::ScheduleInfo>();
    info->uId = schedule.scheduleId;
    info->type = int(type == WorkingType::REMOVE ? EScheduleType::eCity_Building_Work_Remove
                                                 : EScheduleType::eCity_Building_Work);
    info->startTimeOffset = schedule.beginTimeOffset;
    info->duration = schedule.duration;
    info->truncation = schedule.truncation;
    info->cutting = schedule.cutting;
    info->workCutting = schedule.workCutting;
    // A removal never carries the flag, whatever the server sent.
    info->guildHelpFlag = type != WorkingType::REMOVE && schedule.guildHelpFlag;
    info->state = {spaceId};

    auto* const schedules = GetOtherSystem<ScheduleSystem>();
    if (schedules) schedules->AddOrUpdateSchedule(info);
    // Added first and then looked up, so the job refers to the schedule as the system holds it.
    // Without the schedule system the job has no schedule, and OnScheduleChange will not complete
    // it.
    _currentWorkingInfo.Update(spaceId, type, schedules ? schedules->TryGetScheduleByUId(info->uId) : nullptr);
}

void BuildingSystem::DropJob(int scheduleId) {
    // The removal is announced later, and finds no job that it could complete.
    _currentWorkingInfo.Reset();
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->RemoveSchedule(scheduleId);
}

void BuildingSystem::StartWork(const Space& space, WorkingType type, const Wire::PlayerCityWorkingSchedule& schedule) {
    const bool builds = type != WorkingType::REMOVE;
    // FinishWork later decides by this state and not by the job's type, so the two must be set
    // together. The announcement follows both, so that listeners find them in agreement.
    space->BuildingInfo->SetState(type);
    RecordJob(space->SpaceId, type, schedule);
    Announce(space, BuildingAction::None);
    if (builds) Utility::Audio::AudioManagerSoundEngine::Instance()->PlayUISound(SoundIds::EVENTS::UI_BUILDING_UPGRADE);
}

void BuildingSystem::FinishEarly(int scheduleId, const char* warningIfOther) {
    // Without a schedule there is no job left to finish, for instance because its countdown ended
    // before this answer came.
    if (!_currentWorkingInfo.ScheduleInfo) return;
    if (scheduleId != JobScheduleId())
        Debug::LogWarning(warningIfOther);
    else if (const Space space = GetSpaceInfo(_currentWorkingInfo.SpaceId))
        ShowBuildingPackage(*space, space->BuildingInfo->AdditionalInfo + 1);
    // Passes the job's own ids, so it is finished even when the answer named another schedule;
    // just the offer is left out then.
    FinishWork(_currentWorkingInfo.SpaceId, JobScheduleId());
}

void BuildingSystem::FinishWork(int spaceId, int scheduleId) {
    HOTFIX(FinishWork, spaceId, scheduleId);
    // Guards against an end that belongs to other work. Both the space and the schedule must be
    // those of the recorded job.
    if (spaceId != _currentWorkingInfo.SpaceId || scheduleId != JobScheduleId())
        return Debug::LogWarningFormat("unknow building work finish event, currentWork({0},{1}), finishWork({2},{3})",
                                       JobScheduleId(), _currentWorkingInfo.SpaceId, spaceId, scheduleId);
    const Space space = GetSpaceInfo(spaceId);
    if (!space) return Debug::LogErrorFormat("there is no finish work space info, spaceId: {0}", spaceId);

    // Kept in a local so that the choice between Constructed and Upgraded rests on the state from
    // before LevelUp.
    switch (const WorkingType state = space->BuildingInfo->State) {
        case WorkingType::CONSTRUCT:
        case WorkingType::LEVEL_UP:
            space->BuildingInfo->LevelUp();
            // Follows LevelUp because it grants the abilities of the level that the building now
            // has.
            ReachLevel(space, state == WorkingType::CONSTRUCT ? BuildingAction::Constructed : BuildingAction::Upgraded);
            OrvSdk::AppsFlyerEvent::CheckBuildingAppsFlyerEvent();
            break;
        case WorkingType::REMOVE:
            Demolish(space);
            break;
        case WorkingType::NONE:
            Debug::LogError("should not happened here !!!");
            break;
        default:
            throw std::out_of_range("State");
    }
    // Clears the job but leaves its schedule alone. If that schedule is removed later,
    // OnScheduleChange finds no job, so the same work is not completed twice.
    _currentWorkingInfo.Reset();
}

void BuildingSystem::FinishAtOnce(int result, const Wire::PlayerCitySpace* record, BuildingAction action,
                                  const char* errorIfUnheld) {
    if (result != int(EErrorCode::eEC_Success))
        return Debug::LogErrorFormat("should not happen here {0}", Core::EnumName(EErrorCode(result)));
    if (!record) return Debug::LogError("should not happen here, space is null !!");
    const Space space = GetSpaceInfo(record->spaceId);
    if (!space) return Debug::LogError(errorIfUnheld);

    const BuildingInfo& building = *space->BuildingInfo;
    // Copies, because the reference above shows the new values once the space is updated.
    const std::pair before(building.TableId, building.AdditionalInfo);
    space->Update(*record);
    // If an answer to a query has already brought the space from level 3 to 4, both pairs are
    // equal and nothing is granted or announced again. If this is the first news of level 4, they
    // differ and the work goes on.
    if (before == std::pair(building.TableId, building.AdditionalInfo)) return;  // it was told before
    if (!building.BuildingLevelUpSetting)
        return Debug::LogError("should not happen here, BuildingLevelUpSetting is null !!");
    if (!building.BuildingSetting) return Debug::LogError("should not happen here, BuildingSetting is null !!");
    // The update has already raised the level, so nothing is added here, unlike in FinishEarly.
    ShowBuildingPackage(*space, building.AdditionalInfo);
    ReachLevel(space, action);
}

void BuildingSystem::ReachLevel(const Space& space, BuildingAction action) {
    // Grants the new level alone: at level 4, those of levels 1 to 3 were given earlier. It
    // therefore expects to be called once for each level gained.
    GrantAbilities(*space, space->BuildingInfo->AdditionalInfo);
    CheckAndQueryShipyardSpaceInfo(*space);
    HintAtLevel("{MainUI_Instant}", *space->BuildingInfo);
    Announce(space, action);
}

void BuildingSystem::Demolish(const Space& space) {
    // The hint and the withdrawal both read the building that Reset clears, so neither may move
    // below it.
    HintAtLevel("{Building_Demolish_3}", *space->BuildingInfo);
    WithdrawAbilities(*space);
    space->Reset();
    Announce(space, BuildingAction::Destroyed);
}

void BuildingSystem::ShowBuildingPackage(const BuildingSpaceInfo& space, int level) {
    HOTFIX(ShowBuildingPackage, space, level);
    auto* const store = GetOtherSystem<StoreSystem>();
    // A missing store also gives 0, so the return below covers it and the pointer can be used
    // afterwards.
    const int offerId = store ? store->GetBuildingLevelUpCashFlowID(space.BuildingInfo->TableId, level) : 0;
    if (offerId == 0) return;
    store->ForceOpenLimitID(offerId);
    // The window opens only when the store reports a waiting package, not for each offer found.
    if (store->CheckWaitingLimitPackage()) UIManager::Instance()->ShowSeqence(UIName::StorePopUI);
}

void BuildingSystem::CheckAndQueryShipyardSpaceInfo(const BuildingSpaceInfo& space) {
    HOTFIX(CheckAndQueryShipyardSpaceInfo, space);
    const BuildingInfo& building = *space.BuildingInfo;
    // Only the headquarters goes further. ReachLevel runs after the level has changed, so the
    // unlock list is the one for the level just reached.
    if (building.TableId != ConstantDefine::HeadquarterId || !building.BuildingLevelUpSetting) return;
    // The value of a shipyard unlock is used as a space id. The answer arrives in
    // OnRecvSpecifySpaceInfo, which enters the space if it was not held before.
    for (const auto* const unlock : building.BuildingLevelUpSetting->GetUnlockList())
        if (unlock->Type == int(UnlockType::Shipyard)) SendQuerySpaceInfo(unlock->Value1);
}

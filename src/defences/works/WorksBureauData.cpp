/*
 * Builds the picture of the works bureau from a policy and a worker count, splitting the workers
 * into groups. Jobs are sorted under the policies by way of their schedule title, while Economy
 * gets revenue lines instead of jobs. The bonuses start at zero here and are filled in by
 * WorksBureauSystem.
 */
#include "defences/works/WorksBureauData.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "jobs/lines/BaseScheduleInfo.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "ui/text/UIConstantTable.h"

using Subsystems::SystemManagerExtension;

void WorkerData::AttachOnSchedule(std::shared_ptr<ScheduleInfoBind> schedule) {
    HOTFIX(AttachOnSchedule, schedule);
    ScheduleId = schedule->UId;
    // For other jobs, or without a state entry, SpaceId keeps its former value.
    if (schedule->Type == EScheduleType::eCity_Building_Work && !schedule->State.empty()) SpaceId = schedule->State[0];
    _scheduleInfo = std::move(schedule);
}

WorksBureauData::Made WorksBureauData::Alloc(WorkingPolicy policy, int workerCount) {
    HOTFIX_STATIC(WorksBureauData, Alloc, policy, workerCount);
    Made data = Allocate();
    data->ChangePolicy(policy);
    data->_workerCount = workerCount;
    data->PolicyWorkBonus = {};
    data->scheduleTracker = {};

    constexpr int Large = int(WorkerBundle::Large);
    // Only the groups are limited to the range from 0 to SystemMaxWorkerCount; WorkerCount() still
    // answers the number as it came.
    const int grouped =
        std::max(0, std::min(workerCount, TableManager::ParameterSettings::SingleSetting().SystemMaxWorkerCount));
    // Exactly 10 workers stay ten single ones, 11 become one group of ten and one single, and 25
    // become two groups of ten and five singles.
    const int largeGroups = grouped > Large ? grouped / Large : 0;
    data->workers.assign(std::size_t(largeGroups), {data->_policy, WorkerBundle::Large});
    data->workers.insert(data->workers.end(), std::size_t(grouped - largeGroups * Large),
                         {data->_policy, WorkerBundle::Small});
    return data;
}

WorksBureauData::Made WorksBureauData::Alloc(const Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE& response) {
    HOTFIX_STATIC(WorksBureauData, Alloc, response);
    return Alloc(response.worksPolicy.As<WorkingPolicy>(), response.workerCount);
}

WorkingPolicy WorksBureauData::ClassifyWorkingPolicy(MainScheduleTitle title) {
    HOTFIX_STATIC(WorksBureauData, ClassifyWorkingPolicy, title);
    switch (title) {
        case MainScheduleTitle::Building:
        case MainScheduleTitle::PowerTower:
            return WorkingPolicy::CityBuilding;
        case MainScheduleTitle::Research:
            return WorkingPolicy::Research;
        case MainScheduleTitle::Shipyard:
            return WorkingPolicy::Millitary;
        case MainScheduleTitle::Maintenance:
            return WorkingPolicy::Repair;
        default:
            // Jobs with other titles are still collected, in the list of None.
            return WorkingPolicy::None;
    }
}

void WorksBureauData::ChangePolicy(WorkingPolicy policy) {
    HOTFIX(ChangePolicy, policy);
    // A negative value turns into a huge unsigned number, so this one comparison catches both
    // ends: -1 and 7 alike become None.
    _policy = std::size_t(policy) < PolicyCount ? policy : WorkingPolicy::None;
}

WorkerData* WorksBureauData::GetWorkingDataState(WorkerData::WorkerState state) {
    HOTFIX(GetWorkingDataState, state);
    const auto found = std::ranges::find(workers, state, &WorkerData::State);
    // The pointer leads into the vector and is void as soon as the groups are assigned anew or the
    // vector grows.
    return found == workers.end() ? nullptr : &*found;
}

void WorksBureauData::CollectScheduleTrackingInfo(const Subsystems::ISystemManager* manager) {
    HOTFIX(CollectScheduleTrackingInfo, manager);
    // All lists are emptied first, so without a ScheduleSystem or a player no old lines remain.
    for (auto& lines : scheduleTracker) lines.clear();
    if (const auto* const schedules = SystemManagerExtension::GetSubsystem<ScheduleSystem>(manager)) {
        for (const auto& schedule : schedules->GetAllSchedule()) {
            const WorkingPolicy policy = ClassifyWorkingPolicy(ScheduleSystem::GetMainScheduleTitle(schedule->Type));
            scheduleTracker[std::size_t(policy)].push_back(BaseScheduleInfo::GetScheduleInfo(*schedule, false));
        }
    }

    // The assignment replaces the whole list, which loses no job because ClassifyWorkingPolicy
    // never answers Economy.
    if (const auto* const player = SystemManagerExtension::GetSubsystem<PlayerSystem>(manager))
        scheduleTracker[std::size_t(WorkingPolicy::Economy)] = RevenueLines(*player);
}

std::vector<std::shared_ptr<BaseScheduleInfo>> WorksBureauData::RevenueLines(const PlayerSystem& player) {
    HOTFIX_STATIC(WorksBureauData, RevenueLines, player);
    using enum BaseScheduleInfo::IconType;
    std::vector<std::shared_ptr<BaseScheduleInfo>> lines;
    // The order matters: the number of lines made so far, 0 for food up to 3 for uranium, picks
    // the name, so moving or skipping a resource would shift the names.
    for (const auto& [icon, perHour] : {std::pair(Food, player.FoodRevenueAddPerHour()),
                                        {Metal, player.MetalRevenueAddPerHour()},
                                        {Oil, player.OilRevenueAddPerHour()},
                                        {Uranium, player.UraniumRevenueAddPerHour()}})
        lines.push_back(std::make_shared<EconomyScheduleInfo>(
            UIConstantTable::WorksResourceBonusUIKeys().GetEnumNameByIndex(int(lines.size())),
            ORVUtility::ConvertIntToStringWithCommas(perHour), icon));
    return lines;
}

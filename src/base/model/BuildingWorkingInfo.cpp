/*
 * Fills and clears the record of the builders' current work. The constructor and the Update that
 * takes a wire record both end in the Update with separate values, so a new field needs setting
 * only there.
 */
#include "base/model/BuildingWorkingInfo.h"

#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/HomeBase.h"

BuildingWorkingInfo::BuildingWorkingInfo(const Wire::PlayerCityWorking& working,
                                         std::shared_ptr<ScheduleInfoBind> scheduleInfo) {
    Update(working, std::move(scheduleInfo));
}

void BuildingWorkingInfo::Update(const Wire::PlayerCityWorking& working,
                                 std::shared_ptr<ScheduleInfoBind> scheduleInfo) {
    HOTFIX(Update, working, scheduleInfo);
    Update(working.spaceId, working.type, std::move(scheduleInfo));
}

void BuildingWorkingInfo::Update(int spaceId, Wire::PlayerCityWorkingType type,
                                 std::shared_ptr<ScheduleInfoBind> scheduleInfo) {
    HOTFIX(Update, spaceId, type, scheduleInfo);
    SpaceId = spaceId;
    Type = type;
    ScheduleInfo = std::move(scheduleInfo);
}

void BuildingWorkingInfo::Reset() {
    // Assigning a fresh object restores the defaults from the class and lets go of the shared
    // schedule.
    HOTFIX(Reset);
    *this = {};
}

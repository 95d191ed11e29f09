/*
 * Finds a timed job in the schedule system and filters change events for one job.
 */
#include "views/progress/ScheduleLookup.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"

std::shared_ptr<ScheduleInfoBind> FindSchedule(int scheduleId) {
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    return schedules ? schedules->TryGetScheduleByUId(scheduleId) : nullptr;
}

bool IsScheduleNews(const ScheduleListChangeEvent& event, int scheduleId) {
    // Removal does not count, so displays keep the job they hold.
    return event.ScheduleId == scheduleId && event.Action != ScheduleListChangeEvent::ActionType::Remove;
}

#include "views/progress/ScheduleLookup.h"

#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "research/schedules/ScheduleListEvents.h"
#include "research/schedules/ScheduleSystem.h"

using Subsystems::SystemManager;
using Subsystems::SystemManagerExtension;

std::shared_ptr<ScheduleInfoBind> FindSchedule(int scheduleId) {
    const auto* const schedules =
        SystemManagerExtension::GetSubsystem<ScheduleSystem>(SystemManager::Instance(), SubsystemType::ScheduleSystem);
    return schedules ? schedules->TryGetScheduleByUId(scheduleId) : nullptr;
}

bool IsScheduleNews(const ScheduleListChangeEvent& event, int scheduleId) {
    return event.ScheduleId == scheduleId && event.Action != ScheduleListChangeEvent::ActionType::Remove;
}

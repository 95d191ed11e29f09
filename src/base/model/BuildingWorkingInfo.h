/*
 * Holds where the builders work, what kind of work it is and the schedule that times it. Update
 * replaces all three together; the defaults, which Reset brings back, stand for no work.
 */
#pragma once

#include <memory>

#include "protocol/messages/Records.h"

class ScheduleInfoBind;

/// The one job of the home port's builders, or none.
class BuildingWorkingInfo {
public:
    BuildingWorkingInfo() = default;
    BuildingWorkingInfo(const Wire::PlayerCityWorking& working, std::shared_ptr<ScheduleInfoBind> scheduleInfo);

    int SpaceId = -1;
    Wire::PlayerCityWorkingType Type = Wire::PlayerCityWorkingType::NONE;
    std::shared_ptr<ScheduleInfoBind> ScheduleInfo;

    void Update(const Wire::PlayerCityWorking& working, std::shared_ptr<ScheduleInfoBind> scheduleInfo);
    void Update(int spaceId, Wire::PlayerCityWorkingType type, std::shared_ptr<ScheduleInfoBind> scheduleInfo);
    void Reset();
};

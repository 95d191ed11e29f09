#pragma once

#include <memory>
#include <vector>

#include "app/subsystems/SubsystemBase.h"
#include "research/schedules/ScheduleInfoBind.h"

/// The player's timed jobs. The game does not have this subsystem yet, so whoever asks for it gets null.
class ScheduleSystem : public Subsystems::SubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::ScheduleSystem;

    using Schedule = std::shared_ptr<ScheduleInfoBind>;

    ScheduleSystem() : SubsystemBase(SystemId) {}

    /// Null for an unknown id.
    virtual Schedule TryGetScheduleByUId(int uid) const = 0;
    /// The marches of all troops and rallies. Troops without a job of their own follow, each with a job of id 0.
    virtual void GetTroopScheduleList(std::vector<Schedule>& list) const = 0;
};

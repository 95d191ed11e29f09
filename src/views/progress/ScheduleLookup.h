#pragma once

#include <memory>

class ScheduleInfoBind;
class ScheduleListChangeEvent;

/// The player's timed job of this id, or null.
std::shared_ptr<ScheduleInfoBind> FindSchedule(int scheduleId);
/// Whether this is the job that came or changed.
bool IsScheduleNews(const ScheduleListChangeEvent& event, int scheduleId);

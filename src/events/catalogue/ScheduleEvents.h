#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"

class ScheduleInfoBind;

// When these arrive, the schedule subsystem holds the schedule no longer.

/// A schedule fell due that is no research and belongs neither to a part nor to ships.
EVENT(NotifyDueScheduleEvent, (std::shared_ptr<ScheduleInfoBind>)scheduleInfo);

/// Ships were produced, upgraded or repaired, or left the shelter.
EVENT(NotifyShipDueScheduleEvent, (std::shared_ptr<ScheduleInfoBind>)scheduleInfo);

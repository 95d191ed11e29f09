#pragma once

#include "core/types/EnumNames.h"
#include "events/bus/DeclareEvent.h"

/// All timed jobs of the player were loaded.
EVENT(ScheduleListInitializeEvent);

/// A timed job came, went or changed.
class ScheduleListChangeEvent : public CommonUtility::EventSystem::EventBase<ScheduleListChangeEvent> {
public:
    NESTED_NAMED_ENUM(ActionType, Add = 0, Remove = 1, DataUpdate = 2);

    EVENT_FIELDS(Allocate, ScheduleListChangeEvent, (int)ScheduleId, (int)ScheduleType, (ActionType)Action)
};

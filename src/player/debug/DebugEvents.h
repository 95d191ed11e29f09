#pragma once

#include "events/bus/DeclareEvent.h"

enum class UIName : int;

/// Counts towards hiding the developers' window of this name.
EVENT_MADE_BY(Alloc, EventDebugModeRequest, (UIName)Name);

/// Asks for a developers' window: to be shown or hidden as `State` says, or with Toggle and a true state to change.
class EventUIOpenRequest : public CommonUtility::EventSystem::EventBase<EventUIOpenRequest> {
public:
    enum class Mode { Normal = 0, Toggle = 1 };

    EVENT_FIELDS(Alloc, EventUIOpenRequest, (bool)State, (Mode)StateMode, (UIName)Name)
};

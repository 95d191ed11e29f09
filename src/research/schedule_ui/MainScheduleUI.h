#pragma once

#include "core/types/EnumNames.h"
#include "events/bus/DeclareEvent.h"
#include "events/component/BaseComponent.h"

/// The categories of the schedule bar.
NAMED_ENUM(ShowScheduleType, Hide = -1, Growing = 0, Military = 1, Special = 2, Troop = 3);

/// Asks the main HUD to open a category of its schedule bar.
EVENT(MainScheduleUIToggleEvent, (ShowScheduleType)ScheduleType);

/// The main HUD's list of timed jobs. It is not built yet: no template has one, and the log says so if one is asked.
class MainScheduleUI : public BaseComponent {
public:
    /// The type is a ShowScheduleType.
    void ShowSchedule(int type, bool animation);
    void Refresh();
};

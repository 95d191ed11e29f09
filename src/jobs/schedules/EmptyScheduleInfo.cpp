/*
 * Supplies what a line of the schedule bar does when no job of its kind runs: it counts as idle,
 * offers a Goto button and sends taps to ScheduleAction. The general line is steered by its job
 * type, the shipyard line by its space.
 */
#include "jobs/schedules/EmptyScheduleInfo.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleAction.h"
#include "protocol/messages/HomeBase.h"

ScheduleButtonType EmptyScheduleInfo::GetButtonType(int vipFreeTime) const {
    HOTFIX(GetButtonType, vipFreeTime);
    return ScheduleButtonType::Goto;
}

bool EmptyScheduleInfo::IsIdleSchedule() const {
    HOTFIX(IsIdleSchedule);
    return true;
}

void EmptyScheduleInfo::OnBarClick() {
    HOTFIX(OnBarClick);
    ScheduleAction::Goto(_scheduleType);
}

void EmptyScheduleInfo::OnButtonClick(int vipFreeTime) {
    HOTFIX(OnButtonClick, vipFreeTime);
    // The call is virtual, so the button of a shipyard line leads to its own space without a
    // second override.
    OnBarClick();
}

std::string EmptyScheduleInfo::GetFocusPluginName() const {
    HOTFIX(GetFocusPluginName);
    return _scheduleType == EScheduleType::eCity_Building_Work ? FocusNameOfBuilders() : "";
}

// ScheduleAction::Goto does nothing for eProduce_Ship, which is why OnBarClick is overridden to go
// by space.
ShipyardEmptyScheduleInfo::ShipyardEmptyScheduleInfo(int spaceID)
    : EmptyScheduleInfo(EScheduleType::eProduce_Ship), _spaceID(spaceID) {}

void ShipyardEmptyScheduleInfo::OnBarClick() {
    HOTFIX(OnBarClick);
    ScheduleAction::GotoSpace(_spaceID);
}

std::string ShipyardEmptyScheduleInfo::GetFocusPluginName() const {
    HOTFIX(GetFocusPluginName);
    return FocusNameOfShipyard(_spaceID);
}

std::string ShipyardEmptyScheduleInfo::GetHintContent() const {
    HOTFIX(GetHintContent);
    return HintContentOfShipyard(_spaceID);
}

std::string ShipyardEmptyScheduleInfo::GetButtonPluginName() const {
    HOTFIX(GetButtonPluginName);
    // Space 12 gives "Mainschedule_Shipyard12".
    return Core::Format("Mainschedule_Shipyard{0}", _spaceID);
}

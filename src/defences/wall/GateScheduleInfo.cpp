/*
 * Shows the gate as one line among the timed jobs. Progress and time are read from the shared
 * GateBind at each call, so the line follows a new record without being rebuilt.
 */
#include "defences/wall/GateScheduleInfo.h"

#include "app/CommonNames.h"
#include "core/text/ORVUtility.h"
#include "defences/wall/GateBind.h"
#include "engine/script/Hotfix.h"
#include "ui/windows/UIManager.h"

namespace {

void ShowWallRepair() {
    UIManager::Instance()->Show(UIName::CityWallRepair, false);
}

}  // namespace

// The line shares ownership, so the gate lives at least as long as the line, and it can only read
// it.
GateScheduleInfo::GateScheduleInfo(std::shared_ptr<const GateBind> gate) : _gateBind(std::move(gate)) {
    NameKey = "{UI_Gate_10008}";
    IconIndex = IconType::GateBurning;
}

float GateScheduleInfo::GetPercent() const {
    HOTFIX(GetPercent);
    return _gateBind->remainPercent();
}

std::int64_t GateScheduleInfo::GetRemainTime() const {
    HOTFIX(GetRemainTime);
    return _gateBind->remainTime();
}

std::string GateScheduleInfo::GetRemainTimeString() const {
    HOTFIX(GetRemainTimeString);
    // The seconds are passed on unclamped and are negative once the end has passed.
    return ORVUtility::SecondsToRemainingTimeString(_gateBind->remainTime());
}

ScheduleButtonType GateScheduleInfo::GetButtonType(int vipFreeTime) const {
    HOTFIX(GetButtonType, vipFreeTime);
    return ScheduleButtonType::Goto;
}

int GateScheduleInfo::GetBarColorIndex() const {
    HOTFIX(GetBarColorIndex);
    return 1;
}

void GateScheduleInfo::OnBarClick() {
    HOTFIX(OnBarClick);
    ShowWallRepair();
}

void GateScheduleInfo::OnButtonClick(int vipFreeTime) {
    HOTFIX(OnButtonClick, vipFreeTime);
    ShowWallRepair();
}

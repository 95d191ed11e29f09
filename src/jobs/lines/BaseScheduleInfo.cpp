/*
 * Supplies the neutral answers of a schedule line: no progress, no time, no button and taps
 * without effect. Derived lines override what they need, as EconomyScheduleInfo does with the
 * remaining time.
 */
#include "jobs/lines/BaseScheduleInfo.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"

int BaseScheduleInfo::TroopIconIndex() const {
    HOTFIX(TroopIconIndex);
    return -1;
}

int BaseScheduleInfo::FrontIconIndex() const {
    HOTFIX(FrontIconIndex);
    return -1;
}

// Ignores both arguments here, so getAttr may be empty.
float BaseScheduleInfo::GetNoPolicyPercent(float bonus, const AttributeReader& getAttr) const {
    HOTFIX(GetNoPolicyPercent, bonus, getAttr);
    return 0;
}

float BaseScheduleInfo::GetPercent() const {
    HOTFIX(GetPercent);
    return 0;
}

std::string BaseScheduleInfo::GetRemainTimeString() const {
    HOTFIX(GetRemainTimeString);
    return {};
}

std::int64_t BaseScheduleInfo::GetRemainTime() const {
    HOTFIX(GetRemainTime);
    return 0;
}

// True by default, so a derived line that only overrides GetButtonType gets a button that can be
// pressed.
bool BaseScheduleInfo::GetButtonInteractable() const {
    HOTFIX(GetButtonInteractable);
    return true;
}

ScheduleButtonType BaseScheduleInfo::GetButtonType(int vipFreeTime) const {
    HOTFIX(GetButtonType, vipFreeTime);
    return ScheduleButtonType::None;
}

bool BaseScheduleInfo::IsIdleSchedule() const {
    HOTFIX(IsIdleSchedule);
    return false;
}

int BaseScheduleInfo::GetBarColorIndex() const {
    HOTFIX(GetBarColorIndex);
    return 0;
}

bool BaseScheduleInfo::IsCanUseVipFreeTime() const {
    HOTFIX(IsCanUseVipFreeTime);
    return false;
}

bool BaseScheduleInfo::IsShowShip() const {
    HOTFIX(IsShowShip);
    return false;
}

int BaseScheduleInfo::GetShipCount() const {
    HOTFIX(GetShipCount);
    return 0;
}

void BaseScheduleInfo::OnBarClick() {
    HOTFIX(OnBarClick);
}

void BaseScheduleInfo::OnButtonClick(int vipFreeTime) {
    HOTFIX(OnButtonClick, vipFreeTime);
}

std::string BaseScheduleInfo::GetFocusPluginName() const {
    HOTFIX(GetFocusPluginName);
    return {};
}

std::string BaseScheduleInfo::GetHintContent() const {
    HOTFIX(GetHintContent);
    return {};
}

std::string BaseScheduleInfo::GetButtonPluginName() const {
    HOTFIX(GetButtonPluginName);
    return {};
}

// Space 2 gives "Mainschedule_Shipyard_Empty2". The tutorial looks lines up by this text, so
// changing it breaks the match.
std::string BaseScheduleInfo::FocusNameOfShipyard(int spaceID) {
    return Core::Format("Mainschedule_Shipyard_Empty{0}", spaceID);
}

std::string BaseScheduleInfo::HintContentOfShipyard(int spaceID) {
    return Core::Format("Mainschedule_ShipyardInfo{0}", spaceID);
}

// The fields belong to the base class, so they are assigned here and not in an initializer list.
// They replace the idle defaults.
EconomyScheduleInfo::EconomyScheduleInfo(std::string name, std::string status, IconType type) {
    NameKey = std::move(name);
    StatusKey = std::move(status);
    IconIndex = type;
}

// Returns the key as it stands, while GetRemainTime stays 0; the text must not be read as a time.
std::string EconomyScheduleInfo::GetRemainTimeString() const {
    HOTFIX(GetRemainTimeString);
    return StatusKey;
}

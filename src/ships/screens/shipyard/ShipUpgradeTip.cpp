/*
 * Shows the ships of one job with their level, icon, remaining time and progress. RefreshView
 * takes the job and enables the component; OnFrame then reads the time from the shared schedule,
 * so the countdown needs no further calls.
 */
#include "ships/screens/shipyard/ShipUpgradeTip.h"

#include "core/text/ORVUtility.h"
#include "engine/template/Operations.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "ships/ShipSystem.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(ShipUpgradeTip);
ENGINE_OPERATION(ShipUpgradeTip, RefreshView);

void ShipUpgradeTip::RefreshView(const std::shared_ptr<ShipScheduleInfo>& work,
                                 const std::shared_ptr<ScheduleInfoBind>& schedule) {
    _shipInfo = work->ShipInfo;
    _scheduleInfo = schedule;
    // OnFrame disables the component when it has no schedule, so a new job has to enable it again.
    SetEnabled(true);
    _amount->SetText("x " + ORVUtility::ConvertIntToStringWithCommas(_shipInfo->Count()));
    const auto* const ship = TableManager::ShipSettings::Get(_shipInfo->ShipId);
    // For an unknown ship the level and icon stay as they were, while the amount is already new
    // and the time runs on.
    if (!ship) return;
    _level->SetText(std::to_string(ship->Level));
    if (ship->IconResourcesSetting2()) ImageLoader::Load(ship->Icon2Path(), _icon.Get());
}

void ShipUpgradeTip::OnFrame() {
    if (!_scheduleInfo) return SetEnabled(false);
    _leftTime->SetText(ORVUtility::SecondsToRemainingTimeString(_scheduleInfo->RemainingTime()));
    _processBar->SetValue(_scheduleInfo->PassedTimeFinalPercantage());
}

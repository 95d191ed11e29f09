/*
 * Gathers what a progress bar needs from a ship stack and its schedule, neither of which may be
 * null. The later initialisers read scheduleInfo because the schedule argument has already been
 * moved from.
 */
#include "ships/ShipProgressInfo.h"

#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/HomeBase.h"
#include "tables/ships/ShipSettings.h"

ShipProgressInfo::ShipProgressInfo(std::shared_ptr<ShipSetInfo> shipInfo, std::shared_ptr<ScheduleInfoBind> schedule)
    : scheduleInfo(std::move(schedule)),
      ManufactureType(scheduleInfo->Type == EScheduleType::eUpgrade_Ship ? ShipManufactureType::Upgrade
                                                                         : ShipManufactureType::Produce),
      _shipInfo(std::move(shipInfo)),
      _scheduleId(scheduleInfo->UId),
      _state(NormalScheduleInfo(scheduleInfo, true).StatusKey) {
    // Without a table row the icon id stays 0.
    if (const auto* const ship = TableManager::ShipSettings::Get(ShipId())) _typeIconResourceId = ship->IconResources2;
}

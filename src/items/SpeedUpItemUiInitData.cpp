/*
 * Copies the march into the data, because the player's own schedules cannot supply it; scheduleID
 * stays 0.
 */
#include "items/SpeedUpItemUiInitData.h"

#include "protocol/messages/HomeBase.h"

SpeedUpItemUiInitData::SpeedUpItemUiInitData(const BaseSchedule& march, std::uint64_t playerId, int troopId)
    : schedule(march), scheduleType(EScheduleType::eTroop), playerID(playerId), troopID(troopId) {}

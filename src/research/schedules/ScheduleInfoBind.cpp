/*
 * Treats troop and rally jobs alike as those of world troops.
 */
#include "research/schedules/ScheduleInfoBind.h"

#include "protocol/messages/HomeBase.h"

bool ScheduleInfoBind::IsWorldTroop() const {
    return Type == EScheduleType::eTroop || Type == EScheduleType::eRally;
}

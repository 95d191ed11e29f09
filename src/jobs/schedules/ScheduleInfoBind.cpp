/*
 * Turns the server's record of a job into the client's object and answers simple questions about
 * its kind, its price in gold and its faults.
 */
#include "jobs/schedules/ScheduleInfoBind.h"

#include "core/log/Debug.h"
#include "protocol/messages/HomeBase.h"
#include "services/time/WireTime.h"
#include "tables/Formula.h"

ScheduleInfoBind::ScheduleInfoBind(const Wire::ScheduleInfo& info) : UId(info.uId) {
    UpdateData(info);
}

// The id stays as it is because ScheduleSystem files the job under it.
void ScheduleInfoBind::UpdateData(const Wire::ScheduleInfo& info) {
    Type = EScheduleType(info.type.Value());
    // The server sends the start as an offset, which is added to a fixed base to get the stored
    // date.
    StartDate = std::int64_t(info.startTimeOffset) + Utility::Time::WireTimeStart;
    Duration = info.duration;
    Truncation = info.truncation;
    Cutting = info.cutting;
    WorkCutting = info.workCutting;
    GuildHelp = info.guildHelpFlag;
    State = info.state;
}

void ScheduleInfoBind::ReportOnce(std::string_view fault) const {
    // The flag is set in the same step as it is read, and it belongs to this object, not to the
    // id.
    if (!std::exchange(_isReported, true)) CommonUtility::Debug::LogError(fault, CommonUtility::LogTag::EventSystem);
}

bool ScheduleInfoBind::IsWorldTroop() const {
    return Type == EScheduleType::eTroop || Type == EScheduleType::eRally;
}

bool ScheduleInfoBind::CanUseVipFreeTime() const {
    return Type == EScheduleType::eCity_Building_Work || Type == EScheduleType::eResearch;
}

int ScheduleInfoBind::RemainingTimeToGold() const {
    return Formula::WorkTimeToGold(RemainingTime());
}

#pragma once

#include <string_view>
#include <vector>

#include "jobs/lines/BaseSchedule.h"

enum class EScheduleType : std::int32_t;

namespace ProtocolDefine {
struct ScheduleInfo;
}

/// One of the player's timed jobs, as the server runs it.
class ScheduleInfoBind : public BaseSchedule {
public:
    ScheduleInfoBind() = default;
    explicit ScheduleInfoBind(const ProtocolDefine::ScheduleInfo& info);
    /// Hands a countdown of one's own to those who take a job.
    ScheduleInfoBind(std::int32_t uid, const BaseSchedule& schedule, EScheduleType type)
        : BaseSchedule(schedule), UId(uid), Type(type) {}

    std::int32_t UId = 0;
    EScheduleType Type{};
    std::vector<std::int32_t> State;  ///< depends on the type: the troop and its rally, the space of a building
    bool GuildHelp = false;           ///< the alliance may be asked for help

    /// Takes everything but the id.
    void UpdateData(const ProtocolDefine::ScheduleInfo& info);

    /// A march of troops on the world map.
    bool IsWorldTroop() const;
    /// The player's free speed-up time can finish it.
    bool CanUseVipFreeTime() const;
    int RemainingTimeToGold() const;
    /// Logs what is wrong with the job, but nothing after the first time: lists are built anew again and again.
    void ReportOnce(std::string_view fault) const;

private:
    mutable bool _isReported = false;
};

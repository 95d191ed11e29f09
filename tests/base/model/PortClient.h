#pragma once

#include "base/model/BuildingSystem.h"
#include "events/bus/EventSystem.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/HomeBase.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/rules/base/City.h"

namespace Standin {

/// A player at home, with the names of what the tables give his port.
class PortClient : public HomeClient {
protected:
    static constexpr int Headquarters = 10001, Gate = 10003, Laboratory = 10005, Shipyard = 10006, Farm = 10015,
                         Workshop = 10019;
    static constexpr int HeadquartersSpace = 1, LaboratorySpace = 4, GateSpace = 8, TowerSpace = 9, FarmSpace = 31;

    static BuildingSystem& Port() { return Get<BuildingSystem>(); }
    static ScheduleSystem& Schedules() { return Get<ScheduleSystem>(); }
    static PlayerSystem& Me() { return Get<PlayerSystem>(); }
    static auto& Bus() { return CommonUtility::EventSystem::EventSystem::Instance(); }

    void SetLevel(int spaceId, int level) {
        Command("pm setcitybuildinglevel " + std::to_string(spaceId) + " " + std::to_string(level));
    }
    /// For the server alone, which ends the jobs that are due.
    void Jump(int seconds) {
        server.Jump(std::chrono::seconds(seconds));
        Settle();
    }
    template <class Request>
    void Spoil(Fault fault) {
        server.Spoil(Request::Schema.messageId, fault);
    }
    /// The server tells of a job of 1000 s, from now on.
    ScheduleSystem::Schedule AddJob(int uid, EScheduleType type, std::vector<int> state = {}) {
        Wire::MSG_GS2CL_MODIFY_SCHEDULE_NOTIFY notice;
        notice.schedule = std::make_shared<Wire::ScheduleInfo>();
        notice.schedule->uId = uid;
        notice.schedule->type = int(type);
        notice.schedule->startTimeOffset = OnServer().Now();
        notice.schedule->duration = 1000;
        notice.schedule->state = std::move(state);
        Hear(notice);
        return Schedules().TryGetScheduleByUId(uid);
    }
    void Due(int uid) {
        Wire::MSG_GS2CL_DUE_SCHEDULE_NOTIFY notice;
        notice.ScheduleUid = uid;
        Hear(notice);
        world.Step(0);
    }
    /// What was logged since the last call.
    std::vector<std::string> Complaints() { return std::exchange(world.complaints, {}); }
};

}  // namespace Standin

#pragma once

#include <memory>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/types/OrderedMap.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/Forward.h"
#include "tables/items/ItemTypes.h"

/// The groups of the schedule bar. Max stands for none.
NAMED_ENUM(MainScheduleTitle, Building = 0, Research = 1, Shipyard = 2, Shelter = 3, PowerTower = 4, Maintenance = 5,
           Gate = 6, Troop = 7, GoldenQuest = 8, Max = 9);

/// The player's timed jobs. Whoever gets one in an answer of the server hands it in here; only the server ends one.
/// Every change is announced with a ScheduleListChangeEvent, and a job that fell due then with the event of its kind.
class ScheduleSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::ScheduleSystem;

    using Schedule = std::shared_ptr<ScheduleInfoBind>;

    ScheduleSystem();

    /// Answers the record that was there already, brought up to date; null for a new job and without one.
    Schedule AddOrUpdateSchedule(const std::shared_ptr<Wire::ScheduleInfo>& info);
    void RemoveSchedule(int uid);
    void RemoveSchedule(Schedule info);

    // The first that matches, or null.
    Schedule TryGetScheduleByUId(int uid) const;
    Schedule TryGetScheduleByType(EScheduleType type) const;
    /// One whose state begins with these values.
    Schedule TryGetScheduleByTypeAndState(EScheduleType type, const std::vector<std::int32_t>& state) const;
    /// In the order of their arrival, but a new job takes the place that was freed last.
    std::vector<Schedule> GetAllSchedule() const;
    /// The marches of all troops and rallies. Troops without a job of their own follow, each with a job of id 0.
    void GetTroopScheduleList(std::vector<Schedule>& list);

    /// Of the items that speed up this kind of job alone.
    static EItemType GetSpeedUpItemType(EScheduleType type);
    static bool IsUseGeneralSpeedUp(EScheduleType type);
    static MainScheduleTitle GetMainScheduleTitle(EScheduleType type);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnLoadSchedules(const Wire::MSG_GS2CL_LOAD_SCHEDULES_RESPONSE& response);
    void OnDueSchedule(const Wire::MSG_GS2CL_DUE_SCHEDULE_NOTIFY& notify);
    void OnModifySchedule(const Wire::MSG_GS2CL_MODIFY_SCHEDULE_NOTIFY& notify);

    Core::OrderedMap<int, Schedule> _schedule;
    bool _initializeDataOnce = false;  ///< the load was asked for on this connection
};

#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "core/memory/RefCountedObject.h"
#include "core/types/EnumNames.h"
#include "protocol/messages/Forward.h"

class BaseScheduleInfo;
class PlayerSystem;
class ScheduleInfoBind;
enum class MainScheduleTitle : int;
enum class WorkingPolicy : std::int32_t;

namespace Subsystems {
class ISystemManager;
}

/// How many workers a group stands for.
NAMED_ENUM(WorkerBundle, Small = 1, Large = 10);

/// A group of workers.
class WorkerData {
public:
    NESTED_NAMED_ENUM(WorkerState, None = 0, Moving = 1, Working = 2, Idle = 3, ChangePolicy = 4);

    WorkerData(WorkingPolicy policy, WorkerBundle bundle) : Policy(policy), WorkerCount(int(bundle)), Bundle(bundle) {}

    WorkingPolicy Policy;
    int WorkerCount;
    WorkerBundle Bundle;
    WorkerState State = WorkerState::None;
    int SpaceId = 0;  ///< of the building that it works on
    int ScheduleId = 0;

    const std::shared_ptr<ScheduleInfoBind>& ScheduleInfo() const { return _scheduleInfo; }
    void AttachOnSchedule(std::shared_ptr<ScheduleInfoBind> schedule);

private:
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
};

/// The workers and their policy, as of one answer of the server.
class WorksBureauData : public Utility::MemoryManagement::RefCountedObject<WorksBureauData> {
public:
    using Made = Utility::MemoryManagement::Counted<WorksBureauData>;
    static constexpr std::size_t PolicyCount = 7;

    static Made Alloc(WorkingPolicy policy, int workerCount);
    static Made Alloc(const Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE& response);
    /// The policy that speeds up such jobs.
    static WorkingPolicy ClassifyWorkingPolicy(MainScheduleTitle title);
    /// A line for each resource with its revenue, which Economy raises.
    static std::vector<std::shared_ptr<BaseScheduleInfo>> RevenueLines(const PlayerSystem& player);

    /// Always an index of the arrays below: an unknown one counts as None.
    WorkingPolicy Policy() const { return _policy; }
    void ChangePolicy(WorkingPolicy policy);
    int WorkerCount() const { return _workerCount; }

    /// In tens, once there are more than ten, and the rest one by one.
    std::vector<WorkerData> workers;
    /// The first group in this state, or null.
    WorkerData* GetWorkingDataState(WorkerData::WorkerState state);

    /// What each policy would give; 0.15 is 15 %.
    std::array<float, PolicyCount> PolicyWorkBonus{};

    /// The running jobs by the policy that speeds them up; Economy has a line for each resource.
    std::array<std::vector<std::shared_ptr<BaseScheduleInfo>>, PolicyCount> scheduleTracker;
    /// Fills it anew for the player of this manager.
    void CollectScheduleTrackingInfo(const Subsystems::ISystemManager* manager);

private:
    WorkingPolicy _policy{};
    int _workerCount = 0;
};

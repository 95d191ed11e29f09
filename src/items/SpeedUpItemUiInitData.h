#pragma once

#include <cstdint>
#include <optional>

#include "engine/object/Data.h"
#include "jobs/lines/BaseSchedule.h"

enum class EItemType : std::int32_t;
enum class EScheduleType : std::int32_t;

/// Opens the speed-up window for a timed job.
struct SpeedUpItemUiInitData : Engine::Data {
    /// One of the player's own.
    SpeedUpItemUiInitData(int scheduleId, EScheduleType type) : scheduleID(scheduleId), scheduleType(type) {}
    /// The march of another member of a rally, which the player's schedules do not hold.
    SpeedUpItemUiInitData(const BaseSchedule& march, std::uint64_t playerId, int troopId);

    EItemType itemType{};  ///< of the items to offer; eUNKNOWN for those that suit the job
    int storeNumber = 1;   ///< the store whose items are on offer
    int scheduleID = 0;
    std::optional<BaseSchedule> schedule;
    EScheduleType scheduleType;  ///< with eTroop the end of the job also closes the troop's window
    std::uint64_t playerID = 0;
    int troopID = 0;
};

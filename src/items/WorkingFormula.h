#pragma once

#include <cstdint>

namespace Subsystems {
class ISystemManager;
}
namespace TableManager {
class ManufactureSetting;
}

/// How long the player's jobs take, and what it costs him to have them done at once. An attribute is one of the work
/// bonuses of AttributeType; times are in seconds. The player is the one of the given manager; null stands for the
/// application's own.
class WorkingFormula {
public:
    using Manager = const Subsystems::ISystemManager*;

    /// 1.25 for a quarter faster.
    static float TotalWorkTimeBonus(int attribute, Manager usedSystem = nullptr);
    static std::int64_t RemainingWorkTime(int attribute, std::int64_t requireTime, Manager usedSystem = nullptr);

    /// For the time and for all that he lacks of the materials; 0 while there is no player or no inventory.
    static int FinishAtOnceGold(int attribute, const TableManager::ManufactureSetting& requirement,
                                Manager usedSystem = nullptr);
    /// The amounts are those that lack.
    static int FinishAtOnceGold(std::int64_t food, std::int64_t oil, std::int64_t metal, std::int64_t uranium,
                                std::int64_t workTime);
};

// What repairing ships takes, and which of them to choose.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>

class ShipSet;

namespace RepairPlan {

/// Counts by ship id.
using Selection = std::map<int, int>;
/// Food, metal, oil and uranium.
using Resources = std::array<std::int64_t, 4>;

std::int64_t CountOf(const Selection& ships);

struct RequirementData {
    Resources needs{};
    std::int64_t needSec = 0;          ///< with the player's bonus
    std::int64_t needSecOriginal = 0;  ///< as the tables have it
};

/// A share of the resources that building the ships took, and the same time.
RequirementData RequirementOf(const Selection& ships);
/// For the time, and for what the player lacks.
int GoldToRepairAtOnce(const RequirementData& requirement, const Resources& owned);

/// As many as the capacity holds, those of the highest levels first; with a budget only what that pays for.
Selection Select(const ShipSet& damaged, int capacity, const std::optional<Resources>& budget);

}  // namespace RepairPlan

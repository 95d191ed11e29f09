/*
 * Works out what a repair costs and which damaged ships to take. Select fills a Selection from the
 * highest level down, within the capacity and, if given, a budget; RequirementOf turns a Selection
 * into resources and time, and GoldToRepairAtOnce turns those into gold. Both Select and
 * RequirementOf start from the building costs in the tables and take the same share of them. No
 * state is kept between calls.
 */
#include "base/repair/RepairPlan.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "core/types/ToInteger.h"
#include "items/WorkingFormula.h"
#include "player/system/AttributeType.h"
#include "ships/ShipSet.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/ships/ShipSettings.h"

namespace RepairPlan {
namespace {

// The order serves as array index and must match the item types counted from eFOOD.
enum Resource : std::size_t { Food, Metal, Oil, Uranium, ResourceCount };

float RepairShare() {
    return TableManager::ParameterSettings::SingleSetting().ShipFixRequirement_1;
}

/// Of building one such ship; other materials do not count.
Resources ResourcesToBuild(const TableManager::ShipSetting& ship) {
    Resources resources{};
    const auto* const requirement = ship.RequirementSetting1();
    // The offset from eFOOD is cast to an unsigned type, so an id below eFOOD wraps to a huge
    // number and one comparison rejects ids on both sides.
    if (const auto materials = requirement ? requirement->GetMeterialList() : nullptr)
        for (const auto* const material : *materials)
            if (const auto resource = std::size_t(material->ItemID - int(EItemType::eFOOD)); resource < ResourceCount)
                resources[resource] += material->ItemAmount;
    return resources;
}

/// Answers for how many of the wanted ships the funds suffice, and takes their price.
int PayFor(const TableManager::ShipSetting& ship, int wanted, std::array<float, ResourceCount>& funds) {
    // Skips resources the ship hardly needs, which also avoids dividing by zero. Their price stays
    // 0, so nothing is taken for them below.
    constexpr float Negligible = 0.0001f;
    std::array<float, ResourceCount> price{};
    const Resources toBuild = ResourcesToBuild(ship);
    // Each resource can only lower the count. With 10 wanted, 100 food at 30 each allows 3, then
    // 50 metal at 25 each allows 2, so 2 are paid for. The clamp needs wanted to be 0 or more.
    int count = wanted;
    for (std::size_t resource = 0; resource < ResourceCount; ++resource) {
        const float each = float(toBuild[resource]) * RepairShare();
        if (std::abs(each) < Negligible) continue;
        price[resource] = each;
        count = std::clamp(Core::RoundDown(funds[resource] / each), 0, count);
    }
    // Waits for the final count: paying inside the first loop would charge the early resources for
    // ships that a later one rules out.
    for (std::size_t resource = 0; resource < ResourceCount; ++resource)
        funds[resource] -= float(count) * price[resource];
    return count;
}

}  // namespace

std::int64_t CountOf(const Selection& ships) {
    std::int64_t total = 0;
    for (const auto& [shipId, count] : ships) total += count;
    return total;
}

RequirementData RequirementOf(const Selection& ships) {
    RequirementData requirement;
    for (const auto& [shipId, count] : ships) {
        const auto* const ship = TableManager::ShipSettings::Get(shipId);
        if (!ship || !ship->RequirementSetting1()) continue;
        requirement.needSecOriginal += std::int64_t(count) * ship->RequirementSetting1()->RequirementTime;
        const Resources each = ResourcesToBuild(*ship);
        for (std::size_t resource = 0; resource < ResourceCount; ++resource)
            requirement.needs[resource] += count * each[resource];
    }
    // The share is taken once from the sum, so rounding loses less than one unit per resource. At
    // a share of 0.5, three ships of 5 each need 7, not three times 2.
    for (std::int64_t& need : requirement.needs) need = Core::RoundDown<std::int64_t>(float(need) * RepairShare());
    // Any work takes at least one second after the bonus; a selection without building time stays
    // at 0.
    if (requirement.needSecOriginal > 0)
        requirement.needSec = std::max<std::int64_t>(
            WorkingFormula::RemainingWorkTime(AttributeType::WorkBonusShipFixing, requirement.needSecOriginal), 1);
    return requirement;
}

int GoldToRepairAtOnce(const RequirementData& requirement, const Resources& owned) {
    const auto lack = [&](Resource resource) {
        // A surplus counts as 0, so it cannot lower the price of another resource.
        return std::max<std::int64_t>(requirement.needs[resource] - owned[resource], 0);
    };
    // The formula takes oil before metal, unlike the order of Resource.
    return WorkingFormula::FinishAtOnceGold(lack(Food), lack(Oil), lack(Metal), lack(Uranium), requirement.needSec);
}

Selection Select(const ShipSet& damaged, int capacity, const std::optional<Resources>& budget) {
    std::vector<const ShipSetInfo*> stacks;
    for (const auto& [shipId, stack] : damaged) stacks.push_back(stack.get());
    // Stable, so stacks of equal level keep their order from the set and the same input gives the
    // same choice.
    std::ranges::stable_sort(stacks, std::greater(), &ShipSetInfo::Level);
    std::array<float, ResourceCount> funds{};
    if (budget) std::ranges::transform(*budget, funds.begin(), [](std::int64_t amount) { return float(amount); });

    Selection selection;
    int room = std::max(capacity, 0);
    for (const ShipSetInfo* const stack : stacks) {
        const auto* const ship = TableManager::ShipSettings::Get(stack->ShipId);
        if (!ship) continue;
        // Capacity 10 with stacks of 6 and 8 takes 6, then 4. A stack that the funds cannot pay
        // for leaves its room to the later, perhaps cheaper ones.
        const int wanted = std::min(stack->Count(), room);
        const int count = budget ? PayFor(*ship, wanted, funds) : wanted;
        if (count > 0) selection[stack->ShipId] = count;
        room -= count;
    }
    return selection;
}

}  // namespace RepairPlan

// Fleets that are put together without the player's choice.

#include <algorithm>
#include <cmath>
#include <tuple>

#include "battle/formulas/BattleFormula.h"
#include "captains/CaptainSystem.h"
#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipAbilities.h"
#include "ships/ShipSortInfo.h"
#include "ships/ShipSystem.h"
#include "tables/ships/ShipSettings.h"
#include "world/fleets/FleetSystem.h"
#include "world/fleets/TravelFormula.h"

namespace {

using SortSetting = FleetSystem::SortSetting;
/// Each entry stands for so many equal stacks.
using Stacks = std::vector<ShipSortInfo>;

/// The full stacks of each kind of ship, and one with the rest.
Stacks StacksOf(const ShipSet& ships, std::map<EShipType, int> partPowers, const TechSystem* research, int size,
                float capacityBonus) {
    // Stays empty without research, so that the lookups below yield 0.
    std::map<int, int> techPowers;
    if (research) research->GetShipTechPowerDict(techPowers);

    Stacks stacks;
    for (const auto& [shipId, idle] : ships) {
        const auto* const row = TableManager::ShipSettings::Get(shipId);
        if (!row) continue;
        // With a size of 1000, 2500 ships become an entry for two stacks of 1000 and one for a
        // single stack of 500. 2000 ships leave no rest and 300 no full stack, so that half is
        // skipped. The size must be at least 1 for the division; GenerateFleetShips sees to that.
        for (const auto& [stackCount, shipCount] :
             {std::pair(idle->Count() / size, size), std::pair(1, idle->Count() % size)})
            if (stackCount > 0 && shipCount > 0)
                stacks.emplace_back(*row, stackCount, shipCount, capacityBonus)
                    .CalculatePower(std::uint64_t(ShipSetInfo::GetShipPower(idle->Level, 1)),
                                    std::uint64_t(partPowers[idle->Type]), std::uint64_t(techPowers[int(idle->Type)]));
    }
    return stacks;
}

bool ComesFirst(const ShipSortInfo& a, const ShipSortInfo& b, SortSetting order) {
    switch (order) {
        case SortSetting::CapacityHigh:
            return std::tie(a.AllCapacity, a.Capacity, a.AllPower) > std::tie(b.AllCapacity, b.Capacity, b.AllPower);
        // The powers change sides, so that among stacks of equal capacity the stronger still comes
        // first, though capacity rises.
        case SortSetting::CapacityLow:
            return std::tie(a.AllCapacity, a.Capacity, b.AllPower) < std::tie(b.AllCapacity, b.Capacity, a.AllPower);
        case SortSetting::PowerHigh:
            return std::tie(a.AllPower, a.ShipLevel, a.ShipCount) > std::tie(b.AllPower, b.ShipLevel, b.ShipCount);
    }
    return false;
}

// Needs at least one entry. An entry goes with its last stack, so the front one still has a stack
// to give.
void DropFirstStack(Stacks& stacks) {
    if (--stacks.front().FleetCount == 0) stacks.erase(stacks.begin());
}

/// Of the entries that would fill a fleet. Each counts once, however many slots it takes.
float LeadingCargo(const Stacks& stacks) {
    float cargo = 0;
    int wanted = Fleet::s_MaxFleetCount;
    for (const ShipSortInfo& entry : stacks) {
        cargo += entry.AllCapacity;
        if (entry.FleetCount >= wanted) break;
        wanted -= entry.FleetCount;
    }
    return cargo;
}

// Expects the smallest stacks in front. While there are more stacks than slots, the smallest gives
// way if the leading ones can't carry the load. Once the stacks just fill the slots none is
// dropped, however short the cargo falls.
void DropSmallStacks(Stacks& stacks, int load) {
    std::int64_t total = 0;
    for (const ShipSortInfo& entry : stacks) total += entry.FleetCount;
    for (; total > Fleet::s_MaxFleetCount && Core::RoundUp(LeadingCargo(stacks)) < load; --total)
        DropFirstStack(stacks);
}

/// A load of 0 sets no bound.
void PlaceStacks(Fleet& fleet, Stacks& stacks, int load, int shipLimit, float capacityBonus) {
    float cargo = 0;
    std::int64_t placed = 0;
    for (FleetShip& slot : fleet.ShipList) {
        if (stacks.empty()) return;
        const ShipSortInfo& next = stacks.front();
        int count = next.ShipCount;
        float capacity = next.AllCapacity;
        // With a limit of 1500 and stacks of 1000, the second slot gets 500 ships, and their
        // capacity is worked out anew because AllCapacity is that of the whole stack. Later slots
        // get a count of 0 and stay as they were.
        if (shipLimit != FleetSystem::NoShipLimit && shipLimit - placed < count) {
            count = int(shipLimit - placed);
            capacity = TravelFormula::ArmyCapacity(count, next.Capacity, capacityBonus);
        }
        // When this stack would overshoot the load, only the ships for the remainder go in. With a
        // load of 1000, 800 aboard, 10 per ship and a bonus of 0.25, that is 200 / 12.5 = 16
        // ships. A stack that meets the load exactly goes in whole.
        const bool isEnough = load != 0 && Core::RoundUp(cargo + capacity) > load;
        if (isEnough)
            count =
                std::min(count, Core::RoundUp((float(load) - cargo) / ((capacityBonus + 1) * float(next.Capacity))));
        if (count >= 1) {
            slot = {next.ShipID, count};
            placed += count;
            cargo += capacity;
        }
        if (isEnough) return;
        // `next` refers to the front entry, so this has to be the last step of the round.
        DropFirstStack(stacks);
    }
}

}  // namespace

bool FleetSystem::GenerateFleet(Fleet& targetFleet, int maxResourceSize, SortSetting sortSetting, int limitShipSize) {
    HOTFIX(GenerateFleet, targetFleet, maxResourceSize, sortSetting, limitShipSize);
    targetFleet.ShipList = {};
    // The captains come first, because GenerateFleetShips reads them from the fleet to find how
    // large a stack may be.
    GenerateFleetCaptain(targetFleet);
    const auto* const ships = GetOtherSystem<ShipSystem>();
    // GenerateFleetShips answers true once there are stacks to choose from, even if a limit of 0
    // lets none be placed, so the ships are counted as well.
    return ships && GenerateFleetShips(targetFleet, ships->ShipSet(), maxResourceSize, sortSetting, limitShipSize) &&
           targetFleet.GetShipCount() > 0;
}

bool FleetSystem::GenerateFleetShips(Fleet& targetFleet, const ShipSet& ships, int maxResourceSize,
                                     SortSetting sortSetting, int limitShipSize) {
    HOTFIX(GenerateFleetShips, targetFleet, ships, maxResourceSize, sortSetting, limitShipSize);
    targetFleet.ShipList = {};
    auto* const shipSystem = GetOtherSystem<ShipSystem>();
    const int size = GetMaxFleetSize(targetFleet);
    if (!shipSystem || size < 1) return false;

    const auto* const player = GetOtherSystem<PlayerSystem>();
    const float bonus = player ? player->GetAbilityValue(EAbilityType::eArmyCapacityBonus, 0) : 0;
    Stacks stacks = StacksOf(ships, shipSystem->GetShipPartPowerDict(), GetOtherSystem<TechSystem>(), size, bonus);
    if (stacks.empty()) return false;
    std::ranges::stable_sort(stacks, [=](const auto& a, const auto& b) { return ComesFirst(a, b, sortSetting); });
    if (sortSetting == SortSetting::CapacityLow) DropSmallStacks(stacks, maxResourceSize);
    // By power the load is passed as 0, which PlaceStacks takes as no bound.
    const bool isByCargo = sortSetting == SortSetting::CapacityHigh || sortSetting == SortSetting::CapacityLow;
    PlaceStacks(targetFleet, stacks, isByCargo ? maxResourceSize : 0, limitShipSize, bonus);
    return true;
}

void FleetSystem::GenerateFleetCaptain(Fleet& targetFleet, bool checkUsing) {
    HOTFIX(GenerateFleetCaptain, targetFleet, checkUsing);
    targetFleet.CaptainList = {};
    const auto* const captains = GetOtherSystem<CaptainSystem>();
    if (!captains) return;
    std::vector<const Captain*> free;
    for (const auto& [id, captain] : captains->CaptainGroupInst().CaptainDict)
        if (!checkUsing || !captains->IsCaptainUsing(id)) free.push_back(captain.get());
    // The ids stand on opposite sides, so that of two otherwise equal captains the one with the
    // lower id comes first. Without them the order of equals would be left open, as this sort
    // isn't stable.
    std::ranges::sort(free, [](const Captain* a, const Captain* b) {
        return std::tuple(a->Power(), a->Quality, a->Level, b->ID) >
               std::tuple(b->Power(), b->Quality, b->Level, a->ID);
    });
    for (std::size_t slot = 0; slot < std::min(free.size(), targetFleet.CaptainList.size()); ++slot)
        targetFleet.CaptainList[slot] = free[slot]->ID;
}

int FleetSystem::GetMaxFleetSize(const Fleet& targetFleet) {
    HOTFIX(GetMaxFleetSize, targetFleet);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    const auto* const captains = GetOtherSystem<CaptainSystem>();
    // Added in 64 bits, since the two sizes together could overflow an int, and cut back to an
    // int's range for the formula. A missing system adds 0.
    const std::int64_t size = std::int64_t(player ? player->MaxFleetSize().Value() : 0) +
                              (captains ? targetFleet.GetCaptainMaxFleetSize(*captains) : 0);
    return GameLogic::BattleFormula::FormulaMaxFleetSize(Core::Saturate(size),
                                                         player ? player->MaxFleetSizeBonus().Value() : 0);
}

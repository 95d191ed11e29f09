/*
 * Fills, compares, sums and edits the fixed slots of a fleet, where an id of 0 marks a slot as
 * empty. The constructors copy server lists into the slots, and ToTroopMemberInfo goes the other
 * way without the gaps. Captains and ships share the slot helpers below, which differ only in how
 * an id is read.
 */
#include "world/fleets/Fleet.h"

#include <algorithm>

#include "captains/CaptainSystem.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "ships/ShipSetInfo.h"

namespace {

template <class Slots, class List, class Read = std::identity>
void FillSlots(Slots& slots, const List& list, Read read = {}) {
    // Slots beyond the end of a shorter list keep their default of 0, so they stay empty.
    for (std::size_t i = 0; i < std::min(slots.size(), list.size()); ++i) slots[i] = read(list[i]);
}

template <class Slots>
void EmptySlot(Slots& slots, int index, bool shift) {
    // The cast turns a negative index into a huge one, so this one test covers both ends.
    if (std::size_t(index) >= slots.size()) return;
    // shift_left returns the end of the moved part, which is the last slot, and that is then
    // cleared. Taking index 1 from {4, 7, 9, 0, 2} gives {4, 9, 0, 2, 0}: gaps further back move
    // along and are not closed.
    const auto slot = slots.begin() + index;
    *(shift ? std::shift_left(slot, slots.end(), 1) : slot) = {};
}

template <class Slots, class Id = std::identity>
int FirstEmptySlot(const Slots& slots, Id id = {}) {
    const auto found = std::ranges::find(slots, 0, id);
    return found == slots.end() ? -1 : int(found - slots.begin());
}

}  // namespace

FleetShip FleetShip::ToFleet(const ShipSetInfo& shipInfo) {
    HOTFIX_STATIC(FleetShip, ToFleet, shipInfo);
    return {shipInfo.ShipId, shipInfo.Count()};
}

int FleetShip::Power() const {
    HOTFIX(Power);
    // Ship 23 is of level 3, and only that level and the count decide the power.
    return ShipID == 0 ? 0 : ShipSetInfo::GetShipPower(ShipID % 10, ShipCount);
}

Fleet::Fleet(const Wire::AlliancePostPacket::DefaultArmySetting& setting) {
    FillSlots(CaptainList, setting.captainIds);
    FillSlots(ShipList, setting.ships, [](const auto& ship) { return FleetShip{ship->id, ship->count}; });
}

Fleet::Fleet(const Wire::TroopMemberInfo& member) {
    FillSlots(CaptainList, member.captains);
    FillSlots(ShipList, member.fleet, [](const auto& ship) { return FleetShip{ship->nShipId, ship->nCount}; });
}

// Positions are lost: captains {4, 0, 7, 0, 0} become {4, 7}, so a fleet read back from this may
// not compare equal.
std::shared_ptr<Wire::TroopMemberInfo> Fleet::ToTroopMemberInfo() const {
    HOTFIX(ToTroopMemberInfo);
    auto member = std::make_shared<Wire::TroopMemberInfo>();
    for (const FleetShip& ship : ShipList) {
        if (ship.ShipID == 0) continue;
        Wire::ShipInfo& stack = *member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>());
        stack.nShipId = ship.ShipID;
        stack.nCount = ship.ShipCount;
    }
    for (const int captainID : CaptainList)
        if (captainID != 0) member->captains.push_back(captainID);
    return member;
}

void Fleet::Copy(const Fleet& fleet) {
    HOTFIX(Copy, fleet);
    *this = fleet;
}

bool Fleet::Compare(const Fleet& fleet) const {
    HOTFIX(Compare, fleet);
    return CompareFleet(*this, fleet);
}

bool Fleet::CompareFleet(const Fleet& a, const Fleet& b) {
    HOTFIX_STATIC(Fleet, CompareFleet, a, b);
    return a.CaptainList == b.CaptainList && a.ShipList == b.ShipList;
}

int Fleet::FleetPower() const {
    HOTFIX(FleetPower);
    // Summed in 64 bits and limited at the end, so large stacks cannot overflow on the way.
    std::int64_t power = 0;
    for (const FleetShip& ship : ShipList) power += ship.Power();
    return Core::Saturate(power);
}

int Fleet::GetShipCount() const {
    HOTFIX(GetShipCount);
    std::int64_t count = 0;
    for (const FleetShip& ship : ShipList)
        if (ship.ShipID != 0) count += ship.ShipCount;
    return Core::Saturate(count);
}

int Fleet::GetCaptainMaxFleetSize(const CaptainSystem& captainSystem) const {
    HOTFIX(GetCaptainMaxFleetSize, captainSystem);
    std::int64_t size = 0;
    for (const int captainID : CaptainList)
        if (const auto captain = captainSystem.GetCaptain(captainID)) size += captain->GetMaxFleetSize();
    return Core::Saturate(size);
}

void Fleet::RemoveCaptain(int index) {
    HOTFIX(RemoveCaptain, index);
    EmptySlot(CaptainList, index, true);
}

void Fleet::RemoveShip(int index, bool shift) {
    HOTFIX(RemoveShip, index, shift);
    EmptySlot(ShipList, index, shift);
}

int Fleet::GetEmptyCaptainIndex() const {
    HOTFIX(GetEmptyCaptainIndex);
    return FirstEmptySlot(CaptainList);
}

int Fleet::GetEmptyShipIndex() const {
    HOTFIX(GetEmptyShipIndex);
    return FirstEmptySlot(ShipList, &FleetShip::ShipID);
}

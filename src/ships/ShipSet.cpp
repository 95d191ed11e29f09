/*
 * Keeps ship stacks by id, with merging that adds counts and updating that replaces them. Stacks
 * are changed in place where they exist, so whoever holds a pointer from GetShipSetInfo sees the
 * new count.
 */
#include "ships/ShipSet.h"

#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"

ShipSet::ShipSet(const ShipSet& shipSet1, const ShipSet& shipSet2) {
    AddByShipSet(shipSet1);
    AddByShipSet(shipSet2);
}

void ShipSet::AddByShipSet(const ShipSet& shipSet) {
    HOTFIX(AddByShipSet, shipSet);
    for (const auto& [shipId, added] : shipSet) {
        // Added in 64 bits and then saturated, so that two large stacks cannot overflow an int.
        if (const Stack own = GetShipSetInfo(shipId))
            own->SetCount(Core::Saturate(std::int64_t(own->Count()) + added->Count()));
        else
            _stacks[shipId] = std::make_shared<ShipSetInfo>(shipId, added->Count());
    }
}

void ShipSet::UpdateShipSet(int shipId, int count) {
    HOTFIX(UpdateShipSet, shipId, count);
    if (count <= 0)
        _stacks.erase(shipId);
    else if (const Stack stack = GetShipSetInfo(shipId))
        stack->SetCount(count);
    else
        _stacks[shipId] = std::make_shared<ShipSetInfo>(shipId, count);
}

void ShipSet::Clear() {
    HOTFIX(Clear);
    _stacks.clear();
}

std::vector<int> ShipSet::GetAllShipId() const {
    HOTFIX(GetAllShipId);
    std::vector<int> shipIds;
    for (const auto& [shipId, stack] : _stacks) shipIds.push_back(shipId);
    return shipIds;
}

ShipSet::Stack ShipSet::GetShipSetInfo(int shipId) const {
    HOTFIX(GetShipSetInfo, shipId);
    const auto found = _stacks.find(shipId);
    return found == _stacks.end() ? nullptr : found->second;
}

ShipSet::Stack ShipSet::GetShipSetInfo(EShipType type, int level) const {
    HOTFIX(GetShipSetInfo, type, level);
    // Builds the ship id: type 2 at level 3 is 203.
    return GetShipSetInfo(int(type) * 100 + level);
}

int ShipSet::GetAllTypeShipCount() const {
    HOTFIX(GetAllTypeShipCount);
    std::int64_t count = 0;
    for (const auto& [shipId, stack] : _stacks) count += stack->Count();
    return Core::Saturate(count);
}

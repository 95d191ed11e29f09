#pragma once

#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "ships/ShipSetInfo.h"

/// Stacks of ships by their ship id. No two sets share a stack.
///
///     for (const auto& [shipId, stack] : set) ...
class ShipSet {
public:
    using Stack = std::shared_ptr<ShipSetInfo>;

    ShipSet() = default;
    /// The ships of both.
    ShipSet(const ShipSet& shipSet1, const ShipSet& shipSet2);
    ShipSet(ShipSet&&) = default;
    ShipSet& operator=(ShipSet&&) = default;

    void AddByShipSet(const ShipSet& shipSet);
    /// The count is the new total; one below 1 removes the stack.
    void UpdateShipSet(int shipId, int count);
    void Clear();

    bool IsAnyShip() const { return !_stacks.empty(); }
    std::vector<int> GetAllShipId() const;
    // Null without such ships.
    Stack GetShipSetInfo(int shipId) const;
    Stack GetShipSetInfo(EShipType type, int level) const;
    int GetAllTypeShipCount() const;

    auto begin() const { return _stacks.begin(); }
    auto end() const { return _stacks.end(); }

private:
    Core::OrderedMap<int, Stack> _stacks;
};

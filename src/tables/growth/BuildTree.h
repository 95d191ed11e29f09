#pragma once

#include "core/log/Debug.h"
#include "tables/growth/Tree.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

/// The first of several in one cell keeps it.
template <class Row>
void PlaceInTree(TreeRows<Row>& tree, const Row& row, int id, TreeCell cell) {
    if (!tree[cell.row].try_emplace(cell.column, &row).second)
        CommonUtility::Debug::LogErrorFormat("{0} stands in a cell of the tree that is taken", id,
                                             CommonUtility::LogTag::Designer);
}

/// Whether the ability raises attack, defence or hit points of a type of ship.
bool IsShipBonus(const AbilitySetting& ability);
/// Whether a level with this unlock and this ability opens something up, beyond higher values.
bool UnlocksSomething(int unlockId, int abilityId);

/// `Levels` has the levels of the members: member id × 100 + level.
template <class Members, class Levels>
ShipRelation RelateToShips(int Members::Row::*id) {
    ShipRelation relation;
    for (const auto& member : Members::GetAll()) {
        const auto* firstLevel = Levels::Get(member.*id * 100 + 1);
        const AbilitySetting* ability = firstLevel ? AbilitySettings::Get(firstLevel->Ability) : nullptr;
        if (ability && IsShipBonus(*ability)) relation[ability->TargetType].push_back(member.*id);
    }
    return relation;
}

/// Null when the map has no such key.
template <class Value>
const Value* FindIn(const Core::OrderedMap<int, Value>& map, int key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace TableManager

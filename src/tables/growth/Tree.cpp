/*
 * Sorts each requirement between two tree members into a kind of line by how their cells lie to
 * each other, and records the cells that longer lines cross. The remaining functions are small
 * tests on abilities and unlocks, and the lookup of an icon's path.
 */
#include "tables/growth/Tree.h"

#include <algorithm>

#include "tables/base/ResourcePathSettings.h"
#include "tables/growth/BuildTree.h"

namespace TableManager {

using CommonUtility::Debug;
using CommonUtility::LogTag;

// On five columns, a parent at 3 (row 0, column 2) and a child at 9 (row 1, column 3) give
// parents[child][3] = {2} and children[parent][2] = {3}.
void TreeLines::Add(int group, const Member& parent, const Member& child) {
    const TreeCell &from = parent.cell, &to = child.cell;
    // The difference is signed: a child one row above its parent does not count as a neighbour and
    // gets a line only if both share a column.
    if (to.row - from.row == 1) {
        parents[child.id][to.column].push_back(from.column);
        children[parent.id][from.column].push_back(to.column);
        return;
    }
    if (to.row == from.row) AddLine(groups[group].horizontal, parent, child, 1);
    // A step of one whole row keeps the walk in the column. A line that AddLine refuses must not
    // list its child here either.
    if (to.column == from.column && AddLine(groups[group].vertical, parent, child, to.columns))
        groups[group].verticalChildren[parent.id].push_back(to.location - 1);
}

// From 2 to 5 with step 1 the line crosses 3 and 4; from 3 to 18 with step 5 it crosses 8 and 13.
// The end cells are left out.
bool TreeLines::AddLine(Crossed& lines, const Member& parent, const Member& child, int step) {
    // The entry itself marks the child as taken, even when its list stays empty because the two
    // cells touch.
    const auto [line, isNew] = lines.try_emplace(child.id);
    if (!isNew) {
        Debug::LogErrorFormat("{0} has several parents in one row or column of the tree; the line to {1} is left out",
                              child.id, parent.id, LogTag::Designer);
        return false;
    }
    // The parent may stand after the child in the grid, so the walk starts from the lower
    // location.
    const auto [first, last] = std::minmax(parent.cell.location, child.cell.location);
    for (int location = first + step; location < last; location += step) line->second.push_back(location);
    return true;
}

bool IsShipBonus(const AbilitySetting& ability) {
    // eAttackBonus, eTotalAttackBonus, eDefenseBonus, eTotalDefenseBonus, eMaxHPBonus, eTotalMaxHPBonus
    constexpr int Types[] = {1001, 2001, 1002, 2002, 1010, 2010};
    return std::ranges::find(Types, ability.Type) != std::end(Types);
}

// A positive unlock id settles it without a look at the ability. An ability id without a row
// counts as unlocking nothing.
bool UnlocksSomething(int unlockId, int abilityId) {
    constexpr int MaxCruiseAliensLevelAdd = 409;
    if (unlockId > 0) return true;
    const AbilitySetting* const ability = AbilitySettings::Get(abilityId);
    return ability && ability->Type == MaxCruiseAliensLevelAdd;
}

std::string TreeIcon::Path(int iconResources) const {
    const IconResourcesSetting* icon = _icon.Find(IconResourcesSettings::Get, iconResources,
                                                  "building icon resource id: {0} , not in IconResources.xlsx");
    return icon ? icon->Path : std::string();
}

}  // namespace TableManager

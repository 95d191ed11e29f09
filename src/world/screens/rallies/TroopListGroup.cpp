/*
 * Shows the ships of a troop, one row for each stack that is not empty; a troop without member
 * data gives an empty list.
 */
#include "world/screens/rallies/TroopListGroup.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "world/screens/rallies/BattleTroopInfo.h"
#include "world/screens/troops/TroopListItem.h"

ENGINE_COMPONENT(TroopListGroup);

void TroopListGroup::SetData(const BattleTroopInfo& troopInfo) {
    HOTFIX(SetData, troopInfo);
    std::vector<std::shared_ptr<Wire::ShipInfo>> stacks;
    // The list is copied, so taking out the empty stacks below leaves the troop's own record
    // whole.
    if (const auto& troop = troopInfo.PlayerTroopInfo->troop; troop && troop->member) stacks = troop->member->fleet;
    std::erase_if(stacks, [](const auto& ships) { return ships->nCount == 0; });
    _listItem.Show(*ShipItem, stacks, [](TroopListItem& row, const auto& ships) { row.Set(*ships); });
}

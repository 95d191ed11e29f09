/*
 * Adapts the plain troop list to the player's own side, where what is unfolded is remembered by
 * troop id and not by player.
 */
#include "world/screens/rallies/TroopListView.h"

#include <algorithm>

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "world/rallies/RallyItemInfo.h"

ENGINE_COMPONENT(TroopListView);

void TroopListView::Init(const RallyItemInfo& rally) {
    HOTFIX(Init, rally);
    // Drops what is remembered of troops that are gone; those still in the battle stay unfolded
    // through the redraw.
    ClearUnnecessaryCollapseData(rally.RallyInfo->oursideTroop);
    SimpleTroopListView::Init(rally);
}

void TroopListView::ClearUnnecessaryCollapseData(const std::vector<Troop>& troops) {
    HOTFIX(ClearUnnecessaryCollapseData, troops);
    std::erase_if(_itemCollapseData, [&](const auto& entry) {
        return std::ranges::none_of(troops, [&](const Troop& troop) { return KeyOf(*troop) == entry.first; });
    });
}

const std::vector<TroopListView::Troop>& TroopListView::SourceIn(const Wire::RallyInfo& rally) const {
    return rally.oursideTroop;
}

std::uint64_t TroopListView::KeyOf(const Wire::PlayerTroopInfo& troop) const {
    // Records without troop data share the key 0, and with it one unfolded state.
    return troop.troop ? std::uint64_t(troop.troop->id.Value()) : 0;
}

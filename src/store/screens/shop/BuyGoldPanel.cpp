/*
 * Reads the gold packs of one store type, sorts them by falling SortBy and cuts them into groups,
 * each shown by its own copy of the group template. OnStart does this once, and a call to
 * SetGoldItem does it anew.
 */
#include "store/screens/shop/BuyGoldPanel.h"

#include <algorithm>
#include <vector>

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "store/StoreInfo.h"
#include "store/screens/shop/BuyGoldItemGroup.h"
#include "tables/items/StoreSettings.h"

using TableManager::CashFlowSetting;

ENGINE_COMPONENT(BuyGoldPanel);

void BuyGoldPanel::OnStart() {
    HOTFIX(OnStart);
    SetGoldItem();
}

void BuyGoldPanel::SetGoldItem() {
    HOTFIX(SetGoldItem);
    const auto type = _isFirstBuy ? StoreInfo::StoreType::GoldActivity : StoreInfo::StoreType::GoldFirst;
    const auto rows = TableManager::CashFlowSettings::GetByType(int(type));
    std::vector<const CashFlowSetting*> packs;
    // Without rows for the type the list stays empty and no group is built.
    if (rows) packs.assign(rows->begin(), rows->end());
    // Stable, so packs with equal SortBy keep the order in which the table gave them.
    std::ranges::stable_sort(packs, std::greater(), &CashFlowSetting::SortBy);

    std::vector<std::vector<const CashFlowSetting*>> groups;
    for (const CashFlowSetting* const pack : packs) {
        // Opens a new group at the start and when the last one is full: 5 packs with 2 places give
        // groups of 2, 2 and 1.
        if (groups.empty() || groups.back().size() == BuyItemGroup->PlaceCount()) groups.emplace_back();
        groups.back().push_back(pack);
    }
    _buyGoldItemGroups.Show(*BuyItemGroup, groups,
                            [](BuyGoldItemGroup& group, const std::vector<const CashFlowSetting*>& members) {
                                // A group that was filled before would otherwise go on counting
                                // past its places.
                                group.Clear();
                                for (const CashFlowSetting* const pack : members) group.AddItem(*pack);
                            });
}

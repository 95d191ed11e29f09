/*
 * Builds the events about the inventory and opened chests. A refresh starts with no changes and
 * lowered flags; the sender then adds changes, which listeners query by item id or by type. A
 * chest event is finished on allocation: the amounts of the message are summed first and then
 * turned into storage entries through the item table.
 */
#include "events/catalogue/ItemEvents.h"

#include <algorithm>
#include <map>

#include "protocol/messages/Session.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"

using CommonUtility::EventSystem::Counted;
using TableManager::ItemSettings;

Counted<NotifyItemRefresh> NotifyItemRefresh::Allocate() {
    auto event = EventBase::Allocate();
    event->NeedRebuildAll = event->HaveNewItem = event->HaveRunningOutItem = false;
    event->_changes.clear();
    return event;
}

void NotifyItemRefresh::AddItemAmountChange(int itemId, int preValue, int nowValue) {
    const auto known = std::ranges::find(_changes, itemId, &Change::itemId);
    Change& change = known != _changes.end() ? *known : _changes.emplace_back();
    change = {itemId, {preValue, nowValue}};
    // The flags follow crossings of zero: 0 to 3 raises the first, 3 to 0 the second, 3 to 5
    // neither.
    if (preValue == 0 && nowValue != 0) HaveNewItem = true;
    if (preValue != 0 && nowValue == 0) HaveRunningOutItem = true;
}

std::pair<int, int> NotifyItemRefresh::GetItemAmount(int itemId) const {
    const auto change = std::ranges::find(_changes, itemId, &Change::itemId);
    return change != _changes.end() ? change->amounts : std::pair(0, 0);
}

bool NotifyItemRefresh::IsItemAmountChange(EItemType itemType) const {
    return std::ranges::any_of(_changes, [itemType](const Change& change) {
        const auto* const setting = ItemSettings::Get(change.itemId);
        // An item that the table lacks matches no type.
        return setting && EItemType(setting->Type) == itemType;
    });
}

Counted<NotifyRewardListEvent> NotifyRewardListEvent::Allocate(const Wire::MSG_GS2CL_OPEN_CHEST_NOTFIY& notify) {
    // Merges repeated ids and sorts them: 2 of item 7, 1 of item 3 and 4 of item 7 give 1 of item
    // 3, then 6 of item 7.
    std::map<int, int> amounts;
    for (const auto& item : notify.itemList) amounts[item->id] += item->amount;

    auto event = EventBase::Allocate();
    event->UsedItemSetting = ItemSettings::Get(notify.itemId);
    event->UsedAmount = notify.amount;
    event->RewardList.clear();
    for (const auto& [id, amount] : amounts) {
        const auto* const setting = ItemSettings::Get(id);
        // Without a setting there is nothing to build the entry from, so the reward is left out.
        if (!setting) continue;
        auto item = std::make_shared<ItemInfoBind>(*setting);
        auto& reward = event->RewardList.emplace_back(std::make_shared<StorageItemBind>(std::move(item), nullptr, ""));
        reward->StoreCount = amount;
    }
    return event;
}

#include "events/catalogue/ItemEvents.h"

#include <algorithm>

#include "tables/items/ItemSettings.h"

using CommonUtility::EventSystem::Counted;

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
    if (preValue == 0 && nowValue != 0) HaveNewItem = true;
    if (preValue != 0 && nowValue == 0) HaveRunningOutItem = true;
}

std::pair<int, int> NotifyItemRefresh::GetItemAmount(int itemId) const {
    const auto change = std::ranges::find(_changes, itemId, &Change::itemId);
    return change != _changes.end() ? change->amounts : std::pair(0, 0);
}

bool NotifyItemRefresh::IsItemAmountChange(EItemType itemType) const {
    return std::ranges::any_of(_changes, [itemType](const Change& change) {
        const auto* const setting = TableManager::ItemSettings::Get(change.itemId);
        return setting && EItemType(setting->Type) == itemType;
    });
}

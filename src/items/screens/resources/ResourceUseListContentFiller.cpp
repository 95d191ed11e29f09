/*
 * Fills a scrolling list with the cards of one type, taken from the item tables and matched with
 * what the player has. RefreshContent sorts them once and splits them into owned and buyable ones,
 * and ShowCard fills the rows. SetTargetType stores the type that later refreshes reuse. The click
 * callbacks are copied to a row when it is filled, so they must be set before that.
 */
#include "items/screens/resources/ResourceUseListContentFiller.h"

#include <algorithm>
#include <functional>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "items/StoreNumbers.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/lists/ListScrollRect.h"
#include "views/items/ItemActions.h"
#include "views/items/StorageItemBindView.h"

ENGINE_COMPONENT(ResourceUseListContentFiller);

using TableManager::StoreSettings;

void ResourceUseListContentFiller::SetTargetType(int type) {
    HOTFIX(SetTargetType, type);
    _currentItemType = type;
    RefreshContent();
    listScrollRect->GoToListItem(0);
}

void ResourceUseListContentFiller::RefreshContent() {
    HOTFIX(RefreshContent);
    // Without table entries or the item system this stays empty, and the notice is shown instead
    // of rows.
    Items cards;
    const auto* const items = GetSubsystem<ItemSystem>();
    if (const auto settings = TableManager::ItemSettings::GetItemsByItemType(_currentItemType); settings && items)
        for (const auto* const setting : *settings)
            if (auto card = items->GetItem(setting->ItemID)) cards.push_back(std::move(card));
    // Sorted before the split, so both parts keep the order. With effects 1000 (none owned, sold),
    // 5000 (three owned) and 9000 (none owned, not sold), the list becomes 5000, 1000.
    std::ranges::stable_sort(cards, {}, [](const auto& card) { return ItemActions::UnitEffect(*card->BaseData); });

    // Works on a copy, as the next line gives the cards away.
    Items listed = FilterItemInfo(cards);
    std::ranges::copy(FilterZeroItemInfo(std::move(cards)), std::back_inserter(listed));
    if (emptyNotice) emptyNotice->SetActive(listed.empty());
    _rows.Update(*rowTemplate, listed, std::bind_front(&ResourceUseListContentFiller::ShowCard, this));
    listScrollRect->StopMovement();
}

ResourceUseListContentFiller::Items ResourceUseListContentFiller::FilterItemInfo(Items items) {
    HOTFIX_STATIC(ResourceUseListContentFiller, FilterItemInfo, items);
    std::erase_if(items, [](const auto& item) { return item->Amount <= 0; });
    return items;
}

// Keeps an amount of exactly 0, so no card can pass both filters and be listed twice.
ResourceUseListContentFiller::Items ResourceUseListContentFiller::FilterZeroItemInfo(Items items) {
    HOTFIX_STATIC(ResourceUseListContentFiller, FilterZeroItemInfo, items);
    std::erase_if(items, [](const auto& item) {
        const auto* const offer = StoreSettings::GetByItemIdAndStoreType(item->Id, StoreNumbers::UsualType);
        return item->Amount != 0 || !offer || offer->StoreNumber != StoreNumbers::Shop;
    });
    return items;
}

void ResourceUseListContentFiller::ShowCard(StorageItemBindView& row, const std::shared_ptr<ItemInfoBind>& card) const {
    HOTFIX(ShowCard, row, card);
    row.onUseClick = onUseClick;
    row.onBuyClick = onBuyClick;
    // Only a card with amount 0 is bound to its shop offer; an owned one gets null.
    const auto* const offer = card->Amount != 0 ? nullptr
                                                : StoreSettings::GetByItemIdAndStoreTypeAndStoreNum(
                                                      card->Id, StoreNumbers::UsualType, StoreNumbers::Shop);
    row.InitView(std::make_shared<StorageItemBind>(card, offer, ""), false);
}

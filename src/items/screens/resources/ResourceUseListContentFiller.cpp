#include "items/screens/resources/ResourceUseListContentFiller.h"

#include <algorithm>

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
    Items cards;
    const auto* const items = GetSubsystem<ItemSystem>();
    if (const auto settings = TableManager::ItemSettings::GetItemsByItemType(_currentItemType); settings && items)
        for (const auto* const setting : *settings)
            if (auto card = items->GetItem(setting->ItemID)) cards.push_back(std::move(card));
    std::ranges::stable_sort(cards, {}, [](const auto& card) { return ItemActions::UnitEffect(*card->BaseData); });

    _itemInfoBinds = FilterItemInfo(cards);
    std::ranges::copy(FilterZeroItemInfo(std::move(cards)), std::back_inserter(_itemInfoBinds));
    if (emptyNotice) emptyNotice->SetActive(_itemInfoBinds.empty());
    listScrollRect->RefreshContent();
    listScrollRect->StopMovement();
}

ResourceUseListContentFiller::Items ResourceUseListContentFiller::FilterItemInfo(Items items) {
    HOTFIX_STATIC(ResourceUseListContentFiller, FilterItemInfo, items);
    std::erase_if(items, [](const auto& item) { return item->Amount <= 0; });
    return items;
}

ResourceUseListContentFiller::Items ResourceUseListContentFiller::FilterZeroItemInfo(Items items) {
    HOTFIX_STATIC(ResourceUseListContentFiller, FilterZeroItemInfo, items);
    std::erase_if(items, [](const auto& item) {
        const auto* const offer = StoreSettings::GetByItemIdAndStoreType(item->Id, StoreNumbers::UsualType);
        return item->Amount != 0 || !offer || offer->StoreNumber != StoreNumbers::Shop;
    });
    return items;
}

int ResourceUseListContentFiller::GetItemCount() {
    HOTFIX(GetItemCount);
    return int(_itemInfoBinds.size());
}

int ResourceUseListContentFiller::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return 0;
}

Engine::SceneObject* ResourceUseListContentFiller::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    StorageItemBindView& row = rowTemplate->ReuseOrCopy(obj, listScrollRect->content->GetObject());
    row.onUseClick = onUseClick;
    row.onBuyClick = onBuyClick;
    if (index >= GetItemCount()) {
        row.Hide();
        return &row.GetObject();
    }
    const auto& item = _itemInfoBinds[std::size_t(index)];
    const auto* const offer = item->Amount != 0 ? nullptr
                                                : StoreSettings::GetByItemIdAndStoreTypeAndStoreNum(
                                                      item->Id, StoreNumbers::UsualType, StoreNumbers::Shop);
    row.InitView(std::make_shared<StorageItemBind>(item, offer, ""), false);
    return &row.GetObject();
}

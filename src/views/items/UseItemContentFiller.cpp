/*
 * Fills a list with the ways to finish or speed something up: first the gold and free action rows,
 * then owned items, then store offers. Refresh collects them in that order in _rows, and its
 * single Update at the end closes the batch. Both filters choose their items with
 * UpToTheFirstCovering and differ only in the condition that they pass to it and in how they sort.
 * The click callbacks are copied into a row when it is filled, so they have to be set before that.
 */
#include "views/items/UseItemContentFiller.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "items/StoreNumbers.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"
#include "views/items/StorageItemBindView.h"

ENGINE_COMPONENT(UseItemContentFiller);

namespace {

int EffectValueOf(const std::shared_ptr<ItemInfoBind>& item) {
    return item->BaseData->ItemEffectSetting()->Value1;
}

/// Of the wanted items that have an effect: all below the value, and the smallest of the others.
template <class IsWanted>
UseItemContentFiller::Items UpToTheFirstCovering(int value, UseItemContentFiller::Settings settings,
                                                 IsWanted isWanted) {
    // With value 60 and effects 300, 10, 100 and 30 this finds 10 and 30, which are below it, and
    // 100, the smallest that covers it; 300 is left out. With NoCheck the first branch takes all
    // wanted items and covering stays null. Missing settings or a missing item system give an
    // empty list.
    UseItemContentFiller::Items found;
    const auto* const items = GetSubsystem<ItemSystem>();
    if (!settings || !items) return found;
    std::shared_ptr<ItemInfoBind> covering;
    for (const TableManager::ItemSetting* const setting : *settings) {
        const auto item = items->GetItem(setting->ItemID);
        // The effect must be tested here, because EffectValueOf dereferences it without a check,
        // both below and later in the sort.
        if (!item || !setting->ItemEffectSetting() || !isWanted(*item)) continue;
        // An effect equal to the value counts as covering. Among equal covering items the first
        // one stays, since only a strictly smaller effect replaces it.
        if (value == UseItemContentFiller::NoCheck || EffectValueOf(item) < value)
            found.push_back(item);
        else if (!covering || EffectValueOf(item) < EffectValueOf(covering))
            covering = item;
    }
    // The covering item goes last whatever its place in the table, so the result is not in table
    // order and the callers sort it.
    if (covering) found.push_back(covering);
    return found;
}

}  // namespace

void UseItemContentFiller::Refresh(EItemType itemType, int storeNumber, bool canVIP, bool canFinish, int checkValue,
                                   EItemType generalItemType) {
    HOTFIX(Refresh, itemType, storeNumber, canVIP, canFinish, checkValue, generalItemType);
    if (canFinish) _rows.Add(*rowTemplate, [this](StorageItemBindView& row) { ShowAction(row, false); });
    if (canVIP) _rows.Add(*rowTemplate, [this](StorageItemBindView& row) { ShowAction(row, true); });

    Settings settings = TableManager::ItemSettings::GetItemsByItemType(int(itemType));
    Items own, general;
    FilterItemSetting(checkValue, settings, own);
    AddItems(own);
    if (generalItemType != EItemType::eUNKNOWN) {
        // The variable is reused on purpose: FilterStoreSetting below gets the rows of whichever
        // type was read last. The two groups of owned items are filtered and sorted separately, so
        // each may contribute a covering item of its own.
        settings = TableManager::ItemSettings::GetItemsByItemType(int(generalItemType));
        FilterItemSetting(checkValue, settings, general);
        AddItems(general);
        storeNumber = StoreNumbers::Shop;
    }
    Offers offers;
    FilterStoreSetting(checkValue, storeNumber, settings, offers);
    _rows.Add(*rowTemplate, offers, [this](StorageItemBindView& row, const std::shared_ptr<StorageItemBind>& offer) {
        row.onUseClick = onUseClick;
        row.onBuyClick = onBuyClick;
        row.InitView(offer, false);
    });
    _rows.Update();
}

void UseItemContentFiller::AddItems(const Items& items) {
    HOTFIX(AddItems, items);
    _rows.Add(*rowTemplate, items, [this](StorageItemBindView& row, const std::shared_ptr<ItemInfoBind>& item) {
        row.onUseClick = onUseClick;
        row.onBuyClick = onBuyClick;
        row.InitView(item, ItemInfoBindView::NoNeed, true);
    });
}

void UseItemContentFiller::FilterItemSetting(int value, Settings settings, Items& output) {
    HOTFIX_STATIC(UseItemContentFiller, FilterItemSetting, value, settings, output);
    const auto isOwned = [](const ItemInfoBind& item) { return item.Amount != 0; };
    std::ranges::copy(UpToTheFirstCovering(value, settings, isOwned), std::back_inserter(output));
    // Sorts the whole output, including what the caller had put there before. Items with equal
    // effects keep their order.
    std::ranges::stable_sort(output, {}, EffectValueOf);
}

void UseItemContentFiller::FilterStoreSetting(int value, int storeNumber, Settings settings, Offers& output) {
    HOTFIX_STATIC(UseItemContentFiller, FilterStoreSetting, value, storeNumber, settings, output);
    const auto offerOf = [storeNumber](const ItemInfoBind& item) {
        return TableManager::StoreSettings::GetByItemIdAndStoreNum(item.Id, storeNumber);
    };
    // Owned items are dropped before the covering one is sought, so they do not count as covering
    // here. With value 60, an owned item of 100 and offers of 50 and 200, both offers are listed.
    const auto isOnOffer = [&](const ItemInfoBind& item) { return item.Amount == 0 && offerOf(item); };
    for (const auto& item : UpToTheFirstCovering(value, settings, isOnOffer))
        output.push_back(std::make_shared<StorageItemBind>(item, offerOf(*item), ""));
    std::ranges::stable_sort(output, {}, [](const std::shared_ptr<StorageItemBind>& entry) {
        // A SortBy of 0 means that the offer has no weight of its own and takes that of its item
        // type. The weight is negated to put the heaviest first, while ties go by rising
        // ItemIndex: weight 9 with index 2, then 9 with index 4, then 5 with index 1.
        const int own = entry->StoreData->SortBy;
        const int weight =
            own != 0 ? own : TableManager::ItemBagSortSettings::GetItemSort(entry->SelfData->BaseData->Type);
        return std::pair(-weight, entry->StoreData->ItemIndex);
    });
}

void UseItemContentFiller::ShowAction(StorageItemBindView& row, bool isFree) {
    HOTFIX(ShowAction, row, isFree);
    const std::string caption = isFree ? "{UI_Storage_Btn_FreeSpeedUp_1}" : "{UI_Storage_ItemInfo_remainingtime_5}";
    row.Clear();
    row.Show();
    row.SetIcon(isFree ? vipSprite : goldSprite);
    row.SetName(caption);
    row.SetButtonStringDisplay(caption);
    // Both callbacks get the same handler, so the row reaches it whether it raises its use or its
    // buy click.
    row.onUseClick = row.onBuyClick = isFree ? onVIPFreeClick : onFinishClick;
    if (!isFree) return;
    row.SwitchOwnState(-1);
    row.SetAvailableUse(true);
}

/*
 * Builds lists of items from the bag or from one store and narrows them to a category. OfBag and
 * OfStore gather the entries once; Select then filters them on every call without changing the
 * catalogue. Entries are shared pointers, so a selection refers to the same objects as the
 * catalogue it came from.
 */
#include "items/screens/storage/ItemCatalogue.h"

#include <algorithm>

#include "items/ItemSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"

ItemCatalogue ItemCatalogue::OfBag(const ItemSystem& items) {
    ItemCatalogue bag;
    bag._isBag = true;
    // Items the player has none of are kept as well, and Select leaves them out by their amount at
    // that time. Bag entries carry no offer.
    for (ItemSystem::Item& item : items.AllItems())
        bag._others.push_back(std::make_shared<StorageItemBind>(std::move(item), nullptr, ""));
    return bag;
}

ItemCatalogue ItemCatalogue::OfStore(const ItemSystem& items, int storeNumber, ClosedOffers closed) {
    ItemCatalogue store;
    for (const auto* const offer : TableManager::StoreSettings::GetStoreListByStoreNum(storeNumber)) {
        ItemSystem::Item item = items.GetItem(offer->ItemIndex);
        if (!item || (!offer->IsOpen && closed == ClosedOffers::LeftOut)) continue;
        Entries& place = offer->SortBy != 0 ? store._front : store._others;
        place.push_back(std::make_shared<StorageItemBind>(std::move(item), offer, ""));
    }
    // Stable, so offers with equal SortBy keep the order of the store's table. Offers with SortBy
    // 2, 0 and 1 give a front of 1 and 2, while the 0 goes to the others.
    std::ranges::stable_sort(store._front, {}, [](const auto& entry) { return entry->StoreData->SortBy; });
    return store;
}

ItemCatalogue::Entries ItemCatalogue::Select(StorageSubType category) const {
    using Line = TableManager::ItemBagSortSetting;
    static constexpr int Line::*Columns[] = {&Line::Tab1, &Line::Tab2, &Line::Tab3, &Line::Tab4, &Line::Tab5};
    Entries selected = _front;
    // A negative category turns into a huge number here, so one check covers both ends, and such a
    // category gets the front entries alone.
    if (std::size_t(category) >= std::size(Columns)) return selected;
    // The table's rows set the order of types: a column reading 7, 0, 4 lists all items of type 7,
    // skips the empty cell, then lists those of type 4. A type entered twice in a column would
    // list its items twice.
    for (const Line& line : TableManager::ItemBagSortSettings::GetAll()) {
        const int type = line.*Columns[std::size_t(category)];
        if (type == 0) continue;
        std::ranges::copy_if(_others, std::back_inserter(selected), [&](const auto& entry) {
            const ItemInfoBind& item = *entry->SelfData;
            return item.BaseData->Type == type && item.BaseData->ItemOpen && (!_isBag || item.Amount != 0);
        });
    }
    return selected;
}

std::shared_ptr<StorageItemBind> FindByItem(const ItemCatalogue::Entries& entries, int itemId) {
    const auto found = std::ranges::find(entries, itemId, [](const auto& entry) { return entry->SelfData->Id; });
    return found == entries.end() ? nullptr : *found;
}

std::shared_ptr<StorageItemBind> FindByGoods(const ItemCatalogue::Entries& entries, int goodsId) {
    const auto found = std::ranges::find_if(
        entries, [goodsId](const auto& entry) { return entry->StoreData && entry->StoreData->GoodsID == goodsId; });
    return found == entries.end() ? nullptr : *found;
}

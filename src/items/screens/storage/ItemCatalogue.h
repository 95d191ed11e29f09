#pragma once

#include <memory>
#include <vector>

#include "core/types/EnumNames.h"

class ItemSystem;
class StorageItemBind;

/// The categories of items, which are the columns of the table ItemBagSort.
NAMED_ENUM(StorageSubType, Special = 0, Resources = 1, SpeedUp = 2, Battle = 3, Tresure = 4);

/// What a window can list, by category: the player's bag or the offers of one store.
class ItemCatalogue {
public:
    using Entries = std::vector<std::shared_ptr<StorageItemBind>>;
    enum class ClosedOffers { Listed, LeftOut };

    /// An empty one.
    ItemCatalogue() = default;
    /// It follows the player's amounts, and lists only what he has.
    static ItemCatalogue OfBag(const ItemSystem& items);
    static ItemCatalogue OfStore(const ItemSystem& items, int storeNumber, ClosedOffers closed);

    /// First the offers with a place of their own, which stand in every category; then the open items by their types.
    Entries Select(StorageSubType category) const;

private:
    Entries _front, _others;
    bool _isBag = false;
};

// Null when there is none.
std::shared_ptr<StorageItemBind> FindByItem(const ItemCatalogue::Entries& entries, int itemId);
std::shared_ptr<StorageItemBind> FindByGoods(const ItemCatalogue::Entries& entries, int goodsId);

/*
 * Ties an item to its optional store row and settles the amount and name to show.
 */
#include "tables/StorageItemBind.h"

#include <utility>

#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"

StorageItemBind::StorageItemBind(std::shared_ptr<ItemInfoBind> item, const TableManager::StoreSetting* store,
                                 std::string coverdName)
    : StoreData(store),
      SelfData(std::move(item)),
      StoreCount(store ? store->Amount : 0),
      CoverdName(std::move(coverdName)) {}

std::string StorageItemBind::StoreItemName() const {
    // Without a name of its own, SelfData must not be null.
    return CoverdName.empty() ? SelfData->BaseData->FullName() : CoverdName;
}

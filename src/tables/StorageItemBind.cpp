#include "tables/StorageItemBind.h"

#include <utility>

#include "tables/items/StoreSettings.h"

StorageItemBind::StorageItemBind(std::shared_ptr<ItemInfoBind> item, const TableManager::StoreSetting* store,
                                 std::string coverdName)
    : StoreData(store),
      SelfData(std::move(item)),
      StoreCount(store ? store->Amount : 0),
      CoverdName(std::move(coverdName)) {}

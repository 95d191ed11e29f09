#pragma once

#include <memory>
#include <string>

#include "tables/ItemInfoBind.h"

namespace TableManager {
class StoreSetting;
}

/// An entry in a list of items, which may be on offer in a store.
class StorageItemBind {
public:
    /// `store` may be null.
    StorageItemBind(std::shared_ptr<ItemInfoBind> item, const TableManager::StoreSetting* store,
                    std::string coverdName);

    /// The name of its own if it has one, or else the item's.
    std::string StoreItemName() const;

    const TableManager::StoreSetting* StoreData;
    std::shared_ptr<ItemInfoBind> SelfData;
    int StoreCount;               ///< how many one purchase gives, or the reward holds
    std::string CoverdName;       ///< shown instead of the item's name, unless empty
    std::string PropertyDisplay;  ///< an additional line, unless empty
};

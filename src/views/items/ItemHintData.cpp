/*
 * Builds the records that tell the hint window what to explain; each constructor passes its own
 * ShowType to the base, so that a reader can tell from Type which fields are there.
 */
#include "views/items/ItemHintData.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"

std::shared_ptr<ItemInfoBind> ItemHintData::NoneOf(const TableManager::ItemSetting* item) {
    return item ? std::make_shared<ItemInfoBind>(*item) : nullptr;
}

ItemHintData::ItemHintData(int itemId, Engine::RectTransform* target)
    : ItemHintBaseData(ShowType::Hint), ItemInfo(NoneOf(TableManager::ItemSettings::Get(itemId))), Target(target) {}

ItemDetailListData::ItemDetailListData(std::string title, std::string hint, Entry itemInfo, bool isStoreName,
                                       Entries itemList)
    : ItemHintBaseData(ShowType::DetailList),
      Title(std::move(title)),
      Hint(std::move(hint)),
      ItemInfo(std::move(itemInfo)),
      IsStoreName(isStoreName),
      ItemList(std::move(itemList)) {
    // Negating the quality puts the highest first while ids still rise: quality 3 with id 7, 5
    // with id 9 and 5 with id 2 end up as ids 2, 9, 7. Every entry must be non-null, with its
    // SelfData and BaseData set.
    std::ranges::stable_sort(ItemList, {}, [](const Entry& entry) {
        return std::pair(-entry->SelfData->BaseData->Quality, entry->SelfData->Id);
    });
}

ItemPartData::ItemPartData(const PartViewInitData& partInfo, Engine::RectTransform* target)
    : ItemHintBaseData(ShowType::Part), PartInfo(partInfo), Target(target) {}

ItemEffectData::ItemEffectData(int stateID, Engine::RectTransform* target)
    : ItemHintBaseData(ShowType::Effect), StateID(stateID), Target(target) {}

/*
 * Pushes one item-use hint with the item's full name; an amount above 1 is added with grouped
 * digits, as in "Name x 1,500".
 */
#include "items/UsedItemHint.h"

#include "core/types/Format.h"
#include "tables/items/ItemSettings.h"
#include "ui/hints/HintManager.h"

void HintAtUsedItem(const TableManager::ItemSetting& item, int amount) {
    const std::string name = item.FullName();
    HintManager::PushHintMessage(HintType::ItemUse, "{Message_100042}",
                                 {amount > 1 ? Core::Format("{0} x {1:#,0}", name, amount) : name});
}

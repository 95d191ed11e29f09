/*
 * Hands each added row to the next place in order; Clear starts again at the first, and callers
 * may add no more than PlaceCount() rows in between.
 */
#include "store/screens/shop/BuyGoldItemGroup.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "store/screens/shop/BuyGoldItem.h"

ENGINE_COMPONENT(BuyGoldItemGroup);

void BuyGoldItemGroup::Clear() {
    HOTFIX(Clear);
    _itemIndex = 0;
}

void BuyGoldItemGroup::AddItem(const TableManager::CashFlowSetting& row) {
    HOTFIX(AddItem, row);
    Items[_itemIndex++]->Set(row);
}

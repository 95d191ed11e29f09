/*
 * Runs a panel for a single item, whose one button either uses it or buys and uses it. The
 * InitView that takes an item id looks up the item and a store offer, and passes both to the other
 * InitView, which keeps them in _nowItem. OnBuyClick decides from _nowItem and the callback, then
 * hides the panel, which drops _nowItem.
 */
#include "views/items/ItemUseOrBuyView.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "views/items/ItemActions.h"

ENGINE_COMPONENT(ItemUseOrBuyView);

namespace {

ItemSystem* ItemSystemOrComplaint() {
    auto* const items = GetSubsystem<ItemSystem>();
    if (!items) Debug::LogError("if(_itemSystem == null)");
    return items;
}

}  // namespace

bool ItemUseOrBuyView::InitView(int itemID, const std::string& title, UseCallback callback, int storeID) {
    HOTFIX(InitView, itemID, title, callback, storeID);
    // Cleared before any early return, so a callback from an earlier item cannot outlive a failed
    // call.
    _onUseOrBuyAndUse = nullptr;
    // An id of 0 means no item and logs nothing.
    const ItemSystem* const items = itemID == 0 ? nullptr : ItemSystemOrComplaint();
    const auto item = items ? items->GetItem(itemID) : nullptr;
    if (!item) {
        Hide();
        return false;
    }
    _onUseOrBuyAndUse = std::move(callback);
    titleDisplay.Raise(title);
    const bool isOwned = item->Amount >= 1;
    const auto* const offer = isOwned ? nullptr : TableManager::StoreSettings::GetByItemIdAndStoreNum(itemID, storeID);
    InitView(std::make_shared<StorageItemBind>(item, offer, ""), false);
    // Must follow InitView, which sets a price only when there is an offer.
    if (!isOwned && !offer) SetPrice(item->BaseData->GoldValuation);
    return true;
}

void ItemUseOrBuyView::InitView(const std::shared_ptr<StorageItemBind>& input, bool forceUse) {
    HOTFIX(InitView, input, forceUse);
    _nowItem = input;
    StorageItemBindView::InitView(input, false);
}

void ItemUseOrBuyView::OnBuyClick() {
    HOTFIX(OnBuyClick);
    ItemSystem* const items = ItemSystemOrComplaint();
    if (!items || !_nowItem) return;
    const ItemInfoBind& item = *_nowItem->SelfData;
    // The order matters: a callback takes precedence even when none are held, and then gets 0.
    // After it come using a held item, buying through the offer, and buying by item id.
    if (_onUseOrBuyAndUse)
        _onUseOrBuyAndUse(item.Amount);
    else if (item.Amount > 0)
        ItemActions::UseOrComplain(item.Id, 1);
    else if (_nowItem->StoreData)
        items->AskBuyAndUseItem(_nowItem->StoreData->GoodsID, 1, nullptr, true);
    else
        items->AskBuyAndUseItemByItemID(item.Id, 1, nullptr);
    // Comes last, because it releases _nowItem, to which `item` refers.
    Hide();
}

void ItemUseOrBuyView::Hide() {
    HOTFIX(Hide);
    _nowItem = nullptr;
    StorageItemBindView::Hide();
}

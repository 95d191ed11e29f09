/*
 * Offers the goods of one store that give one needed item, and shows the amount owned against the
 * amount needed. OnShow takes item, amount and store from the window's data and builds
 * _selectedItems, in which the clicks then look up their entry. A purchase passes from the amount
 * dialog through the price check and a confirmation to ItemSystem. Its NotifyItemRefresh event
 * redraws the list and the dialog.
 */
#include "store/screens/items/SpecialPriceStoreUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "items/screens/storage/ItemCatalogue.h"
#include "store/SpecialPriceInitData.h"
#include "store/screens/items/StoreItems.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "views/items/ItemListView.h"
#include "views/items/StorageItemBindView.h"

using TableManager::StoreSetting;

ENGINE_COMPONENT(SpecialPriceStoreUI);

void SpecialPriceStoreUI::OnShow() {
    HOTFIX(OnShow);
    const auto* const data = Engine::DataAs<SpecialPriceInitData>(root->InitData());
    const auto* const items = GetSubsystem<ItemSystem>();
    if (!data || !items) return;
    // The window may be shown again without being hidden between; dropping the old listeners first
    // keeps RefreshItem from being registered twice.
    UnregisterAllEvent();
    RegisterListener<NotifyItemRefresh>(&SpecialPriceStoreUI::RefreshItem);
    targetItemID = data->targetItemID;
    _needAmount = data->needAmount;
    const auto target = items->GetItem(targetItemID);
    if (itemIcon && target) ImageLoader::Load(target->BaseData->IconResourcesPath(), itemIcon);
    // The dialog is copied from its template once and reused by later shows.
    if (!buyOrUseItemRoot && buyOrUseItemTemplate) buyOrUseItemRoot = &buyOrUseItemTemplate->CopyInto(dialogParent);
    targetList->usedTemplate->onUseClick = {this, &SpecialPriceStoreUI::OnItemUseClick};
    targetList->usedTemplate->onBuyClick = {this, [this](int goodsID) { OnItemBuyClick(goodsID); }};

    // An unknown item leaves the list empty, but the amounts are still drawn.
    _selectedItems.clear();
    if (target)
        for (const StoreSetting* const goods : TableManager::StoreSettings::GetStoreListByStoreNum(data->storeID))
            if (goods->ItemIndex == targetItemID)
                _selectedItems.push_back(std::make_shared<StorageItemBind>(target, goods, ""));
    // Goods with an equal SortBy keep the order in which the store lists them.
    std::ranges::stable_sort(_selectedItems, {}, [](const auto& entry) { return entry->StoreData->SortBy; });
    RefreshContent();
}

void SpecialPriceStoreUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
    if (buyOrUseItemRoot) buyOrUseItemRoot->Hide();
}

void SpecialPriceStoreUI::OnBackButton() {
    HOTFIX(OnBackButton);
    root->DestroyUI();
}

void SpecialPriceStoreUI::RefreshContent() {
    HOTFIX(RefreshContent);
    targetList->InitDatas(_selectedItems);
    const int owned = NeedSubsystem<ItemSystem>().GetItemAmount(targetItemID);
    itemAmountEvent.Raise(ORVUtility::ItemNeedAmountText(owned, _needAmount));
}

void SpecialPriceStoreUI::RefreshItem() {
    HOTFIX(RefreshItem);
    RefreshContent();
    if (buyOrUseItemRoot) buyOrUseItemRoot->RefreshContent();
}

void SpecialPriceStoreUI::OnItemUseClick(int itemID) {
    HOTFIX(OnItemUseClick, itemID);
    const auto entry = FindByItem(_selectedItems, itemID);
    if (!entry) return;
    // The call needs a variable for the failed condition, but only the yes or no is used here.
    if (const TableManager::ConditionSetting* failed = nullptr; !entry->SelfData->BaseData->CheckCondition(failed))
        return NeedSubsystem<ItemSystem>().ShowUseItemFailCondition(nullptr);
    StoreItems::Use(entry, buyOrUseItemRoot, [](ItemContinueUseOrBuyView& dialog, const StoreItems::Entry& item) {
        dialog.InitView(item, false);
    });
}

void SpecialPriceStoreUI::OnItemBuyClick(int goodsID) {
    HOTFIX(OnItemBuyClick, goodsID);
    const auto entry = FindByGoods(_selectedItems, goodsID);
    if (!entry) return;
    // Checked before the amount is asked for, so the player does not fill in a dialog for an item
    // that may not be used yet.
    if (const TableManager::ConditionSetting* failed = nullptr; !entry->SelfData->BaseData->CheckCondition(failed))
        return NeedSubsystem<ItemSystem>().ShowUseItemFailCondition(nullptr);
    // The dialog answers through the overload that takes the goods and the chosen amount.
    StoreItems::AskHowManyToBuy(entry, buyOrUseItemRoot, {this, [this](const StoreSetting& goods, int amount) {
                                                              OnItemBuyClick(goods, amount);
                                                          }});
}

void SpecialPriceStoreUI::OnItemBuyClick(const StoreSetting& goods, int amount) {
    HOTFIX(OnItemBuyClick, goods, amount);
    // Whether the player can pay depends on the amount, so this check has to wait for the dialog.
    if (!StoreItems::CanPay(goods, amount)) return;
    ItemSystem* const items = &NeedSubsystem<ItemSystem>();
    // The price is widened before it is multiplied: 300,000 times 10,000 is 3,000,000,000, more
    // than a 32-bit int holds. The goods are captured by reference and must outlive the message
    // box, which holds for a row of the settings table but would not for a local copy.
    MessageBoxManager::Instance()->ShowPurchaseCheck(
        Core::Saturate(std::int64_t(goods.Price) * amount),
        {items, [items, &goods, amount] { items->BuyItem(goods, amount); }});
}

/*
 * Offers the goods of the gift store for one named player. OnShow empties the list, takes the
 * recipient from the window's data and only then loads the goods, so the list stays empty without
 * a name. Changing the category selects again from the loaded catalogue, and clicks are looked up
 * in the current selection. A gift has to pass the item's condition, the gold balance and a
 * purchase check before ItemSystem is asked to send it.
 */
#include "items/screens/storage/GiftStoreUI.h"

#include "account/sdk/AppEvent.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "items/StoreNumbers.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"
#include "views/items/ItemListView.h"
#include "views/items/StorageItemBindView.h"

ENGINE_COMPONENT(GiftStoreUI);

void GiftStoreUI::OnShow() {
    HOTFIX(OnShow);
    // Nothing may go to the recipient of last time.
    _normalStores = {};
    // With the catalogue just emptied, this clears the rows on screen, so the early returns below
    // leave nothing to click.
    RefreshContent();
    if (!root->InitData()) return;
    const auto* const name = Engine::DataAs<std::string>(root->InitData());
    if (!name || name->empty()) return Debug::LogError("[ERROR] Gift Store not contain PlayerName!!!");
    targetPlayerName = *name;
    if (displayNameText) {
        const std::string written = Core::AsWritten(targetPlayerName);
        const Core::Argument arguments[] = {written};
        displayNameText->SetText(
            LocalizationManager::FormatText(LocalizationManager::GetTextValue("{UI_Storage_sendgift}"), arguments));
    }
    // The rows report only a goods id; the overload taking an int finds the entry for it and sends
    // a single piece.
    targetList->usedTemplate->onBuyClick = {this, [this](int goodsId) { OnItemSendGiftClick(goodsId); }};
    if (const auto* const items = GetSubsystem<ItemSystem>())
        _normalStores = ItemCatalogue::OfStore(*items, StoreNumbers::Gifts, ItemCatalogue::ClosedOffers::Listed);

    // The handler is detached while the toggles are set to the current category, so that this
    // cannot run SetStorageSubType; the refresh below fills the list once instead.
    storageSubTypeToggles->onToggleChange = nullptr;
    storageSubTypeToggles->InitToggleData(int(nowStorageSubType.Get()));
    storageSubTypeToggles->onToggleChange = {this, &GiftStoreUI::SetStorageSubType};
    RefreshContent();
}

void GiftStoreUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
}

void GiftStoreUI::OnBackButton() {
    HOTFIX(OnBackButton);
    root->DestroyUI();
}

void GiftStoreUI::OnClickGold() {
    HOTFIX(OnClickGold);
    UIManager::Instance()->Show(UIName::StoreUI, false);
}

// The category outlives a closing of the window: OnShow sets the toggles from it. The catalogue is
// not loaded again here, only filtered anew.
void GiftStoreUI::SetStorageSubType(int subType) {
    HOTFIX(SetStorageSubType, subType);
    nowStorageSubType = StorageSubType(subType);
    RefreshContent();
}

void GiftStoreUI::RefreshContent() {
    HOTFIX(RefreshContent);
    _selectedItems = _normalStores.Select(nowStorageSubType);
    targetList->InitDatas(_selectedItems);
}

void GiftStoreUI::OnItemSendGiftClick(int goodsId) {
    HOTFIX(OnItemSendGiftClick, goodsId);
    const auto entry = FindByGoods(_selectedItems, goodsId);
    // The selection may have changed since the row was drawn; goods that are no longer in it are
    // ignored.
    if (!entry) return;
    if (const TableManager::ConditionSetting* failed = nullptr; !entry->SelfData->BaseData->CheckCondition(failed))
        return NeedSubsystem<ItemSystem>().ShowUseItemFailCondition(nullptr);
    OnItemSendGiftClick(*entry->StoreData, 1);
}

void GiftStoreUI::OnItemSendGiftClick(const TableManager::StoreSetting& goods, int amount) {
    HOTFIX(OnItemSendGiftClick, goods, amount);
    // Widened before the multiplication, as a product of two ints can overflow: 50,000 gold times
    // 50,000 pieces is 2,500,000,000, more than 32 signed bits hold.
    const std::int64_t total = std::int64_t(goods.Price) * amount;
    if (NeedSubsystem<PlayerSystem>().Gold().Value() < total) return MessageBoxUtility::GoldNotEnough();
    ItemSystem* const items = &NeedSubsystem<ItemSystem>();
    // The recipient is copied, so a later OnShow for another player cannot redirect a gift that
    // still waits for its confirmation. The lambda captures nothing of the window itself.
    const auto send = [items, &goods, amount, total, recipient = targetPlayerName] {
        using namespace OrvSdk::Facebook;
        items->AskSendGift(goods, amount, recipient);
        AppEvent::LogSpendCreditsEvent("", std::to_string(goods.GoodsID), SpendingCreditType::Product, double(total));
    };
    MessageBoxManager::Instance()->ShowPurchaseCheck(Core::Saturate(total), {items, send});
}

void GiftStoreUI::OnItemDetialClick(int itemId, Engine::RectTransform* target) {
    HOTFIX(OnItemDetialClick, itemId, target);
    // Looks up by item id, not goods id; should several listed offers sell the same item, the
    // first one is shown.
    if (auto entry = FindByItem(_selectedItems, itemId))
        UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemDetailData>(std::move(entry)));
}

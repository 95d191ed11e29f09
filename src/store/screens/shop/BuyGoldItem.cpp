/*
 * Fills one place of the gold shop from a row of the cash flow table. Set keeps the row and draws
 * it; a StoreRefreshEvent draws the same row again, as the first-purchase bonus depends on the
 * store's present state.
 */
#include "store/screens/shop/BuyGoldItem.h"

#include "alliance/screens/gifts/GuildGiftIcon.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "tables/items/StoreSettings.h"
#include "ui/images/ImageLoader.h"
#include "views/store/PackageBuyButton.h"

ENGINE_COMPONENT(BuyGoldItem);

void BuyGoldItem::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<StoreRefreshEvent>(&BuyGoldItem::OnStoreRefresh);
}

void BuyGoldItem::OnStoreRefresh() {
    HOTFIX(OnStoreRefresh);
    // A refresh may come before Set has given a row.
    if (_cashFlowSetting) UpdateView(*_cashFlowSetting);
}

void BuyGoldItem::Set(const TableManager::CashFlowSetting& row) {
    HOTFIX(Set, row);
    // Keeps the address, not a copy, so the row must stay alive until the next Set or the end of
    // this item.
    _cashFlowSetting = &row;
    GetObject().SetActive(true);
    UpdateView(row);
}

void BuyGoldItem::UpdateView(const TableManager::CashFlowSetting& row) {
    HOTFIX(UpdateView, row);
    ImageLoader::Load(row.IconResourcePath(), Icon);
    GetGold->SetText(ORVUtility::ConvertIntToStringWithCommas(row.GetGold));
    GiftIcon->Set(row.GuildGiftID);
    const auto* const store = GetSubsystem<StoreSystem>();
    // Without a store the pack counts as bought before, and no bonus is shown.
    const bool isFirst = store && store->StoreGroupInfo->IsFirstBuyGold(row.CashFlowID);
    BonusGold->GetObject().SetActive(isFirst);
    FirstBuyIcon->SetActive(isFirst);
    if (isFirst) {
        BonusGold->SetText("+" + ORVUtility::ConvertIntToStringWithCommas(row.Bonus));
        FirstBuyText->SetStringKey(row.Label1);
    }
    BuyButton->SetPackage(std::make_shared<StoreInfo>(row, StoreSystem::Platform()));
}

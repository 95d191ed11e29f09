/*
 * Fills one card's texts, icon and quality frame, and shows either the use button or the buy
 * button, depending on the amount owned. SetItemInfo keeps the card, and the two click handlers
 * pass its data to the resource window. Before the first SetItemInfo, or without a window, a click
 * does nothing.
 */
#include "items/screens/resources/ResourceUseSubItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/ItemSystem.h"
#include "items/StoreNumbers.h"
#include "items/screens/resources/ResourceUseUI.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/images/IconLoader.h"

ENGINE_COMPONENT(ResourceUseSubItem);
ENGINE_OPERATION(ResourceUseSubItem, OnUseClick);
ENGINE_OPERATION(ResourceUseSubItem, OnBuyAndUseClick);

void ResourceUseSubItem::SetItemInfo(const std::shared_ptr<ItemInfoBind>& itemInfo) {
    _itemInfo = itemInfo;
    const TableManager::ItemSetting& item = *itemInfo->BaseData;
    // The amount comes from the item system and not from itemInfo->Amount; it decides which button
    // is shown and whether a price is looked up.
    const int amount = NeedSubsystem<ItemSystem>().GetItemAmount(item.ItemID);
    hasAmountText->SetPostfix(Core::Format("{0:#,0}", amount));
    titleText->SetStringKey(item.FullName());
    dscText->SetStringKey(item.FullItemInfo());
    useButton->GetObject().SetActive(amount != 0);
    buyUseButton->GetObject().SetActive(amount == 0);
    if (amount == 0) {
        using namespace StoreNumbers;
        const auto* const offer =
            TableManager::StoreSettings::GetByItemIdAndStoreTypeAndStoreNum(item.ItemID, UsualType, Shop);
        // A missing offer is logged, and the price then reads 0.
        if (!offer)
            Debug::LogErrorFormat("no StoreSetting, itemId: {0}, type: {1}, num: {2}", item.ItemID, UsualType, Shop);
        priceText->SetText(ORVUtility::ConvertIntToStringWithCommas(offer ? offer->Price : 0));
    }
    icon->SetIconPath(item.IconResourcesPath());
    int quality = 0;
    // The counter is raised before it is compared, so quality 3 enables the third frame alone, and
    // a quality of 0 or beyond the list enables none.
    for (Engine::Image* const frame : qualityIcons) frame->SetEnabled(item.Quality == ++quality);
}

void ResourceUseSubItem::OnUseClick() {
    if (_itemInfo && resourceUseUi) resourceUseUi->OnUseItem(*_itemInfo->BaseData, _itemInfo->Amount);
}

void ResourceUseSubItem::OnBuyAndUseClick() {
    // The lookup may find nothing; OnBuyAndUseItem returns at once on null.
    if (_itemInfo && resourceUseUi)
        resourceUseUi->OnBuyAndUseItem(
            TableManager::StoreSettings::GetByItemIdAndStoreType(_itemInfo->Id, StoreNumbers::UsualType));
}

/*
 * Adds a store's side to an item row: price, currency, pack size and the state of the button.
 * InitView lets ItemInfoBindView fill in the item first, then lays the offer over it. OnBuyClick
 * reports the goodsID stored there, so the row itself buys nothing.
 */
#include "views/items/StorageItemBindView.h"

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(StorageItemBindView);

void StorageItemBindView::InitView(const std::shared_ptr<StorageItemBind>& input, bool forceUse) {
    HOTFIX(InitView, input, forceUse);
    if (!input || !input->SelfData) return Hide();
    const ItemInfoBind& item = *input->SelfData;
    const bool isOwned = item.Amount >= 1;
    SwitchOwnState(int(isOwned ? EOwnState::Own : EOwnState::NotOwn));
    // Sets itemName and raises the plain name, so it has to run before the pack size is added
    // below. NoNeed leaves the text of the need empty.
    InitView(input->SelfData, NoNeed, forceUse);
    SetButtonStringDisplay(isOwned ? ownString : notOwnString);

    const TableManager::StoreSetting* const offer = input->StoreData;
    goodsID = offer ? offer->GoodsID : 0;
    offerDisplay.Raise(offer != nullptr);
    // Without an offer the price and currency icon keep their last values; offerDisplay tells the
    // template so, and ItemUseOrBuyView sets a price of its own afterwards.
    if (offer) {
        SetPrice(offer->Price);
        if (const auto* const currency = TableManager::ItemSettings::Get(offer->CurrencyType))
            currencyIconDisplay.Raise(currency->IconResourcesPath());
    }
    // A StoreCount of 5 gives "x 5", which is also put after the name. For 1 or less the text is
    // empty, which clears what a reused row showed before.
    const std::string units = input->StoreCount > 1 ? Core::Format("x {0}", input->StoreCount) : "";
    if (!units.empty()) SetName(itemName + " " + units);
    SetStoreAmount(units);

    // Each InitView returns the button to None, so a caller that wants Lock or Free must set it
    // afterwards.
    SetButtonState(int(EButtonState::None));
    // Item 1001 gets the name "StoreItem_1001".
    setPluginName.Raise(Core::Format("StoreItem_{0}", item.Id));
    SetProperty(input->PropertyDisplay);
}

void StorageItemBindView::Clear() {
    HOTFIX(Clear);
    ItemInfoBindView::Clear();
    SetPrice(0);
    SwitchOwnState(int(EOwnState::NotOwn));
    SetButtonStringDisplay("");
}

void StorageItemBindView::OnBuyClick() {
    HOTFIX(OnBuyClick);
    onBuyClick(goodsID);
}

void StorageItemBindView::SwitchOwnState(int state) {
    HOTFIX(SwitchOwnState, state);
    if (ownSwitch) ownSwitch->Switch(state);
}

void StorageItemBindView::SetButtonState(int state) {
    HOTFIX(SetButtonState, state);
    if (buttonSwitch) buttonSwitch->Switch(state);
    // Lock and Free both make the button unresponsive; they differ just in what buttonSwitch
    // shows.
    buttonInteractable.Raise(EButtonState(state) == EButtonState::None);
}

void StorageItemBindView::SetButtonStringDisplay(const std::string& caption) {
    HOTFIX(SetButtonStringDisplay, caption);
    ownDisplay.Raise(caption);
}

void StorageItemBindView::SetPrice(int price) {
    HOTFIX(SetPrice, price);
    priceDisplay.Raise(ORVUtility::ConvertIntToStringWithCommas(price));
}

void StorageItemBindView::SetStoreAmount(const std::string& text) {
    HOTFIX(SetStoreAmount, text);
    storeAmountDisplay.Raise(text);
}

void StorageItemBindView::SetProperty(const std::string& property) {
    HOTFIX(SetProperty, property);
    propertyContentDisplay.Raise(property);
}

/*
 * Shows one offer of the port and turns taps on it into callbacks for its owner. An offer has to
 * pass CanShow before SetItem, because the methods after that use the goods and their item without
 * a test. SetItem keeps the index, the shared offer and its table row; Refresh draws from them,
 * and the tap handlers pass them on. Purchase compares the player's means with the price but takes
 * nothing itself.
 */
#include "items/screens/market/PortItemView.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "items/MaterialCheck.h"
#include "items/MessageBoxUtility.h"
#include "items/ReousrceUseUiData.h"
#include "items/ResourceCards.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Store.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/NumberSwitcher.h"
#include "ui/windows/UIManager.h"
#include "views/items/CommonItemView.h"
#include "views/items/ItemActions.h"
#include "views/items/ResourceIcon.h"

ENGINE_COMPONENT(PortItemView);
ENGINE_OPERATION(PortItemView, Purchase);

using TableManager::ItemSetting;
using TableManager::ItemSettings;
using TableManager::StoreSetting;

namespace {

constexpr int OfferIsOpen = 0, OfferIsTaken = 1;

/// Cards of resources go by what they give together: Oil+4,000.
std::string NameOfGoods(const StoreSetting& goods) {
    const ItemSetting& item = *goods.ItemSetting();
    const auto type = EItemType(item.Type);
    // Stays null for goods that are no resource card, and for a resource without an item of its
    // own; both then go by the item's full name.
    const ItemSetting* const resource =
        ResourceCards::Contains(type) ? ItemSettings::Get(int(ResourceCards::ResourceOf(type))) : nullptr;
    if (!resource) return item.FullName();
    // Widened before the multiplication: 1,000 cards of 3,000,000 make 3 billion, more than a
    // 32-bit int holds.
    const std::int64_t total = std::int64_t(ItemActions::UnitEffect(item)) * goods.Amount;
    return Core::Format("{0}+{1}", resource->FullName(), ORVUtility::ConvertIntToStringWithCommas(total));
}

}  // namespace

// An offer in a state other than open or taken is passed over silently; goods missing from the
// tables are logged.
bool PortItemView::CanShow(const Wire::PortItem& offer) {
    if (offer.exchangeState != OfferIsOpen && offer.exchangeState != OfferIsTaken) return false;
    const StoreSetting* const goods = TableManager::StoreSettings::Get(offer.goodsId);
    if (goods && goods->ItemSetting()) return true;
    Debug::LogErrorFormat("The tables lack the port's goods {0} or their item", int(offer.goodsId));
    return false;
}

void PortItemView::SetItem(int index, std::shared_ptr<Wire::PortItem> item, bool hasRefreshed) {
    _index = index;
    _item = std::move(item);
    _storeSetting = TableManager::StoreSettings::Get(_item->goodsId);
    Refresh(hasRefreshed);
}

// Can be called again for the same offer, as the buttons and the mark are set anew from its
// present state.
void PortItemView::Refresh(bool hasRefreshed) {
    const StoreSetting& goods = *_storeSetting;
    const ItemSetting& item = *goods.ItemSetting();
    const auto stack = std::make_shared<Wire::ItemInfo>();
    stack->id = goods.ItemIndex;
    stack->amount = goods.Amount;
    _itemView->SetItemId(stack);
    _itemName->SetText(NameOfGoods(goods));
    _outline->SetText(item.GetSubInfo());
    _stars->SetNumber(goods.AdditionIcon);
    _coinIcon->Set(goods.CurrencyType);
    _coinAmount->SetText(ORVUtility::ConvertIntToStringWithCommas(goods.Price));

    // Gifts and chests are the kinds whose contents can be looked into. For other goods the
    // handler is set too, but the view does not react and the button is hidden.
    const bool hasContents = EItemType(item.Type) == EItemType::eGIFT || EItemType(item.Type) == EItemType::eCHEST;
    _itemView->SetInteractable(hasContents);
    _itemView->OnClick = {this, &PortItemView::OnShowDetail};
    _detailButton->GetObject().SetActive(hasContents);

    // An open offer can be bought, and replaced as long as hasRefreshed is false; a taken one
    // shows just the mark.
    const bool isOpen = _item->exchangeState == OfferIsOpen;
    _purchaseBtn->GetObject().SetActive(isOpen);
    _purchasedMark->SetActive(!isOpen);
    _refreshBtn->GetObject().SetActive(isOpen && !hasRefreshed);
}

void PortItemView::OnRefresh() {
    OnRefreshClick(_index, *_item);
}

void PortItemView::OnShowDetail() {
    OnDetailClick(_storeSetting->ItemIndex);
}

void PortItemView::Purchase() {
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    const auto currency = EItemType(_storeSetting->CurrencyType);
    // Gold is read from the player directly. A currency that is neither gold nor one of his
    // resources counts as 0 owned.
    const std::int64_t owned =
        currency == EItemType::eGOLD ? player.Gold().Value() : MaterialCheck::ResourceOf(player, currency).value_or(0);
    // Owning exactly the price is enough: 500 buys what costs 500.
    if (owned < _storeSetting->Price)
        return currency == EItemType::eGOLD ? MessageBoxUtility::GoldNotEnough() : OfferMoreCurrency();
    OnExchangeClick(_index, *_item);
}

// Prepares the resource window for the missing currency, but opens it only from the box's positive
// button.
void PortItemView::OfferMoreCurrency() const {
    const auto data = std::make_shared<ReousrceUseUiData>();
    const EItemType card = ResourceCards::CardOf(EItemType(_storeSetting->CurrencyType));
    data->targetRecourceId = int(card);
    // Keeps the index within the four setters. A currency without a card leaves the needs unset.
    if (ResourceCards::Contains(card)) {
        using Data = ReousrceUseUiData;
        // Must stay in the order of the cards: metal's card has index 1 and so reaches SetMetal.
        static constexpr std::array Setters{&Data::SetFood, &Data::SetMetal, &Data::SetOil, &Data::SetUranium};
        // Passes the whole price, not the gap: with 300 owned of 500, the window is told 500.
        std::invoke(Setters[std::size_t(ResourceCards::IndexOf(card))], data, _storeSetting->Price);
    }
    const ItemSetting* const currency = ItemSettings::Get(_storeSetting->CurrencyType);
    auto box = MessageBoxRequest::CreateDefault();
    box.TitleText = "{Message_100066}";
    box.ContentText = "{Message_100067}";
    box.TitleParam = box.ContentParam = {currency ? currency->Name : std::string()};
    box.PositiveText = "{Message_100004}";
    box.HasCancelButton = true;
    // The lambda holds its own share of the data, which therefore outlives this call until the
    // player answers.
    box.SetOnPositiveClick(
        {this, [data](const MessageBoxRequest&) { UIManager::Instance()->Show(UIName::ResourceUseUI, data); }});
    MessageBoxManager::Instance()->Show(box);
}

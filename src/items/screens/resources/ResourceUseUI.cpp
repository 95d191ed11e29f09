/*
 * Runs the window in which cards are used, or bought and used, for a resource, stamina or energy.
 * OnShow reads the request, sets up the tabs and then picks the type; SetTargetType fills the list
 * and ties the figure at the top to the matching player value. Changes of the stock come through
 * OnHoldingUpdate, while those of stamina and energy go straight to OnResourceUpdate. Clicks in
 * the list lead to OnUseItem and OnBuyAndUseItem, which check limits or price first. What is shown
 * depends on _currentItemType and _request, so OnShow sets both before the rest.
 */
#include "items/screens/resources/ResourceUseUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "items/screens/resources/ResourceUseListContentFiller.h"
#include "player/system/ResourceStock.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/toggles/CommonToggleView.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemContinueUseOrBuyView.h"

ENGINE_COMPONENT(ResourceUseUI);

void ResourceUseUI::OnShow() {
    HOTFIX(OnShow);
    UseItemUI::OnShow();
    RegisterListener<NotifyItemRefresh>([this] { Refresh(); });
    const auto* const data = Engine::DataAs<ReousrceUseUiData>(InitData());
    // A window opened without data gets a default request, and where no type is named, food cards
    // are listed.
    _request = data ? *data : ReousrceUseUiData();
    _currentItemType = EItemType(_request.targetRecourceId.value_or(int(EItemType::eFOOD_CARD)));

    const bool isResource = ResourceCards::Contains(_currentItemType);
    toggleView->GetObject().SetActive(isResource);
    if (isResource) {
        // The callback is off while the tabs are set up, so that InitToggleData can't set off
        // OnTabChange; SetTargetType below does that work once.
        toggleView->onToggleChange = nullptr;
        for (int index = 0; index < ResourceCards::Count; ++index) SetUpTab(index);
        toggleView->InitToggleData(ResourceCards::IndexOf(_currentItemType));
        toggleView->onToggleChange = {this, &ResourceUseUI::OnTabChange};
    }
    contentFiller->onBuyClick = {this, &ResourceUseUI::OnItemBuyClick};
    contentFiller->onUseClick = {this, &ResourceUseUI::OnItemUseClick};
    SetTargetType(int(_currentItemType));
    titleDisplay.Raise(isResource ? RESOURCE_USE_TITLE : ENERGY_USE_TITLE);
    // The dialog is copied once and kept. OnHide only hides it, so a later OnShow finds it here.
    if (!buyOrUseItemRoot && buyOrUseItemTemplate)
        buyOrUseItemRoot = &buyOrUseItemTemplate->CopyInto(buyOrUsePlaceRoot);
}

void ResourceUseUI::OnHide() {
    HOTFIX(OnHide);
    UseItemUI::OnHide();
    UnregisterAllEvent();
    RemoveAllAddedProperty();
    UnsubstribeAllPropertyListener();
    // Dropped along with the subscriptions: SetTargetType would otherwise unsubscribe the old
    // listener again, and OnReloaded would replay values that are no longer updated.
    _holdingListeners = {};
    _intPropertyListener = nullptr;
    if (buyOrUseItemRoot) buyOrUseItemRoot->Hide();
}

// Replays the last values of each listener, which makes OnResourceUpdate read the cap anew. Places
// without a tab hold no listener and are passed over.
void ResourceUseUI::OnReloaded() {
    HOTFIX(OnReloaded);
    // The buildings that raise the limits were loaded after the stock.
    for (int index = 0; index < std::ssize(_holdingListeners); ++index)
        if (const auto& listener = _holdingListeners[std::size_t(index)])
            OnHoldingUpdate(index, listener->LastValue(), listener->Value());
}

void ResourceUseUI::OnBackClick() {
    HOTFIX(OnBackClick);
    DestroyUI();
}

int ResourceUseUI::NeedOf(int index) const {
    // The order must match the indices of ResourceCards and ResourceStock::All. An index outside 0
    // to 3 makes at() throw.
    const std::array needs{_request.foodNeedAmount, _request.metalNeedAmount, _request.oilNeedAmount,
                           _request.uraniumNeedAmount};
    return needs.at(std::size_t(index));
}

void ResourceUseUI::SetUpTab(int index) {
    HOTFIX(SetUpTab, index);
    const ResourceStock& resource = ResourceStock::All.at(std::size_t(index));
    const auto* const player = GetSubsystem<PlayerSystem>();
    // With a need of 500, a stock of 300 is short and one of 500 is not. Without a player system
    // nothing counts as short, so a request that needs resources then shows no tabs.
    const bool isShort = player && (player->*resource.stock)().Value() < NeedOf(index);
    const bool isShown = !_request.needResource || isShort;
    toggleView->SetToggleActive(index, isShown);
    if (!isShown) return;
    const auto update = [this, index](std::int64_t previous, std::int64_t now) {
        OnHoldingUpdate(index, previous, now);
    };
    const auto& listener = _holdingListeners[std::size_t(index)] =
        SubscribeProperty<std::int64_t>(resource.key, update);
    // The first values are passed on by hand, so that the tab's mark is right before the stock
    // next changes.
    if (listener) update(listener->LastValue(), listener->Value());
}

void ResourceUseUI::OnTabChange(int index) {
    HOTFIX(OnTabChange, index);
    // Choosing the current tab again would only send the list back to its top.
    if (ResourceCards::At(index) != _currentItemType) SetTargetType(int(ResourceCards::At(index)));
}

void ResourceUseUI::SetTargetType(int type) {
    HOTFIX(SetTargetType, type);
    // Set before the updates below, because OnHoldingUpdate compares its index with this type.
    const auto card = _currentItemType = EItemType(type);
    contentFiller->SetTargetType(type);
    const auto icon = GetResourceIconSprite(card);
    curFocusResImage->SetSprite(icon);
    curFocusResImage->SetEnabled(icon != nullptr);
    // The old listener has to go first, or a change of stamina would go on writing its figure over
    // that of the type now shown.
    if (_intPropertyListener) std::exchange(_intPropertyListener, nullptr)->Unsubscribe();

    if (card == EItemType::eSTAMINA_CARD || card == EItemType::eENERGY_CARD) {
        const auto key =
            card == EItemType::eSTAMINA_CARD ? PropertyKey::PlayerHasStamina : PropertyKey::PlayerHasEnergy;
        const auto update = [this, card](int previous, int now) { OnResourceUpdate(card, previous, now); };
        _intPropertyListener = SubscribeProperty<int>(key, update);
        if (_intPropertyListener) update(_intPropertyListener->LastValue(), _intPropertyListener->Value());
    } else if (ResourceCards::Contains(card)) {
        const int index = ResourceCards::IndexOf(card);
        // No new subscription is needed for a resource, as SetUpTab made one for each tab shown;
        // its last values fill the figure.
        if (const auto& listener = _holdingListeners[std::size_t(index)])
            OnHoldingUpdate(index, listener->LastValue(), listener->Value());
    }
    Refresh();
}

void ResourceUseUI::Refresh() {
    HOTFIX(Refresh);
    contentFiller->RefreshContent();
    if (buyOrUseItemRoot) buyOrUseItemRoot->RefreshContent();
}

void ResourceUseUI::OnHoldingUpdate(int index, std::int64_t previous, std::int64_t now) {
    HOTFIX(OnHoldingUpdate, index, previous, now);
    // The listeners of all shown tabs arrive here, but only the current one may write the figure
    // at the top. The mark on the tab is updated either way.
    if (_currentItemType == ResourceCards::At(index)) OnResourceUpdate(_currentItemType, previous, now);
    if (std::size_t(index) < toggleVFX.Size())
        toggleVFX[std::size_t(index)]->SetActive(_request.needResource && now < NeedOf(index));
}

// A target other than 0 is shown behind the stock: with 3,200 of 5,000 needed, the texts are 3,200
// in prefixColor and /5,000. Energy stays white below its maximum. With no target and no needed
// resources, the cap takes that place, and a stock that reaches it turns to prefixFullColor. Where
// a request needs 0 of the resource, the second text is empty.
void ResourceUseUI::OnResourceUpdate(EItemType type, std::int64_t previous, std::int64_t now) {
    HOTFIX(OnResourceUpdate, type, previous, now);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    Engine::Color color = Engine::Color::White();
    std::optional<std::int64_t> whole;
    if (const std::int64_t target = TargetOf(type).value_or(0); target != 0) {
        whole = target;
        if (now < target && type != EItemType::eENERGY_CARD) color = prefixColor;
    } else if (!_request.needResource) {
        whole = ResourceCards::Contains(type)
                    ? (player->*ResourceStock::All[std::size_t(ResourceCards::IndexOf(type))].most)().Value()
                    : 0;
        if (now >= *whole) color = prefixFullColor;
    }
    curFocusResPrefixText->SetColor(color);
    curFocusResPrefixText->SetText(ORVUtility::ConvertIntToStringWithCommas(now));
    curFocusResText->SetText(whole ? "/" + ORVUtility::ConvertIntToStringWithCommas(*whole) : "");
    if (buyOrUseItemRoot) buyOrUseItemRoot->RefreshContent();
}

// Stamina and energy answer with their maximum whatever the request says. A resource has a target
// only while the request needs resources, and it may be 0.
std::optional<std::int64_t> ResourceUseUI::TargetOf(EItemType type) const {
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    if (type == EItemType::eSTAMINA_CARD) return player.StaminaMax().Value();
    if (type == EItemType::eENERGY_CARD) return player.MaxEnergy().Value();
    if (ResourceCards::Contains(type) && _request.needResource) return NeedOf(ResourceCards::IndexOf(type));
    return {};
}

bool ResourceUseUI::HasRequire() const {
    HOTFIX(HasRequire);
    return TargetOf(_currentItemType).has_value();
}

std::shared_ptr<Engine::Sprite> ResourceUseUI::GetResourceIconSprite(EItemType type) const {
    HOTFIX(GetResourceIconSprite, type);
    return IconOfType(iconInfos, type);
}

void ResourceUseUI::OnItemUseClick(int itemId) {
    HOTFIX(OnItemUseClick, itemId);
    // The 0 has no effect, as OnUseItem does not read the amount.
    if (const auto item = NeedSubsystem<ItemSystem>().GetItem(itemId)) OnUseItem(*item->BaseData, 0);
}

void ResourceUseUI::OnItemBuyClick(int goodsId) {
    HOTFIX(OnItemBuyClick, goodsId);
    OnBuyAndUseItem(TableManager::StoreSettings::Get(goodsId));
}

void ResourceUseUI::OnUseItem(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(OnUseItem, item, amount);
    using enum ItemSystem::OverLimitType;
    // The limit is checked for a single piece. AlreadyOver ends here, and cards for continuous use
    // go to AskHowMany before WillOver is looked at, so that question comes only for cards used
    // one at a time.
    const auto limit = NeedSubsystem<ItemSystem>().CheckItemWillOverLimit(item, 1);
    if (limit == AlreadyOver) return MessageBoxUtility::ShowUseWillOverLimitConfirm();
    if (item.ContinuousUse) return AskHowMany(item);
    const ItemSystem::Action useOne{this, [this, &item] { OnContinueUseItem(item.ItemID, 1); }};
    if (limit == WillOver)
        MessageBoxManager::Instance()->ShowBuyAndUseWillOverLimitConfirm(_request.needResource, useOne);
    else
        useOne();
}

void ResourceUseUI::AskHowMany(const TableManager::ItemSetting& item) {
    HOTFIX(AskHowMany, item);
    ItemSystem* const items = GetSubsystem<ItemSystem>();
    const ItemSystem::Item owned = items->GetItem(item.ItemID);
    const auto type = EItemType(item.Type);
    // With one piece there is no number to choose, so a confirmation takes the place of the
    // dialog. If the use can't be sent, failed is passed on to tell the player which condition was
    // not met.
    if (owned->Amount == 1) {
        const auto useIt = [items, &item] {
            const TableManager::ConditionSetting* failed = nullptr;
            if (!items->SendUseItem(item.ItemID, failed, 1)) items->ShowUseItemFailCondition(failed);
        };
        items->ShowUseDoubleComfirm({items, useIt}, owned, item.FullName(), 1, TargetOf(type));
    } else if (buyOrUseItemRoot) {
        buyOrUseItemRoot->onContinueUseClick = {this, &ResourceUseUI::OnContinueUseItem};
        buyOrUseItemRoot->InitView(std::make_shared<StorageItemBind>(owned, nullptr, ""), TargetOf(type),
                                   type != EItemType::eENERGY_CARD);
    }
}

void ResourceUseUI::OnUseItemContinuously(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(OnUseItemContinuously, item, amount);
    OnContinueUseItem(item.ItemID, amount);
}

void ResourceUseUI::OnContinueUseItem(int itemId, int amount) {
    HOTFIX(OnContinueUseItem, itemId, amount);
    ItemActions::UseOrComplain(itemId, amount);
}

void ResourceUseUI::OnBuyAndUseItem(const TableManager::StoreSetting* offer) {
    HOTFIX(OnBuyAndUseItem, offer);
    if (!offer) return;
    ItemSystem& items = NeedSubsystem<ItemSystem>();
    const auto currency = EItemType(offer->CurrencyType);
    // An offer in guild coins leaves before the gold check; no price is compared for it here.
    if (currency == EItemType::eGUILD_COIN) return items.AskGuildCoinBuyAndUseItem(offer->GoodsID, 1, nullptr);
    // Offers in any other currency end here without a message.
    if (currency != EItemType::eGOLD) return;
    // Gold equal to the price is enough: at a price of 300, 300 goes on to the question and 299
    // gets the message.
    if (NeedSubsystem<PlayerSystem>().Gold().Value() < offer->Price) return MessageBoxUtility::GoldNotEnough();
    items.AskBuyAndUseItem(offer->GoodsID, 1, nullptr, HasRequire());
}

/*
 * Runs a store window with tabs, whose goods are used as they are bought. OnShow takes the
 * request, sets up the tabs and selects the first store; RefreshMenuData then builds the entries
 * and wires each row's clicks back to this window by id. Purchases pass through the gold check to
 * ItemSystem, and the answer returns as an event to OnBought. _awaitedGoods links the two, and
 * keeps the listeners alive when the window is hidden in between. Item changes lead to Refresh,
 * which closes the window or redraws it as the request says.
 */
#include "store/screens/items/StoreMenuUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "items/StorageInitData.h"
#include "items/UsedItemHint.h"
#include "items/screens/storage/ItemCatalogue.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/localisation/LanguageSwitcher.h"
#include "store/screens/items/StoreItems.h"
#include "store/screens/items/StoreMenuProgress.h"
#include "store/screens/items/StoreMenuTextOnly.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/hooks/PluginManager.h"
#include "ui/images/ImageLoader.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "views/items/ItemHintData.h"
#include "views/items/StorageItemBindView.h"

using TableManager::StoreSetting;

ENGINE_COMPONENT(StoreMenuUI);

void StoreMenuUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // The dialog is copied once and kept for later openings. Without a template the reference
    // stays null, which is why its users test it.
    if (!buyOrUseItemRoot && buyOrUseItemTemplate) buyOrUseItemRoot = &buyOrUseItemTemplate->CopyInto(_otherViewRoot);
    _container.Register(_progressHint.Get());
    _container.Register(_textHint.Get());
    Engine::Service<Utility::Newbie::PluginManager>().Register(*this);
}

void StoreMenuUI::OnDestroyFromBase() {
    Engine::Service<Utility::Newbie::PluginManager>().Unregister(*this);
    UIRootHandler::OnDestroyFromBase();
}

void StoreMenuUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Listeners may be left from a hiding during which a purchase was awaited. Without this they
    // would be registered twice.
    UnregisterAllEvent();
    _awaitedGoods = 0;
    RegisterListener<OnBuyUseGoodsSuccess>(&StoreMenuUI::OnBought);
    RegisterListener<NotifyItemRefresh>([this] { Refresh(); });
    if (const auto* const request = Engine::DataAs<StoreMenuRequest>(InitData())) {
        _request = *request;
    } else {
        // Opened without a request, the window shows store 1 under a single tab, and autoHideTab
        // then hides the tab bar.
        _request = {};
        _request.autoHideTab = true;
        _request.tabs = {{0, "Test", 1}};
    }
    InitTabView(_request);
    _title->SetStringKey(_request.title);
    // Set after InitTabView, so that the store selected during the first opening makes no sound.
    _isInit = true;
    _container.RefreshAll(_request.hint);  // which may close the window
}

void StoreMenuUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    // The server's word on a purchase is still awaited.
    if (_awaitedGoods == 0) UnregisterAllEvent();
    if (buyOrUseItemRoot) buyOrUseItemRoot->Hide();
}

void StoreMenuUI::InitTabView(const StoreMenuRequest& request) {
    HOTFIX(InitTabView, request);
    for (std::size_t slot = 0; slot < _tabs.Size(); ++slot) {
        Engine::Toggle& toggle = *_tabs[slot];
        // Handlers of the previous request must go before SetOn below, or changing the toggle
        // could select a store of that request.
        toggle.onValueChanged.Clear();
        toggle.GetObject().SetActive(slot < request.tabs.size());
        if (slot >= request.tabs.size()) continue;
        const StoreMenuTab& tab = request.tabs[slot];
        _tabNames[slot]->SetStringKey(tab.tabName);
        _tabIcons[slot]->GetObject().SetActive(tab.iconResouceId != 0);
        ImageLoader::LoadByIconResourceId(tab.iconResouceId, _tabIcons[slot]);
        toggle.SetOn(slot == 0);
        // Added after SetOn, so that setting up the tabs selects nothing; the first store is
        // selected once, after the loop. A toggle that goes off is ignored, since the one that
        // goes on does the work.
        toggle.onValueChanged.Add(this, [this, storeNum = tab.storeNum](bool isOn) {
            if (isOn) SelectStore(storeNum);
        });
    }
    // The bar is hidden only when autoHideTab is set and there is exactly one tab; with two tabs
    // it stays whatever the flag says.
    _tabRootGo->SetActive(!request.autoHideTab || request.tabs.size() != 1);
    // A request without tabs falls back to store number 0.
    SelectStore(request.tabs.empty() ? 0 : request.tabs.front().storeNum);
}

void StoreMenuUI::SelectStore(int storeNum) {
    RefreshMenuData(storeNum);
    if (_isInit && audioPlayer) audioPlayer->PlayAudioSingle();
}

void StoreMenuUI::RefreshMenuData(int storeNum) {
    HOTFIX(RefreshMenuData, storeNum);
    // The old number is compared while the new one is stored. A refresh of the store already shown
    // updates the rows, and another store shows them anew.
    const bool isSame = std::exchange(_storeNum, storeNum) == storeNum;
    _listStorageItem.clear();
    const auto* const items = GetSubsystem<ItemSystem>();
    for (const StoreSetting* const goods : TableManager::StoreSettings::GetStoreListByStoreNum(storeNum)) {
        auto item = items ? items->GetItem(goods->ItemIndex) : nullptr;
        // Goods of which the player has none still need an item for their row, so one is made from
        // the item's settings.
        if (!item) item = ItemHintData::NoneOf(goods->ItemSetting());
        // Goods marked AutoHide are listed only while the player owns some; the others stay listed
        // at an amount of 0.
        if (item && (item->Amount != 0 || !goods->AutoHide))
            _listStorageItem.push_back(std::make_shared<StorageItemBind>(item, goods, ""));
    }
    // Rows report ids, not entries. The handlers look the entry up again in _listStorageItem,
    // which every refresh rebuilds, and do nothing if it is gone.
    _rows.Add(*_storeItemGo, _listStorageItem, [this](StorageItemBindView& row, const Entry& entry) {
        row.onClick = {this, &StoreMenuUI::OnItemDetialClick};
        row.onUseClick = {this, &StoreMenuUI::OnItemUseClick};
        row.onBuyClick = {this, [this](int goodsID) { OnItemBuyClick(goodsID); }};
        row.InitView(entry, false);
    });
    isSame ? _rows.Update() : _rows.Show();
    CheckNothingHint();
}

void StoreMenuUI::CheckNothingHint() {
    HOTFIX(CheckNothingHint);
    _nothingHint->SetActive(_listStorageItem.empty());
    _goldHintGo->SetActive(!_listStorageItem.empty());
}

void StoreMenuUI::OnItemDetialClick(int itemID, Engine::RectTransform* target) {
    HOTFIX(OnItemDetialClick, itemID, target);
    ItemActions::ShowHint(itemID, target);
}

void StoreMenuUI::OnItemUseClick(int itemID) {
    HOTFIX(OnItemUseClick, itemID);
    const Entry entry = FindByItem(_listStorageItem, itemID);
    if (!entry) return;
    auto& items = NeedSubsystem<ItemSystem>();
    const TableManager::ItemSetting& item = *entry->SelfData->BaseData;
    // Conditions come first, so that an item the player may not use is explained before any
    // question of limits. Of the limit results only AlreadyOver stops the use here.
    if (const TableManager::ConditionSetting* failed = nullptr; !item.CheckCondition(failed))
        return items.ShowUseItemFailCondition(failed);
    if (items.CheckItemWillOverLimit(item, 1) == ItemSystem::OverLimitType::AlreadyOver)
        return MessageBoxUtility::ShowUseWillOverLimitConfirm();
    StoreItems::Use(entry, buyOrUseItemRoot, &ItemActions::AskHowManyToUse);
}

void StoreMenuUI::OnItemBuyClick(int goodsID) {
    HOTFIX(OnItemBuyClick, goodsID);
    const Entry entry = FindByGoods(_listStorageItem, goodsID);
    if (!entry) return;
    // The use condition is tested before the purchase, because what is bought here is also used.
    if (const TableManager::ConditionSetting* failed = nullptr; !entry->SelfData->BaseData->CheckCondition(failed))
        return NeedSubsystem<ItemSystem>().ShowUseItemFailCondition(failed);
    // Skips the dialog and buys one piece; the overload still checks the gold.
    if (_request.buyImmediately) return OnItemBuyClick(*entry->StoreData, 1);
    // The dialog calls back with the chosen amount, which then takes the same path as an immediate
    // purchase.
    StoreItems::AskHowManyToBuy(entry, buyOrUseItemRoot, {this, [this](const StoreSetting& goods, int amount) {
                                                              OnItemBuyClick(goods, amount);
                                                          }});
}

void StoreMenuUI::OnItemBuyClick(const StoreSetting& goods, int amount) {
    HOTFIX(OnItemBuyClick, goods, amount);
    // The immediate path has not checked the gold yet, and for the dialog the gold may have
    // changed since its bound was worked out.
    if (!StoreItems::CanPay(goods, amount)) return;
    // The goods are marked as awaited by the callback handed to AskBuyAndUseItem, not by the click
    // itself.
    const auto awaitAnswer = [this, id = goods.GoodsID] { _awaitedGoods = id; };
    NeedSubsystem<ItemSystem>().AskBuyAndUseItem(goods.GoodsID, amount, nullptr, true, {this, awaitAnswer});
}

void StoreMenuUI::OnBought(const OnBuyUseGoodsSuccess& event) {
    HOTFIX(OnBought, event);
    const StoreSetting* const goods = TableManager::StoreSettings::Get(event.GoodsId);
    // The id is read and cleared in one step. The hint appears only if the event names the goods
    // awaited here, so a purchase made elsewhere refreshes the list without a hint.
    if (std::exchange(_awaitedGoods, 0) == event.GoodsId && goods && goods->ItemSetting())
        HintAtUsedItem(*goods->ItemSetting(), event.Amount);
    // A hidden window stayed registered only for this answer, so it now lets its listeners go.
    if (IsVisible())
        Refresh();
    else
        UnregisterAllEvent();
}

void StoreMenuUI::Refresh() {
    HOTFIX(Refresh);
    // While hidden with a purchase awaited, the window still hears item changes; they must not
    // redraw or close it.
    if (!IsVisible()) return;
    // Without keepAfterBuy the first item change heard closes the window, whatever caused it.
    if (!_request.keepAfterBuy) return DestroyUI();
    RefreshMenuData(_storeNum);
    if (buyOrUseItemRoot) buyOrUseItemRoot->RefreshContent();
    // Comes last, since the progress hint may close the window when the highest level is reached.
    _container.RefreshAll(_request.hint);
}

void StoreMenuUI::OnClickBack() {
    HOTFIX(OnClickBack);
    DestroyUI();
}

void StoreMenuUI::OpenGuildStore() {
    HOTFIX(OpenGuildStore);
    const auto data = std::make_shared<StorageInitData>();
    data->storeType = 2;
    data->subType = 1;
    UIManager::Instance()->Show(UIName::StorageUI, data);
}

const std::string& StoreMenuUI::pluginName() const {
    static const std::string Name = "StoreMenuList";
    return Name;
}

Engine::Routine StoreMenuUI::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    // MainValue is matched against the Id of the item, not of the goods. If no listed entry has
    // it, the routine ends without scrolling.
    const auto found =
        std::ranges::find(_listStorageItem, setting.MainValue, [](const Entry& entry) { return entry->SelfData->Id; });
    if (found == _listStorageItem.end()) co_return;
    constexpr float Duration = 10000;
    // Rows are added in the order of _listStorageItem, so the entry's position there serves as the
    // index to scroll to.
    _listScroll->ScrollToListItem(int(found - _listStorageItem.begin()), ListScrollRect::ListAnchor::Beginning, 0,
                                  Duration);
    co_await Engine::NextFrame();
}

/*
 * Shows the server's list of offers and passes presses on them back to the market. OnShow sends a
 * request, the reply arrives as a PortEvent, and Refresh builds the rows from what the event left
 * in the fields. When the countdown ends, a routine repeats the request. Each row carries its
 * place in the server's list, and a press to refresh or exchange is checked against the current
 * list before it is sent.
 */
#include "items/screens/market/PortUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/object/ComponentClass.h"
#include "items/ItemSystem.h"
#include "items/MarketSystem.h"
#include "items/PortEvent.h"
#include "items/screens/market/PortItemView.h"
#include "protocol/messages/Store.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"
#include "ui/time/Countdown.h"
#include "ui/windows/UIManager.h"
#include "views/items/DetailWindowView.h"
#include "views/items/ItemHintData.h"

ENGINE_COMPONENT(PortUI);

namespace {

// The cast turns a negative index into a huge one, so the one comparison covers both ends, and a
// place without an effect is passed over.
void PlayAt(Engine::FieldList<Engine::TweenAnimation>& effects, int index) {
    if (std::size_t(index) >= effects.Size()) return;
    Engine::TweenAnimation& effect = *effects[std::size_t(index)];
    effect.GetObject().SetActive(true);
    effect.Play();
}

void RequestOffers() {
    if (auto* const market = GetSubsystem<MarketSystem>()) market->RequestPortList();
}

}  // namespace

void PortUI::OnShow() {
    UIRootHandler::OnShow();
    RequestOffers();
    RegisterListener(&PortUI::OnPortEvent);
}

void PortUI::OnHide() {
    UnregisterAllEvent();
}

void PortUI::OnPortEvent(PortEvent& event) {
    _hasRefreshed = event.HasRefreshed;
    _refreshTimeOffset = event.RefreshTimeOffset;
    _portItem = event.PortItems;
    Refresh();
}

void PortUI::Refresh() {
    // The index stays the place in the server's list even when offers are skipped: if the second
    // of three can't be shown, the rows carry 0 and 2. Requests and effects rely on that number.
    for (int index = 0; index < std::ssize(_portItem); ++index) {
        const auto& offer = _portItem[std::size_t(index)];
        if (!PortItemView::CanShow(*offer)) continue;
        _offers.Add(*_normal, [this, index, offer](PortItemView& view) {
            view.OnDetailClick = {this, &PortUI::OnItemDetialClick};
            view.OnRefreshClick = {this, &PortUI::OnRefreshClick};
            view.OnExchangeClick = {this, &PortUI::OnExchangeClick};
            view.SetItem(index, offer, _hasRefreshed);
        });
    }
    _offers.Show();
    if (!_portItem.empty()) return _countdown->SetEndTime(_refreshTimeOffset, {this, &PortUI::OnCountdown});
    _countdown->SetEnabled(false);
    _countdown->targetText->SetText("--:--:--");
}

void PortUI::OnCountdown() {
    // A routine that still runs is kept, as a second one would double the requests.
    if (IsVisible() && !_renewal.IsRunning()) _renewal = StartRoutine(RenewOffers());
}

Engine::Routine PortUI::RenewOffers() {
    constexpr double Pause = 5;
    // The first request goes out at once, then one every 5 seconds, until a reply moves the end
    // time on or the screen is hidden.
    while (IsVisible() && _countdown->IsOver()) {
        RequestOffers();
        co_await Engine::RealSeconds(Pause);
    }
}

void PortUI::OnRefreshClick(int index, const Wire::PortItem& offer) {
    if (!IsOffered(index, offer)) return;
    PlayAt(_refreshVFXs, index);
    NeedSubsystem<MarketSystem>().RequestPortRefresh(index);
}

void PortUI::OnExchangeClick(int index, const Wire::PortItem& offer) {
    if (!IsOffered(index, offer)) return;
    PlayAt(_exchangeVFXs, index);
    NeedSubsystem<MarketSystem>().RequestPortExchange(index);
}

// The exchange state is compared too, so a press on an offer that has since been exchanged fails
// even if the goods are the same.
bool PortUI::IsOffered(int index, const Wire::PortItem& offer) const {
    return std::size_t(index) < _portItem.size() && _portItem[std::size_t(index)]->goodsId == offer.goodsId &&
           _portItem[std::size_t(index)]->exchangeState == offer.exchangeState;
}

void PortUI::OnItemDetialClick(int itemId) {
    const ItemSystem::Item owned = NeedSubsystem<ItemSystem>().GetItem(itemId);
    if (!owned) return;
    ShowRewardDetail(std::make_shared<StorageItemBind>(std::make_shared<ItemInfoBind>(*owned), nullptr, ""),
                     owned->BaseData->TargetIndex);
}

void PortUI::ShowRewardDetail(const Entry& entry, int rewardId) {
    // For an unknown reward both stay empty, and the window still opens with the entry itself.
    std::string hint;
    std::vector<Entry> list;
    GetRewardData(rewardId, hint, list);
    UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemDetailListData>(
                                                        entry->SelfData->BaseData->Name, hint, entry, false, list));
}

void PortUI::GetRewardData(int rewardId, std::string& hint, std::vector<Entry>& list) {
    const auto* const reward = TableManager::RewardSettings::Get(rewardId);
    if (!reward) return Debug::LogErrorFormat("找不到對應的Reward資料[{0}]", rewardId);
    hint = DetailWindowView::DescriptionOf(*reward);
    // Old entries go only once the reward is found, so a failed lookup leaves the caller's list as
    // it was.
    list.clear();
    for (int slot = 0; slot < reward->Count(); ++slot)
        DetailWindowView::CollectReward(reward->ItemId(slot), reward->Amount(slot), "", list);
}

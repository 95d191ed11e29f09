// Using and buying.

#include "account/sdk/AppEvent.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Saturate.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tables/GameSources.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"
#include "ui/hints/HintManager.h"

using TableManager::ConditionSetting;
using TableManager::ItemSetting;
using TableManager::StoreSetting;

namespace {

// Shown for any refused purchase, and for a refused use when no better text is found.
constexpr const char* CannotUseHint = "{UI_Storage_ItemInfo_cancel_2}";

/// Null, with an error, unless the tables have the goods and their item.
const StoreSetting* FindGoods(int goodsId) {
    const StoreSetting* const goods = TableManager::StoreSettings::Get(goodsId);
    if (goods && goods->ItemSetting()) return goods;
    Debug::LogErrorFormat("The tables lack the goods {0} or their item", goodsId);
    return nullptr;
}

// Widened before multiplying: a price of 3000 times 1000000 is 3000000000, which is beyond a
// 32-bit int.
std::int64_t PriceOf(const StoreSetting& goods, int amount) {
    return std::int64_t(goods.Price) * amount;
}

// The id is that of the goods or of the item, depending on which one the request named. Free
// purchases are not reported.
void ReportPurchase(int contentId, std::int64_t price) {
    using namespace OrvSdk::Facebook;
    if (price > 0)
        AppEvent::LogSpendCreditsEvent("", std::to_string(contentId), SpendingCreditType::Product, double(price));
}

// The range test relies on the numeric order of EItemType, so a type inserted between its two ends
// is included as well.
bool IsSoldOnlyAsGoods(EItemType type) {
    using enum EItemType;
    return (type >= eSPEED_UP && type <= eSPEED_UP_FIX_SHIP) || type == eSPEED_UP_TROOP;
}

/// The paired mask is not to be relied on while a name is changed.
void SendUse(ItemSystem& items, const ItemSetting& item, std::shared_ptr<Protocol::Object> request, EMsgType answer) {
    if (item.IsNameItem())
        items.SendAndShowLoadingMask(std::move(request), answer);
    else
        items.SendAndShowLoadingMask(std::move(request));
}

}  // namespace

// True means that the use was handed to the extra check, not that the server has accepted it. On
// false, failedCondition tells the cases apart: it is null when too few are owned, and otherwise
// the first unmet condition.
bool ItemSystem::SendUseItem(int itemId, const ConditionSetting*& failedCondition, int amount,
                             const Parameters& target) {
    HOTFIX(SendUseItem, itemId, failedCondition, amount, target);
    failedCondition = nullptr;
    // This comes before GetItem, whose result is dereferenced below without a check. Owning none
    // fails even for an amount of 0.
    if (const int owned = GetItemAmount(itemId); owned == 0 || owned < amount) {
        Debug::LogErrorFormat("SendUseItem Fail {0} , nowAmount : {1} want Use : {2}", itemId, owned, amount);
        return false;
    }
    const ItemSetting& item = *GetItem(itemId)->BaseData;
    failedCondition = TableManager::FirstUnmet(item.ConditionList(), UsedSystem());
    if (failedCondition) {
        // Only these two types get their own hint here. For the others the caller has
        // failedCondition, which ShowUseItemFailCondition can turn into a text.
        const auto type = EConditionType(failedCondition->Type);
        if (type == EConditionType::eRandom_Teleport) HintManager::PushHintMessage("{Message_100084}");
        if (type == EConditionType::eHas_Capital_Buff) HintManager::PushHintMessage("{Message_100081}");
        Debug::LogErrorFormat("use item failed, condition not pass !!!! failedType : {0}", type);
        return false;
    }
    // Runs only if the extra check calls it, so amount and target are copied. The item is held by
    // reference, so its table row must outlive the closure.
    const auto use = [this, &item, amount, target] {
        ShowLevelIfItRises(item, amount);
        const auto request = std::make_shared<Wire::MSG_CL2GS_USE_ITEM_REQUEST>();
        request->itemId = item.ItemID;
        request->amount = amount;
        request->parameters = target;
        SendUse(*this, item, request, EMsgType::MSG_GS2CL_USE_ITEM_RESPONSE);
    };
    ExtraCheckByItemId(itemId, {this, use});
    return true;
}

// Uses several stacks in one request for one schedule, whose uid travels as the sole integer
// parameter. Each Item must be filled, since its Id is read through it. Unlike the other overload,
// this one checks neither amounts nor conditions.
void ItemSystem::SendUseItem(int scheduleUid, const std::vector<std::pair<Item, int>>& items) {
    HOTFIX(SendUseItem, scheduleUid, items);
    const auto request = std::make_shared<Wire::MSG_CL2GS_USE_SPEED_UP_ITEM_PACK_REQUEST>();
    for (const auto& [item, count] : items) {
        auto& entry = *request->items.emplace_back(std::make_shared<Wire::ItemInfo>());
        entry.id = item->Id;
        entry.amount = count;
    }
    request->parameters = std::make_shared<Wire::Parameters>();
    request->parameters->iParams = {scheduleUid};
    SendAndShowLoadingMask(request);
}

// Called before the request is sent, so the expected level is compared with the one the player
// still has. It only ever sets EnableShowLevel and leaves clearing it to others.
void ItemSystem::ShowLevelIfItRises(const ItemSetting& item, int amount) {
    auto* const player = GetOtherSystem<PlayerSystem>();
    if (!player || EItemType(item.Type) != EItemType::eEXP_CARD || !item.ItemEffectSetting()) return;
    // Multiplied in 64 bits and then limited to int: 50000 points times 100000 cards would be
    // 5000000000.
    const int exp = Core::Saturate(std::int64_t(item.ItemEffectSetting()->Value1) * amount);
    if (player->CalculateExp(exp).level > player->Level().Value()) player->EnableShowLevel = true;
}

// Not a silent test: too little gold also opens the message box, so callers just return on false.
// Without a player it returns false and shows nothing.
bool ItemSystem::CanAfford(std::int64_t gold) {
    const auto* const player = GetOtherSystem<PlayerSystem>();
    if (!player) return false;
    if (player->Gold().Value() >= gold) return true;
    MessageBoxUtility::GoldNotEnough();
    return false;
}

// The steps are nested: the limit check comes first, its continuation opens the confirmation box,
// and that box receives buy. The item is captured by reference and must be a table row that
// outlasts both.
void ItemSystem::ConfirmPurchase(const ItemSetting& item, std::int64_t gold, bool hasRequire, const Action& buy) {
    CheckItemWillOverLimitMessage(item, hasRequire,
                                  {this, [&item, gold, buy] { MessageBoxUtility::ConfirmPurchase(gold, buy, &item); }});
}

// Checks the gold before asking anything, so a player who is short sees only the box for that. The
// action keeps the goods id and not the row, so BuyAndUseItem looks the goods up again.
void ItemSystem::AskBuyAndUseItem(int goodsId, int amount, const Parameters& target, bool hasRequire,
                                  const Action& onComplete) {
    HOTFIX(AskBuyAndUseItem, goodsId, amount, target, hasRequire, onComplete);
    const StoreSetting* const goods = FindGoods(goodsId);
    if (!goods || !CanAfford(PriceOf(*goods, amount))) return;
    ConfirmPurchase(*goods->ItemSetting(), PriceOf(*goods, amount), hasRequire,
                    {this, [=, this] { BuyAndUseItem(goodsId, amount, target, onComplete); }});
}

// The shared last step of the purchases with gold and with guild coins. It checks neither purse,
// since AskBuyAndUseItem and AskGuildCoinBuyAndUseItem have done so in their own currency.
void ItemSystem::BuyAndUseItem(int goodsId, int amount, const Parameters& target, const Action& onComplete) {
    HOTFIX(BuyAndUseItem, goodsId, amount, target, onComplete);
    const StoreSetting* const goods = FindGoods(goodsId);
    if (!goods) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_BUY_USE_GOODS_REQUEST>();
    request->GoodsID = goodsId;
    request->Amount = amount;
    request->parameters = target;
    ShowLevelIfItRises(*goods->ItemSetting(), amount);
    SendAndShowLoadingMask(request);
    ReportPurchase(goodsId, PriceOf(*goods, amount));
    // Runs as soon as the request has been handed over, so it says nothing about the server's
    // answer.
    onComplete();
}

// Buys an item without any goods, at its GoldValuation. The price is computed once and captured,
// so the amount checked, confirmed and reported is the same.
void ItemSystem::AskBuyAndUseItemByItemID(int itemId, int amount, const Parameters& target) {
    HOTFIX(AskBuyAndUseItemByItemID, itemId, amount, target);
    const ItemSetting* const item = TableManager::ItemSettings::Get(itemId);
    if (!item) return Debug::LogErrorFormat("Cant Get Item Setting {0}", itemId);
    const std::int64_t price = std::int64_t(item->GoldValuation) * amount;
    if (!CanAfford(price)) return;
    // These types need a goods id, which this request lacks; AskBuyAndUseItem takes one.
    if (IsSoldOnlyAsGoods(EItemType(item->Type)))
        return Debug::LogErrorFormat("AskBuyAndUseItemByItemID !!!! id : {0} 加速道具目前不支援無商品直購使用", itemId);

    const auto buy = [=, this] {
        const auto request = std::make_shared<Wire::MSG_CL2GS_STORE_UISELL_USE_REQUEST>();
        request->itemId = itemId;
        request->amount = amount;
        request->parameters = target;
        SendUse(*this, *item, request, EMsgType::MSG_GS2CL_STORE_UISELL_USE_RESPONSE);
        ReportPurchase(itemId, price);
    };
    ConfirmPurchase(*item, price, true, {this, buy});
}

// Reads the goods' Price as guild coins. There is no confirmation box: once the limit check lets
// it through, the purchase goes out.
void ItemSystem::AskGuildCoinBuyAndUseItem(int goodsId, int amount, const Parameters& target,
                                           const Action& onComplete) {
    HOTFIX(AskGuildCoinBuyAndUseItem, goodsId, amount, target, onComplete);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // Folding the missing player into the null goods lets one test cover both, and the tables are
    // not searched in vain.
    const StoreSetting* const goods = player ? FindGoods(goodsId) : nullptr;
    if (!goods) return;
    if (player->GuildCoin().Value() < PriceOf(*goods, amount)) return ShowNotEnoughGuildCoinHint();
    CheckItemWillOverLimitMessage(*goods->ItemSetting(), false,
                                  {this, [=, this] { BuyAndUseItem(goodsId, amount, target, onComplete); }});
}

// Sends at once. Asking the player and checking his gold or limits are up to the caller.
void ItemSystem::BuyItem(const StoreSetting& goods, int amount) {
    HOTFIX(BuyItem, goods, amount);
    const auto request = std::make_shared<Wire::MSG_CL2GS_BUY_GOODS_REQUEST>();
    request->GoodsID = goods.GoodsID;
    request->Amount = amount;
    SendAndShowLoadingMask(request);
    ReportPurchase(goods.GoodsID, PriceOf(goods, amount));
}

// Sends at once as well; the recipient is identified by name alone.
void ItemSystem::AskSendGift(const StoreSetting& goods, int amount, const std::string& recipientName) {
    HOTFIX(AskSendGift, goods, amount, recipientName);
    const auto request = std::make_shared<Wire::MSG_CL2GS_BUY_GIFTS_REQUEST>();
    request->GoodsID = goods.GoodsID;
    request->Amount = amount;
    request->strRecipientName = recipientName;
    SendAndShowLoadingMask(request);
}

void ItemSystem::AskExchangeShopInfo() {
    HOTFIX(AskExchangeShopInfo);
}

void ItemSystem::AskRefreshExchangeShop(int slotIndex) {
    HOTFIX(AskRefreshExchangeShop, slotIndex);
}

// Accepts a null condition. That, an unset requirementText and an empty text all end in the
// general hint, so the player is always told something.
void ItemSystem::ShowUseItemFailCondition(const ConditionSetting* condition) const {
    HOTFIX(ShowUseItemFailCondition, condition);
    const auto& textOf = Engine::Service<TableManager::GameSources>().requirementText;
    const std::string text = condition && textOf ? textOf(condition->Type, condition->Value1, condition->Value2) : "";
    HintManager::PushHintMessage(text.empty() ? CannotUseHint : text);
}

// The hint is the same whatever the condition.
void ItemSystem::ShowBuyItemFailCondition(const ConditionSetting* condition) const {
    HOTFIX(ShowBuyItemFailCondition, condition);
    HintManager::PushHintMessage(CannotUseHint);
}

void ItemSystem::ShowNotEnoughGuildCoinHint() const {
    HOTFIX(ShowNotEnoughGuildCoinHint);
    HintManager::PushHintMessage("{Message_100026}");
}

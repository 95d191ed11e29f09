// Using and buying items. Other families say in Rules::itemUses what theirs do.

#include "core/text/Blanks.h"
#include "core/text/ParseInteger.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using TableManager::ItemSetting;
using TableManager::ItemSettings;

/// With the first resources it keeps the builders busy for half an hour, however fast the player is.
void GiveStarterKit(Player& player) {
    Give(player, {{10101, 2},
                  {10601, 5},
                  {11101, 3},
                  {12101, 5},
                  {12102, 2},
                  {12201, 5},
                  {12202, 2},
                  {12301, 20},
                  {20102, 10},
                  {20103, 2},
                  {20201, 20},
                  {20202, 6},
                  {27501, 1},
                  {27911, 40},
                  {27921, 40},
                  {27931, 40},
                  {40101, 1},
                  {40201, 2}});
}

// Widened before the multiplication: Value1 1000 times 5 items is 5000. The item must have an
// effect row; UseFor and CheckSpeedUp see to that beforehand.
std::int64_t EffectOf(const ItemSetting& item, int amount) {
    return std::int64_t(item.ItemEffectSetting()->Value1) * amount;
}

/// A card bears the type of what it is worth, plus 100.
EErrorCode CashCards(Player& player, const ItemSetting& item, int amount, const Wire::Parameters&) {
    // Antimatter cards break the rule of 100, so their item is named outright. For the rest the
    // type alone gives the item: a card of type 105 would give item 5, and three of them with
    // Value1 500 give 1500 of it.
    const bool isAntimatter = EItemType(item.Type) == EItemType::eANTIMATTER_CARD;
    Give(player, {{isAntimatter ? int(EItemType::eANTIMATTER) : item.Type - 100, EffectOf(item, amount)}});
    return EErrorCode::eEC_Success;
}

/// Only so many a day.
EErrorCode CashStaminaCards(Player& player, const ItemSetting& item, int amount, const Wire::Parameters& target) {
    constexpr int AdventureSupply = 6, Day = 86'400;
    const int today = player.Now() / Day;
    // A count kept on another day is taken as 0. With 3 cards used today and 2 asked for, this is
    // 5.
    const std::int64_t used =
        amount + (player.Number("stamina card day") == today ? player.Number("stamina cards") : 0);
    // Refused as a whole: with a limit of 4, the 5 above are too many and not even one card is
    // cashed. The counters are written after this check, so a refusal does not use up the day's
    // allowance.
    if (used > VipPrivilege(player, AdventureSupply)) return EErrorCode::eEC_Item_ExceedUsingCountLimit;
    player.Number("stamina card day") = today;
    player.Number("stamina cards") = used;
    return CashCards(player, item, amount, target);
}

// Adds Value1 slots for each item. At the cap the use is refused, so the item is kept; below it
// the sum is cut to the cap: with a cap of 100, a limit of 95 and 10 more slots the result is 100.
EErrorCode AddBookmarkSlots(Player& player, const ItemSetting& item, int amount, const Wire::Parameters&) {
    using Bookmarks = Wire::MSG_GS2CL_LOAD_BOOKMARK_RESPONSE;
    const int most = TableManager::ParameterSettings::SingleSetting().MaxBookMarkCount;
    auto& limit = player.Kept<Bookmarks>().nLimit;
    if (limit >= most) return EErrorCode::eEC_Item_Exceed_Maximum;
    Wire::MSG_GS2CL_BOOKMARK_LIMIT_NOTIFY notice;
    notice.nLimit = limit = int(std::min<std::int64_t>(most, limit + EffectOf(item, amount)));
    player.NotifyOnceLoaded<Bookmarks>(notice);
    return EErrorCode::eEC_Success;
}

// Serves three effects: the player's own name and both names of the alliance. The new name is the
// first string parameter; another effect is refused before the name is looked at.
EErrorCode Rename(Player& player, const ItemSetting& item, int, const Wire::Parameters& target) {
    using enum EItemEffectType;
    const auto effect = EItemEffectType(item.ItemEffectSetting()->Type);
    if (effect != eCHANGE_NAME && effect != eCHANGE_GUILD_NAME && effect != eCHANGE_GUILD_SHORT_NAME)
        return EErrorCode::eEC_Item_No_Use_Handler;
    const std::string name(target.sParams.empty() ? "" : Core::CutBlanks(target.sParams[0]));
    if (name.empty()) return EErrorCode::eEC_Attribute_InvalidName;
    if (effect != eCHANGE_NAME)
        return RenameAlliance(player, effect == eCHANGE_GUILD_NAME ? AllianceName::Full : AllianceName::Short, name);
    if (FindByName(player, name)) return EErrorCode::eEC_Attribute_DuplicatePlayerName;
    Wire::PlayerBaseAttribute changes;
    changes.Name = ProfileOf(player).Name = name;
    NotifyProfile(player, changes);
    return EErrorCode::eEC_Success;
}

/// The next of the pictures that a player can choose.
EErrorCode ChangePortrait(Player& player) {
    const auto portraits = TableManager::PortraitSettings::GetAllPlayerPortraits();
    if (portraits.empty()) return EErrorCode::eEC_Item_No_Use_Handler;
    const auto present =
        std::ranges::find(portraits, ProfileOf(player).PhotoHeadId.Value(), &TableManager::PortraitSetting::PortraitID);
    // Past the last picture it starts again with the first: of 1, 2, 3 the one after 3 is 1. A
    // present picture that is not in the list counts as the last, which also keeps present[1]
    // within the list.
    const bool isLast = present == portraits.end() || present + 1 == portraits.end();
    Wire::PlayerBaseAttribute changes;
    changes.PhotoHeadId = ProfileOf(player).PhotoHeadId = (isLast ? portraits.front() : present[1])->PortraitID;
    NotifyProfile(player, changes);
    return EErrorCode::eEC_Success;
}

// One item type stands for new pictures and new names alike, so Rules::itemUses holds one function
// for it and the effect must tell them apart here.
EErrorCode ChangeImage(Player& player, const ItemSetting& item, int amount, const Wire::Parameters& target) {
    return EItemEffectType(item.ItemEffectSetting()->Type) == EItemEffectType::eCHANGE_IMAGE
               ? ChangePortrait(player)
               : Rename(player, item, amount, target);
}

// Chests need no effect row: TargetIndex names the reward, which is rolled once for each chest.
// The prizes are given before UseFor takes the chests, so the limit has to be checked before
// GiveReward.
EErrorCode OpenChests(Player& player, const ItemSetting& item, int amount) {
    if (amount > TableManager::ParameterSettings::SingleSetting().MaxUseChestCount)
        return EErrorCode::eEC_Item_Exceed_Maximum;
    Wire::MSG_GS2CL_OPEN_CHEST_NOTFIY notice;
    notice.itemId = item.ItemID;
    notice.amount = amount;
    notice.itemList = ListOf(GiveReward(player, item.TargetIndex, amount));
    player.NotifyOnceLoaded<Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE>(notice);
    return EErrorCode::eEC_Success;
}

// Speed-ups.

EErrorCode CheckSpeedUp(Player& player, const ItemSetting& item, const Wire::Parameters& target) {
    using enum EScheduleType;
    // What a job takes besides the general eSPEED_UP. A job whose type is not listed here takes no
    // speed-up at all, not even the general one.
    static const std::map<EScheduleType, EItemType> ownSpeedUps{
        {eCity_Building_Work, EItemType::eSPEED_UP_BUILDING},
        {eCity_Building_Work_Remove, EItemType::eSPEED_UP_BUILDING},
        {ePowerTower_Building, EItemType::eSPEED_UP_BUILDING},
        {eResearch, EItemType::eSPEED_UP_RESEARCH},
        {eProduce_Ship, EItemType::eSPEED_UP_SHIP_PRODUCTION},
        {eUpgrade_Ship, EItemType::eSPEED_UP_SHIP_PRODUCTION},
        {eFix_Ship, EItemType::eSPEED_UP_FIX_SHIP},
        {eGateHp, EItemType::eSPEED_UP_FIX_GATE},
        {eGateAmmo, EItemType::eSPEED_UP_AMMO_PRODUCTION}};
    const auto job = target.iParams.empty() ? nullptr : FindJob(player, target.iParams[0]);
    if (!job) return EErrorCode::eEC_General_Item_Invalid_Argument;
    const auto own = ownSpeedUps.find(EScheduleType(job->type.Value()));
    const auto type = EItemType(item.Type);
    const bool fits = own != ownSpeedUps.end() && (type == own->second || type == EItemType::eSPEED_UP);
    // The effect row is asked for here because UseSpeedUpPack does not pass through UseFor, and
    // EffectOf needs it.
    return fits && item.ItemEffectSetting() ? EErrorCode::eEC_Success : EErrorCode::eEC_Item_Speedup_Type;
}

EErrorCode UseSpeedUps(Player& player, const ItemSetting& item, int amount, const Wire::Parameters& target) {
    const EErrorCode result = CheckSpeedUp(player, item, target);
    if (result == EErrorCode::eEC_Success) SpeedUpJob(player, target.iParams[0], EffectOf(item, amount));
    return result;
}

// Works on one job with several kinds of items. The entries are checked first, then the sum is
// paid, and the job is shortened last, so a wrong entry or too small a stock leaves both the store
// and the job as they were.
EErrorCode UseSpeedUpPack(Player& player, const Wire::MSG_CL2GS_USE_SPEED_UP_ITEM_PACK_REQUEST& request,
                          Wire::MSG_GS2CL_USE_SPEED_UP_ITEM_PACK_RESPONSE&) {
    if (!request.parameters || request.items.empty()) return EErrorCode::eEC_General_Item_Invalid_Argument;
    Goods used;
    for (const auto& entry : request.items) {
        const ItemSetting* const item = ItemSettings::Get(entry->id);
        if (!item) return EErrorCode::eEC_Item_Wrong_Id;
        if (entry->amount < 1) return EErrorCode::eEC_Item_Amount_Zero;
        if (const auto result = CheckSpeedUp(player, *item, *request.parameters); result != EErrorCode::eEC_Success)
            return result;
        // Entries with the same id are added up, so that Pay sees the whole demand: 3 and 2 of one
        // item need a stock of 5, though either alone would pass with 4.
        used[item->ItemID] += entry->amount;
    }
    if (const auto result = Pay(player, used); result != EErrorCode::eEC_Success) return result;
    std::int64_t seconds = 0;
    // Get cannot answer null here, as the ids in used were found in the table above. Two items of
    // 300 seconds and one of 3600 make 4200.
    for (const auto& [itemId, amount] : used) seconds += EffectOf(*ItemSettings::Get(itemId), int(amount));
    SpeedUpJob(player, request.parameters->iParams[0], seconds);
    return EErrorCode::eEC_Success;
}

// Using.

/// The price is the items themselves, or what they are bought for.
EErrorCode UseFor(Player& player, const Goods& price, int itemId, std::int64_t amount,
                  const std::shared_ptr<Wire::Parameters>& target) {
    const ItemSetting* const item = ItemSettings::Get(itemId);
    if (!item) return EErrorCode::eEC_Item_Wrong_Id;
    if (amount < 1) return EErrorCode::eEC_Item_Amount_Zero;
    // Gifts and rewards may leave him more than he can buy.
    const std::int64_t mostBought = TableManager::ParameterSettings::SingleSetting().MaxItemCount;
    if (amount > std::max(mostBought, StockOf(player, itemId))) return EErrorCode::eEC_Item_Exceed_Maximum;
    if (amount > 1 && !item->ContinuousUse) return EErrorCode::eEC_Item_No_Continuous_Use;
    // Checked before the use, since the effect comes first and the payment last; otherwise the
    // effect would be had for nothing when Pay refuses.
    EErrorCode result = CheckStock(player, price);
    if (result != EErrorCode::eEC_Success) return result;

    const auto& uses = Rules::All().itemUses;
    // Gifts and chests are opened here; other types go to the function entered for them in
    // Rules::itemUses. It is called just for items with an effect row, so it may read that without
    // a check, and a null target reaches it as empty parameters.
    if (const auto type = EItemType(item->Type); type == EItemType::eGIFT || type == EItemType::eCHEST)
        result = OpenChests(player, *item, int(amount));
    else if (const auto use = uses.find(item->Type); use != uses.end() && item->ItemEffectSetting())
        result = use->second(player, *item, int(amount), target ? *target : Wire::Parameters());
    else
        result = EErrorCode::eEC_Item_No_Use_Handler;
    // A use that was refused costs nothing, so a function in Rules::itemUses must not change the
    // player before it answers with an error.
    return result == EErrorCode::eEC_Success ? Pay(player, price) : result;
}

EErrorCode UseItem(Player& player, const Wire::MSG_CL2GS_USE_ITEM_REQUEST& request,
                   Wire::MSG_GS2CL_USE_ITEM_RESPONSE& response) {
    response.itemId = request.itemId;
    response.amount = request.amount;
    return UseFor(player, {{request.itemId, request.amount}}, request.itemId, request.amount, request.parameters);
}

EErrorCode BuyAndUseItem(Player& player, const Wire::MSG_CL2GS_STORE_UISELL_USE_REQUEST& request,
                         Wire::MSG_GS2CL_STORE_UISELL_USE_RESPONSE& response) {
    response.itemId = request.itemId;
    response.amount = request.amount;
    const ItemSetting* const item = ItemSettings::Get(request.itemId);
    // A GoldValuation below 1 marks an item that gold cannot buy. Otherwise it is the price of
    // one: 3 items at 50 cost 150 gold, and the items do not pass through the store.
    if (!item || item->GoldValuation < 1) return EErrorCode::eEC_Item_Wrong_Id;
    return UseFor(player, {{GoldItem, std::int64_t(item->GoldValuation) * request.amount}}, item->ItemID,
                  request.amount, request.parameters);
}

// Buying.

struct Purchase {
    // If this is not success, the other fields keep their defaults and mean nothing; Deliver and
    // BuyAndUseGoods look at it first.
    EErrorCode result = EErrorCode::eEC_Success;
    Goods price{};
    int itemId = 0;
    std::int64_t amount = 0;
};

/// The answer repeats the request.
Purchase PurchaseOf(const auto& request, auto& response) {
    response.GoodsID = request.GoodsID;
    response.Amount = request.Amount;
    const auto* const goods = TableManager::StoreSettings::Get(request.GoodsID);
    if (!goods) return {EErrorCode::eEC_Store_InvalidGoodId};
    if (!goods->IsOpen || goods->StoreNumber == PortStore) return {EErrorCode::eEC_Store_GoodNotOpened};
    // Wide, so that the products below are computed in 64 bits. Three times goods of 10 items at
    // 200 make 30 items for 600.
    const std::int64_t times = request.Amount;
    if (times < 1) return {EErrorCode::eEC_Item_Amount_Zero};
    return {.price = {{goods->CurrencyType, goods->Price * times}},
            .itemId = goods->ItemIndex,
            .amount = goods->Amount * times};
}

EErrorCode Deliver(const Purchase& purchase, Player& payer, Player& receiver) {
    if (purchase.result != EErrorCode::eEC_Success) return purchase.result;
    const ItemSetting* const item = ItemSettings::Get(purchase.itemId);
    if (item && EItemType(item->Type) == EItemType::eMASTERY_CARD && !NeedsTalentPoints(receiver))
        return EErrorCode::eEC_Item_Exceed_Maximum;
    // A purchase that does not fit the receiver's store is refused whole: with a MaxItemCount of
    // 1000 and 990 in store, 20 more are too many and 10 are not.
    if (StockOf(receiver, purchase.itemId) + purchase.amount >
        TableManager::ParameterSettings::SingleSetting().MaxItemCount)
        return EErrorCode::eEC_Item_Exceed_Maximum;
    const EErrorCode result = Pay(payer, purchase.price);
    if (result == EErrorCode::eEC_Success) Give(receiver, {{purchase.itemId, purchase.amount}});
    return result;
}

EErrorCode BuyGoods(Player& player, const Wire::MSG_CL2GS_BUY_GOODS_REQUEST& request,
                    Wire::MSG_GS2CL_BUY_GOODS_RESPONSE& response) {
    return Deliver(PurchaseOf(request, response), player, player);
}

// The goods are used without passing through the store, so the room that Deliver asks for does not
// matter; UseFor has its own bound. The price is that of the goods, not GoldValuation.
EErrorCode BuyAndUseGoods(Player& player, const Wire::MSG_CL2GS_BUY_USE_GOODS_REQUEST& request,
                          Wire::MSG_GS2CL_BUY_USE_GOODS_RESPONSE& response) {
    const Purchase purchase = PurchaseOf(request, response);
    if (purchase.result != EErrorCode::eEC_Success) return purchase.result;
    return UseFor(player, purchase.price, purchase.itemId, purchase.amount, request.parameters);
}

EErrorCode BuyGift(Player& player, const Wire::MSG_CL2GS_BUY_GIFTS_REQUEST& request,
                   Wire::MSG_GS2CL_BUY_GIFTS_RESPONSE& response) {
    const Purchase purchase = PurchaseOf(request, response);
    Player* const receiver = FindByName(player, request.strRecipientName);
    // Asked before the result of the purchase, so an unknown name is reported even when the goods
    // are wrong as well.
    if (!receiver) return EErrorCode::eEC_Store_PlayerNotFound;
    if (const auto result = Deliver(purchase, player, *receiver); result != EErrorCode::eEC_Success) return result;
    Wire::MSG_GS2CL_GET_GIFTS_NOTIFY notice;
    notice.GoodsID = request.GoodsID;
    notice.Amount = request.Amount;
    notice.strGiverName = ProfileOf(player).Name;
    receiver->NotifyOnceLoaded<Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE>(notice);
    player.GetServer().NoteChanged(*receiver);
    return EErrorCode::eEC_Success;
}

/// additem 20102 5; less than none takes them away.
EErrorCode AddItem(Player& player, std::span<const std::string> words) {
    // Each step needs the one before: a wrong count of words leaves itemId empty, and that leaves
    // amount empty, so the one test below covers both.
    const auto itemId = words.size() == 2 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
    const auto amount = itemId ? Core::ParseInteger<int>(words[1]) : std::nullopt;
    if (!amount || !ItemSettings::Has(*itemId)) return EErrorCode::eEC_PM_Command_General_Error;
    // Widened before the sign is turned, since the least int has no positive counterpart. Through
    // Pay, taking 5 from a stock of 3 fails and takes nothing.
    if (*amount < 0) return Pay(player, {{*itemId, -std::int64_t(*amount)}});
    Give(player, {{*itemId, *amount}});
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(Item) {
    using enum EItemType;
    rules.newAccount.push_back(&GiveStarterKit);
    rules.Load<Wire::MSG_CL2GS_LOAD_ITEMS_REQUEST, Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE>();
    rules.On(&UseItem);
    rules.On(&UseSpeedUpPack);
    rules.On(&BuyAndUseItem);
    rules.On(&BuyGoods);
    rules.On(&BuyAndUseGoods);
    rules.On(&BuyGift);
    rules.commands["additem"] = &AddItem;

    for (const EItemType card : {eEXP_CARD, eVIP_POINT_CARD, eENERGY_CARD, eFOOD_CARD, eMETAL_CARD, eOIL_CARD,
                                 eURANIUM_CARD, eANTIMATTER_CARD})
        rules.itemUses[int(card)] = &CashCards;
    // Covers the types by their numbers, so the speed-up types must stay consecutive in EItemType;
    // another type put between the two ends would be used as a speed-up.
    for (int speedUp = int(eSPEED_UP); speedUp <= int(eSPEED_UP_AMMO_PRODUCTION); ++speedUp)
        rules.itemUses[speedUp] = &UseSpeedUps;
    rules.itemUses[int(eSTAMINA_CARD)] = &CashStaminaCards;
    rules.itemUses[int(eEXPAND_BOOK_MARK)] = &AddBookmarkSlots;
    rules.itemUses[int(eCHANGE_IMAGE)] = &ChangeImage;
}

}  // namespace Standin

/*
 * Moves currencies, experience and items in and out of a player's possession through one pair of
 * functions, Pay and Give. Both end in ChangeStock, which passes currencies on to Change, keeps
 * other items in the kept item list and tells the client. Pay checks the whole price before it
 * takes anything, while Give first hands over what other families take in and what counts as
 * experience. Rewards are rolled into one Goods and then given, and the price helpers just compute
 * amounts for callers to pay or give.
 */
#include "tools/standin/rules/items/Stock.h"

#include <algorithm>
#include <optional>

#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "protocol/messages/Session.h"
#include "tables/Formula.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using Store = Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE;

/// The items that stand for a currency bear the number of their type.
std::optional<Currency> CurrencyOfItem(int itemId) {
    using enum EItemType;
    static const std::map<EItemType, Currency> currencies{
        {eFOOD, Currency::Food},       {eMETAL, Currency::Metal},
        {eOIL, Currency::Oil},         {eURANIUM, Currency::Uranium},
        {eGOLD, Currency::Gold},       {eGUILD_COIN, Currency::GuildCoin},
        {eDIAMOND, Currency::Diamond}, {eANTIMATTER, Currency::Antimatter},
        {eSTAMINA, Currency::Stamina}, {eENERGY, Currency::Energy}};
    const auto found = currencies.find(EItemType(itemId));
    return found == currencies.end() ? std::nullopt : std::optional(found->second);
}

Wire::ItemInfo* FindInStore(Player& player, int itemId) {
    return FindById(player.Kept<Store>().items, itemId);
}

// Takes the amounts as they are, so whoever passes -1 must have checked the stock before, as Pay
// does.
void ChangeStock(Player& player, const Goods& goods, int sign) {
    Wire::MSG_GS2CL_ITEMS_MODIFICATION_NOTIFY notice;
    for (const auto& [itemId, amount] : goods) {
        // PriceAtOnce leaves entries of 0, which must not add an empty item to the store.
        if (amount <= 0) continue;
        if (const auto currency = CurrencyOfItem(itemId)) {
            Change(player, *currency, sign * amount);
            continue;
        }
        Wire::ItemInfo* const known = FindInStore(player, itemId);
        Wire::ItemInfo& item = known ? *known : AddTo(player.Kept<Store>().items);
        item.id = itemId;
        item.amount = Core::Saturate(item.amount + sign * amount);
        // A copy of the new total, not of the difference: 10 in store less 3 is told as 7.
        // Currencies are not in this notice, as Change deals with them.
        notice.items.push_back(std::make_shared<Wire::ItemInfo>(item));
    }
    if (!notice.items.empty()) player.NotifyOnceLoaded<Store>(notice);
}

struct Prize {
    int itemId, amount, chance;
};

/// Either all prizes, or one of them by their chances.
void Draw(Player& player, const std::vector<Prize>& prizes, int probabilityType, Goods& won) {
    constexpr int Package = 1;
    if (probabilityType == Package) {
        for (const Prize& prize : prizes) won[prize.itemId] += prize.amount;
        return;
    }
    std::vector<int> chances;
    for (const Prize& prize : prizes) chances.push_back(prize.chance);
    // Without a chance above 0, or without prizes, there is nothing to roll among and nothing is
    // won.
    if (std::ranges::none_of(chances, [](int chance) { return chance > 0; })) return;
    const Prize& prize = prizes[player.RollAmong(chances)];
    won[prize.itemId] += prize.amount;
}

}  // namespace

std::int64_t StockOf(Player& player, int itemId) {
    if (const auto currency = CurrencyOfItem(itemId)) return AmountOf(player, *currency);
    const Wire::ItemInfo* const item = FindInStore(player, itemId);
    return item ? item->amount.Value() : 0;
}

EErrorCode CheckStock(Player& player, const Goods& price) {
    // Goes by rising item id, and the first that lacks decides the error.
    for (const auto& [itemId, amount] : price)
        if (StockOf(player, itemId) < amount)
            return itemId == GoldItem ? EErrorCode::eEC_Attribute_NotEnoughGold : EErrorCode::eEC_Item_Not_Enough;
    return EErrorCode::eEC_Success;
}

EErrorCode Pay(Player& player, const Goods& price) {
    const EErrorCode result = CheckStock(player, price);
    if (result != EErrorCode::eEC_Success) return result;
    ChangeStock(player, price, -1);
    // The gold goes in as times, so spending 150 counts as 150 and not as one deed.
    if (price.contains(GoldItem)) ReportDeed(player, Deed::SpendGold, 0, price.at(GoldItem));
    return result;
}

void Give(Player& player, const Goods& goods) {
    const auto& receivers = Rules::All().receivers;
    Goods stored;
    for (const auto& [itemId, amount] : goods) {
        const auto* const item = TableManager::ItemSettings::Get(itemId);
        if (!item || amount <= 0) continue;
        // Receivers are asked first, so a family that takes in a type gets it even where the
        // branches below would know what to do.
        if (const auto receiver = receivers.find(item->Type); receiver != receivers.end())
            receiver->second(player, *item, amount);
        else if (EItemType(item->Type) == EItemType::eEXP)
            GainExp(player, amount);
        else if (EItemType(item->Type) == EItemType::eVIP_POINT)
            GainVipExp(player, amount);
        else
            stored[itemId] = amount;
    }
    // In one call, so that the client gets one notice for the items stored.
    ChangeStock(player, stored, +1);
}

EErrorCode Exchange(Player& player, const Goods& price, const Goods& goods) {
    const EErrorCode result = Pay(player, price);
    if (result == EErrorCode::eEC_Success) Give(player, goods);
    return result;
}

Goods GiveReward(Player& player, int rewardId, int times) {
    std::vector<Prize> prizes;
    int probabilityType = 0;
    // The table Reward goes before RewardChest when both know the id. An id that neither knows
    // leaves no prizes, so nothing is won.
    if (const auto* const row = TableManager::RewardSettings::Get(rewardId)) {
        probabilityType = row->ProbabilityType;
        for (int slot = 0; slot < row->Count(); ++slot)
            prizes.push_back({row->ItemId(slot), row->Amount(slot), row->Probability(slot)});
    } else if (const auto entries = TableManager::RewardChestSettings::GetRewardsByRewardId(rewardId)) {
        for (const auto* const entry : *entries) {
            // The entries of a chest are taken to share one type, as the last one decides.
            probabilityType = entry->ProbabilityType;
            prizes.push_back({entry->ItemIndex, entry->Amount, entry->ItemProbability});
        }
    }
    Goods won;
    for (int i = 0; i < times; ++i) Draw(player, prizes, probabilityType, won);
    Give(player, won);
    return won;
}

Goods MaterialsOf(int manufactureId, std::int64_t times) {
    Goods materials;
    if (const auto rows = TableManager::ManufactureMaterialSettings::GetMaterialByManufactureId(manufactureId))
        for (const auto* const row : *rows) materials[row->ItemID] += row->ItemAmount * times;
    return materials;
}

Goods ShareOf(Goods goods, float share) {
    // Each amount is rounded by itself: half of 5 and 3 is 2 and 1.
    for (auto& [itemId, amount] : goods) amount = Core::RoundDown<std::int64_t>(float(amount) * share);
    return goods;
}

Goods RefundOf(const Goods& materials) {
    return ShareOf(materials, TableManager::ParameterSettings::SingleSetting().ManufactureMaterialReturn_1);
}

Goods PriceAtOnce(Player& player, const Goods& materials, std::int64_t seconds) {
    const auto& rates = TableManager::ParameterSettings::SingleSetting();
    Goods price, lacking;
    for (const auto& [itemId, amount] : materials) {
        // Of 100 needed with 60 in store, 60 are paid as they are and 40 are lacking.
        price[itemId] = std::min(amount, StockOf(player, itemId));
        lacking[itemId] = amount - price[itemId];
    }
    // The fractions of the resources are summed with the gold for the time and rounded up once:
    // 0.4 and 0.4 make 1 gold, not 2. Indexing by the currency relies on its number being the item
    // id, and exchange leaves 0 behind so that the last loop does not charge the same lack again.
    float gold = 0;
    for (const auto& [resource, rate] : {std::pair(Currency::Food, rates.FoodToGoldRate),
                                         {Currency::Oil, rates.OilToGoldRate},
                                         {Currency::Metal, rates.MetalToGoldRate},
                                         {Currency::Uranium, rates.UraniumToGoldRate}})
        gold += float(std::exchange(lacking[int(resource)], 0)) * rate;
    // Lacking gold is put back at its full amount, so 50 needed with 30 in store stays 50 and
    // CheckStock can refuse it.
    price[GoldItem] += std::exchange(lacking[GoldItem], 0) +
                       Core::RoundUp<std::int64_t>(gold + float(Formula::WorkTimeToGold(seconds)));
    for (const auto& [itemId, amount] : lacking) {
        const auto* const item = TableManager::ItemSettings::Get(itemId);
        // Lacking 3 of an item valued at 20 adds 60 gold.
        if (item && item->GoldValuation > 0)
            price[GoldItem] += amount * item->GoldValuation;
        else
            price[itemId] += amount;  // it is not for sale, so he cannot pay
    }
    return price;
}

std::vector<std::shared_ptr<Wire::ItemInfo>> ListOf(const Goods& goods) {
    std::vector<std::shared_ptr<Wire::ItemInfo>> list;
    for (const auto& [itemId, amount] : goods) {
        Wire::ItemInfo& item = AddTo(list);
        item.id = itemId;
        item.amount = Core::Saturate(amount);
    }
    return list;
}

}  // namespace Standin
